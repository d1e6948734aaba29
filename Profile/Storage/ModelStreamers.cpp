/*
 * Registers one streamer for each model class, keyed by its type, with its file name and current
 * version. The classes at version 2 also get their version 1 shape, so that older files can still
 * be read. ProfileLocalProvider gets its streamers through Of, which throws for a class that isn't
 * registered here.
 */
#include "Profile/Storage/ModelStreamers.h"

#include "Profile/Migration/EarlierShapes.h"
#include "Profile/ProfileModel.h"

namespace QARVO::Dunrail::Meta {

template <class Model>
ModelLocalStreamer& ModelStreamers::Add(const char* file, int version) {
    const Engine::TypeInfo& type = Engine::Types::Of<Model>();
    // A map never moves its elements, so the reference stays good for AddEntry. A second Add of
    // the same class would change nothing and return the first streamer.
    return _streamers.try_emplace(&type, type, version, file, _files, _migrators).first->second;
}

ModelStreamers::ModelStreamers(std::shared_ptr<ProfileFiles> files, std::shared_ptr<const ModelMigrators> migrators)
    : _files(std::move(files)), _migrators(std::move(migrators)) {
    // To raise a version, give the new number, add the former shape as an entry and register its
    // migrator. Without the entry older files are set aside as damaged; without the migrator they
    // come back in their old class.
    Add<WalletModel>("wallet.json", 2).AddEntry(1, Engine::Types::Of<WalletModelV1>());
    Add<DataConsentModel>("data_consent.json");
    Add<SettingsModel>("user_settings.json");
    Add<UserStatsModel>("user_stats.json");
    Add<IdentityModel>("identity.json");
    Add<BoardsInventoryModel>("boards_inventory.json", 2).AddEntry(1, Engine::Types::Of<BoardsInventoryModelV1>());
    Add<CharactersInventoryModel>("characters_inventory.json", 2)
        .AddEntry(1, Engine::Types::Of<CharactersInventoryModelV1>());
    Add<CityInventoryModel>("city_inventory.json");
    Add<MissionsModel>("missions.json");
    Add<AchievementsModel>("achievements.json");
    Add<TrophiesModel>("trophies.json");
    Add<TopRunModel>("top_run.json");
    Add<ChallengeModel>("challenge.json");
    Add<SeasonHuntModel>("season_hunt.json", 2).AddEntry(1, Engine::Types::Of<SeasonHuntModelV1>());
    Add<WordHuntModel>("word_hunt.json");
    Add<CharacterHuntModel>("character_hunt.json");
    Add<TutorialModel>("tutorial.json");
    Add<InGameNotificationsModel>("ingame_notifications.json");
    Add<RateAppModel>("rate_app.json");
    Add<AdPlacementsModel>("ad_placements.json");
    Add<RewardedPopupModel>("rewarded_popups.json");
    Add<UISeenModel>("ui_seen.json");
    Add<ShopModel>("free_content.json");
    Add<UpgradesModel>("upgrades.json");
    Add<ReviveModel>("revive.json");
    // ProfileLocalProvider::Load also looks for this file by its name, so the two must agree.
    Add<CloudSyncModel>("cloud_sync.json");
    Add<WalletOnRunModel>("wallet_on_run.json");
}

// Only the files under their own names go; those set aside stay.
void ModelStreamers::DeleteAll() const {
    for (const auto& [type, streamer] : _streamers)
        streamer.Delete();
}

}  // namespace QARVO::Dunrail::Meta
