/*
 * Fills the events for the start of a game, the end of a run or part of it, and the offer of a
 * revive. All take "game_no" from the current profile, which ties them together. GameStartedEvent
 * gathers the rest from the managers, while the other two get it from their callers.
 * RunFinishedEvent also writes to the caller's PlayerRunStats, so its Configure is not a mere
 * read.
 */
#include "Analytics/Events/RunEvents.h"

#include "App/AppManagers.h"
#include "Meta/Collection/BoardsManager.h"
#include "Meta/Collection/CharactersManager.h"
#include "Meta/Collection/CitiesManager.h"
#include "Meta/Run/RunSessionData.h"
#include "Meta/ScoreMultiplierManager.h"
#include "Profile/ProfileManager.h"
#include "RunnerCore/Powers/Hoverboard.h"
#include "RunnerCore/Run/ReviveHints.h"
#include "Screens/StateInfos.h"

#include <cmath>

namespace QARVO::Dunrail::Meta {

static int ToNearest(float value) { return static_cast<int>(std::nearbyint(value)); }  // halves: to the even one

// The names of the chosen powers, joined by commas without blanks. Slots set to None are skipped
// and leave no stray comma; no board at all gives an empty text.
static std::string PowersOf(const BoardsManager::Board& board) {
    std::string names;
    for (const HoverboardPower& power : board ? board->GetSelectedPowers() : std::vector<HoverboardPower>())
        if (power.PowerType != HoverboardPowerType::None)
            names += (names.empty() ? "" : ",") + Engine::NameOf(Engine::EnumInfoOf<HoverboardPowerType>(),
                                                                 static_cast<std::int32_t>(power.PowerType));
    return names;
}
static std::string WithoutOutfit(std::string id) {
    static const std::string Word = "Outfit";
    // The search begins at the front after each removal, so a word that is formed by the removal
    // goes too. "redOutfit" becomes "red"; "outfit" in small letters stays.
    for (std::size_t at; (at = id.find(Word)) != std::string::npos;)
        id.erase(at, Word.size());
    return id;
}

GameStartedEvent& GameStartedEvent::Configure() {
    Clear();
    const auto& city = AppManagers::Cities().FeaturedCity();
    const CharacterOutfitIdentifier character = AppManagers::Characters().SelectedCharacter();
    AddParameter("game_no", ProfileManager::Current()->Stats.CurrentRun());
    // With no featured city the parameter is left out, not sent empty. The board's ability below
    // is treated likewise.
    if (city)
        AddParameter("selected_city", city->ID());
    AddParameter("character", character.Character);
    AddParameter("character_outfit", WithoutOutfit(character.Outfit));
    AddParameter("board", AppManagers::Boards().SelectedBoard());
    if (const std::string powers = PowersOf(AppManagers::Boards().GetSelectedBoard()); !powers.empty())
        AddParameter("board_ability", powers);
    AddParameter("score_multiplier", AppManagers::ScoreMultiplier().BaseMultiplier());
    AddParameter("additional_score_multipliers", AppManagers::ScoreMultiplier().TemporaryBaseMultipliers());
    return *this;
}

// Meant to be called once for each part of a run: a second call without progress between them
// would send 0 coins and 0 points.
RunFinishedEvent& RunFinishedEvent::Configure(RunEndedReason reason, const RunSessionData& run, PlayerRunStats& stats) {
    Clear();
    const ProfileModel& profile = *ProfileManager::Current();
    AddParameter("game_no", profile.Stats.CurrentRun());
    AddParameter("run_no", stats.RunNumber);
    // The fraction is cut off, so 59.9 is sent as 59; the frame figures further down are rounded
    // instead.
    AddParameter("run_time", static_cast<int>(stats.RunTime));
    AddParameter("end_reason", reason);
    AddParameter("hoverboards_used", stats.HoverboardsUsed);
    AddParameter("hoverboard_hits", stats.HoverboardHits);
    AddParameter("headstarts_used", stats.HeadstartsUsed);
    AddParameter("score_boosters_used", stats.ScoreBoostersUsed);
    // The session counts over the whole run, but the event tells only what this part added. If 120
    // coins were reported before and the run now stands at 200, then 80 is sent. The score below
    // works the same way; the other counts go out as they stand in the stats.
    AddParameter("coins_collected", run.CoinsPickedUp() - stats.CoinsCollectedLastRun);
    AddParameter("keys_collected", stats.KeysCollected);
    AddParameter("boxes_collected", stats.BoxesCollected);
    AddParameter("tokens_collected", stats.TokensCollected);
    AddParameter("score", run.PointsEarned() - stats.ScoreLastRun);
    AddParameter("letters_collected", stats.LettersCollected);
    AddParameter("chunk_before", stats.ChunkBefore);
    AddParameter("chunk_current", stats.ChunkCurrent);
    AddParameter("chunk_after", stats.ChunkAfter);
    AddParameter("stumbles", stats.StumbleCount);
    AddParameter("double_coin", profile.Upgrades.DoubleCoinsActive);
    AddParameter("run_speed", stats.RunSpeed);
    AddParameter("avg_fps", ToNearest(stats.AvgFps));
    AddParameter("max_frame_time_2s", ToNearest(stats.MaxFrameTimeLastSeconds));
    // Must come after the differences were taken, or both would be 0. The new totals are the base
    // for the next part if the runner is revived.
    stats.CoinsCollectedLastRun = run.CoinsPickedUp();
    stats.ScoreLastRun = run.PointsEarned();
    return *this;
}

ReviveOfferedEvent& ReviveOfferedEvent::Configure(const ReviveChoiceInfo& choice, const ReviveHintInfo* hint,
                                                  const std::string& bonus, int runNumber) {
    Clear();
    AddParameter("game_no", ProfileManager::Current()->Stats.CurrentRun());
    AddParameter("run_no", runNumber);
    AddText("revived", choice.Revived);
    AddParameter("revive_choice", choice.Choice);
    AddText("key_revive_offered", choice.KeyReviveOffered);
    AddText("ad_revive_offered", choice.AdReviveOffered);
    AddText("bonus_revive_offered", choice.BonusReviveOffered);
    // The hint may be null, when none was shown; the type is then None and the value -1, which
    // keeps all three parameters present.
    AddParameter("communication_offered", hint != nullptr);
    AddParameter("communication_type", hint ? hint->HintType() : Data::ReviveHintType::None);
    AddParameter("communication_value", hint ? hint->GetValue() : -1);
    AddParameter("revival_bonus", bonus);
    return *this;
}

}  // namespace QARVO::Dunrail::Meta
