#include "Ads/Library/ClientCapping.h"
#include "App/AppCore.h"
#include "Engine/Types.h"
#include "Foundation/Variables/Variables.h"
#include "GameData/GameDataManager.h"
#include "GameData/Records/RunConfiguration.h"
#include "Profile/ProfileManager.h"
#include "Profile/ProfileModel.h"

/// The game's own reasons not to offer ads. Content says for which ones each of them counts.
namespace QARVO::Dunrail::Meta {

/// Nobody in Germany is offered more than eight rewarded ads a day.
class RegionalComplianceConditional final : public Ads::Conditionals::ClientCappingConditional {
public:
    static constexpr int DailyCapGermany = 8;

    bool IsPlacementCapped() override {
        ProfileModel& profile = *ProfileManager::Current();
        if (profile.DataConsent.Region != "de")
            return false;
        const Engine::TimeSpan sinceReset =
            AppCore::ClientTime() - profile.AdPlacement.AdPlacementsDailyViews.LastCapReset;
        if (sinceReset.DaysPart() >= 2)
            profile.AdPlacement.Reset();
        return profile.AdPlacement.TotalDailyCount >= DailyCapGermany;
    }
};

/// A run can be saved by ads only so often.
class ReviveWithAdsConditional final : public Ads::Conditionals::ClientCappingConditional {
public:
    bool IsPlacementCapped() override {
        return _reviveWithAdsCount->Value() >=
               GameDataManager::Instance().RunConfiguration()->ReviveCosts.ReviveWithAdsPerRunCap;
    }

private:
    friend void Describe(Engine::TypeBuilder<ReviveWithAdsConditional>& type);
    Engine::Ref<Common::IntVariable> _reviveWithAdsCount;  // set in content
};

/// Whoever has paid is offered none. Nothing uses it yet.
class IsPayingUserConditional final : public Ads::Conditionals::ClientCappingConditional {
public:
    bool IsPlacementCapped() override { return ProfileManager::Current()->IsPayee(); }
};

static void Describe(Engine::TypeBuilder<RegionalComplianceConditional>& type) {
    type.Base<Ads::Conditionals::ClientCappingConditional>();
}
void Describe(Engine::TypeBuilder<ReviveWithAdsConditional>& type) {
    type.Base<Ads::Conditionals::ClientCappingConditional>().Field<&ReviveWithAdsConditional::_reviveWithAdsCount>();
}
static void Describe(Engine::TypeBuilder<IsPayingUserConditional>& type) {
    type.Base<Ads::Conditionals::ClientCappingConditional>();
}
static const Engine::Described<RegionalComplianceConditional> regionalCompliance;
static const Engine::Described<ReviveWithAdsConditional> reviveWithAds;
static const Engine::Described<IsPayingUserConditional> isPayingUser;

}  // namespace QARVO::Dunrail::Meta
