/*
 * Keeps the weekly tournament of a country: it fetches or creates a group at the back end, merges
 * it with the saved profile and pays out finished weeks. FetchAndSetTournamentAsync guards the
 * request, SetTournamentAsync decides by status code what the answer means, and ProcessTopRun does
 * the merging. The outcome is held in _activeTopRun, which better runs then change and mark for
 * submission, while TopRunModel in the profile carries scores, brackets and the unclaimed reward
 * from week to week. Initialize must be called for runs to reach it through the progress tracker.
 */
#include "Meta/Competition/TopRunManager.h"

#include "Analytics/AnalyticsManager.h"
#include "Analytics/Events/TopRunClaimedEvent.h"
#include "App/AppCore.h"
#include "App/AppManagers.h"
#include "Backend/Requests/AppServices.h"
#include "Foundation/Dates/DateTimeExtensions.h"
#include "Foundation/Logging/AppLegacyLoggers.h"
#include "Foundation/Logging/LogChannels.h"
#include "GameData/GameDataManager.h"
#include "GameData/Records/Lookup.h"
#include "GameData/Records/Tournaments.h"
#include "Meta/Collection/BoardsManager.h"
#include "Meta/Collection/CharactersManager.h"
#include "Meta/Competition/Account.h"
#include "Meta/Competition/ChallengeManager.h"
#include "Meta/Economy/RewardsManager.h"
#include "Meta/Notices/InGameNotificationsHelper.h"
#include "Meta/Notices/InGameNotificationsManager.h"
#include "Meta/Run/CoreRunnerManager.h"
#include "Profile/ProfileManager.h"

#include <algorithm>

namespace QARVO::Dunrail::Meta {

using Engine::DateTime;
using Group = std::shared_ptr<TopRunGroup>;

static const Core::Logging::Log& TopRunLog() {
    static const Core::Logging::Log log(
        Core::Logging::LogChannels::Engine("TopRunManager", Core::Logging::LogLevel::Error));
    return log;
}
static TopRunModel& SavedTopRun() { return ProfileManager::Current()->TopRun; }
static Data::TopRunData& TopRunRecords() {
    // Stands in while there is no game data, so callers need no null check: no country is listed
    // then and there are no brackets.
    static Data::TopRunData none;
    Data::TopRunData* const records = GameDataManager::Instance().TopRun();
    return records ? *records : none;
}
static bool IsListed(const std::string& country) {
    return !country.empty() && std::ranges::find(TopRunRecords().Countries, country) != TopRunRecords().Countries.end();
}
static void ReportFailure(const char* text, const TournamentResponse& response) {
    TopRunLog().ErrorFormat(text, static_cast<int>(response.StatusCode), response.error);
}

void TopRunManager::Initialize() { AppManagers::Challenges().ProgressTracker.RegisterProgressProvider(*this); }

void TopRunManager::SetStatus(TopRunStatus status) {
    // The new status is stored before the signal, so listeners already read it; setting the same
    // one again raises nothing.
    if (std::exchange(_status, status) != status)
        OnTopRunStatusChanged.Raise();
}

std::string TopRunManager::CurrentCountry() {
    ProfileModel* const profile = ProfileManager::Current();
    if (!profile)
        return FallbackCountry;
    // A reference into the profile: the first choice is written back and stays, even if the
    // consent region changes later. An unlisted region gives the fallback. Without a profile
    // nothing is stored.
    std::string& country = profile->TopRun.CurrentCountry;
    if (country.empty())
        country = IsListed(profile->DataConsent.Region) ? profile->DataConsent.Region : FallbackCountry;
    return country;
}
std::string TopRunManager::NextCountry() const { return SavedTopRun().NextCountry; }
void TopRunManager::SetWantedCountry(const std::string& country) {
    // An unlisted country leaves the earlier wish in place. The wish takes effect when
    // CreateTournamentAsync asks for the next group.
    if (IsListed(country))
        SavedTopRun().SetNextCountry(country);
    else
        TopRunLog().Warning("Trying to set invalid top run country: " + country);
}

bool TopRunManager::ShouldUpdateTopRun() const {
    return !_activeTopRun || _activeTopRun->HasExpired() || AppCore::ClientTime() >= _nextUpdate;
}
bool TopRunManager::IsScoreShared() const { return Account::IsScoreShared(); }
std::string TopRunManager::GetBracketName(const std::string& bracketId) const {
    const auto* const bracket =
        Data::FirstWith(TopRunRecords().Rules.Brackets, &Data::TopRunBracketData::Bracket, bracketId);
    return bracket ? bracket->Name : "";
}

// Asking the back end

Engine::Task<bool> TopRunManager::FetchAndSetTournamentAsync(bool forceUpdate) {
    while (_status == TopRunStatus::Refreshing)  // two at once would close a finished week twice
        co_await Engine::Yield();
    // Forcing skips the timer below, but not these two conditions. The answer is false here even
    // if a group is still held.
    if (!AppCore::IsNetworkAvailable() || !ProfileManager::Current())
        co_return false;
    if (!forceUpdate && !ShouldUpdateTopRun())
        co_return _activeTopRun != nullptr;
    SetStatus(TopRunStatus::Refreshing);
    // Set before the request, so a failed one uses up the interval too. That holds only while an
    // unexpired group is there; without one ShouldUpdateTopRun stays true.
    _nextUpdate = AppCore::ClientTime().AddSeconds(TopRunRecords().UpdateFrequency);
    bool isOn = false;
    try {
        isOn = co_await SetTournamentAsync(co_await AppServices::Instance().TopRun.GetTournamentGroup());
    } catch (...) {
        SetStatus(TopRunStatus::Ready);  // screens wait for it, whatever went wrong
        throw;
    }
    SetStatus(TopRunStatus::Ready);
    co_return isOn;
}

Engine::Task<bool> TopRunManager::SetTournamentAsync(std::shared_ptr<TournamentResponse> response) {
    if (response->StatusCode >= HttpStatusCode::InternalServerError)
        ReportFailure(" Tournament response failed. Status Code: {0} - Error: {1}", *response);
    // Needed before the branches: KeepFinishedWeek reads the Me, brackets and rewards that are
    // filled in here, and the end gets its buffer before HasExpired is asked. A null group is
    // ignored.
    ProcessTopRun(response->group);

    Group group;
    if (response->StatusCode == HttpStatusCode::NotFound) {  // the week has no group yet
        // The new group has already been through ProcessTopRun in there; a second pass would move
        // its end again.
        group = co_await CreateTournamentAsync();
    } else if (response->StatusCode == HttpStatusCode::PreconditionFailed) {  // the week is being closed
        // The current group stays and lives a little longer. Each such answer adds another 30
        // seconds, so three of them add 90.
        if (_activeTopRun)
            _activeTopRun->end = _activeTopRun->end.AddSeconds(ExpirationBufferSeconds);
        co_return _activeTopRun != nullptr;
    } else if (response->IsSuccess && response->group) {
        group = response->group;
        if (group->HasExpired()) {
            // Before the creation, because processing the new group copies the previous bracket
            // and week that are saved here.
            KeepFinishedWeek(*group);
            if (const Group next = co_await CreateTournamentAsync()) {
                group = next;
            } else {  // that is what can be collected now
                // ProcessTopRun had filled in the week before this one. Now the finished week
                // itself becomes the past one, with the bracket that KeepFinishedWeek has just
                // saved.
                group->pastWeek = group->week;
                group->Me->PastBracket = SavedTopRun().PreviousBracket;
            }
        }
    } else {
        ReportFailure(" Unexpected top run error. Status Code: {0} - Error: {1}", *response);
        // _activeTopRun stays as it was, unlike after NotFound, where a failed creation leaves it
        // null.
        co_return false;
    }
    if (group && group->Me) {
        group->Me->scores.current = SavedTopRun().CurrentScore;
        group->ReevaluateBrackets();
    }
    _activeTopRun = group;
    co_return group != nullptr;
}

/// Weeks are numbered anew each year.
bool TopRunManager::IsKept(const TopRunGroup& finishedWeek) const {
    const TopRunModel& model = SavedTopRun();
    // A default date means that only the week number is known. Otherwise the start decides, so
    // week 10 of one year isn't taken for week 10 of the next.
    return model.PreviousStartDate == DateTime() ? model.PreviousScoreWeek == finishedWeek.week
                                                 : model.PreviousStartDate == finishedWeek.start;
}
/// The same week is answered until another has a group: it earns its reward once.
void TopRunManager::KeepFinishedWeek(const TopRunGroup& group) {
    TopRunModel& model = SavedTopRun();
    if (!IsKept(group)) {
        // One that he never collected would be forgotten now; a newcomer may not even know of the tournament yet.
        const auto* const earlier =
            model.HasUnclaimedReward ? group.TryGetBracketRewards(group.Me->PastBracket) : nullptr;
        // Paid straight into the wallet, by the bracket that ProcessTopRun took over from the
        // profile and the reward table of this group. The flag must be read before it is set anew
        // below.
        if (earlier)
            AppManagers::Rewards().AddRewardsToWallet(*earlier, RewardOrigin::TopRun);
        // A week without points earns nothing to collect.
        model.SetHasUnclaimedReward(group.Me->scores.current > 0);
    }
    model.SetPreviousBracket(group.Me->CurrentBracket);
    // The place in the list plus one, so the first entry has rank 1. FindMe has made sure that Me
    // is in there.
    model.SetPreviousRank(static_cast<int>(std::ranges::find(group.players, group.Me) - group.players.begin()) + 1);
    // From now on IsKept is true for this week, so the same answer coming again updates bracket
    // and rank but doesn't bring back a collected reward.
    model.SetPreviousScoreWeek(group.week, group.start);
}

Engine::Task<Group> TopRunManager::CreateTournamentAsync() {
    TournamentRequest request;
    // A wanted country goes before the current one.
    request.tournamentId = SavedTopRun().NextCountry.empty() ? CurrentCountry() : SavedTopRun().NextCountry;
    request.gamedataHash = GameDataManager::Instance().GamedataHash();
    const auto response = co_await AppServices::Instance().TopRun.CreateTournamentGroup(request);
    if (response->StatusCode == HttpStatusCode::Conflict)
        TopRunLog().Warning("Client thought that there was no active tournament and server disagreed");
    if (!response->IsSuccess || !response->group) {
        ReportFailure(" Tournament response failed while creating a tournament group. Status Code: {0} - Error: {1}",
                      *response);
        co_return nullptr;
    }
    TopRunModel& model = SavedTopRun();
    // Settled before ProcessTopRun, which lifts the player's score to the saved one: last week's
    // 5000 points must not enter a new week. The equal start date tells that the score belongs to
    // this group.
    if (model.CurrentScore > 0 && model.StartDate == response->group->start)
        model.SetCurrentTopScoreMetadata({});  // the same week goes on
    else
        model.Reset();
    // Also before ProcessTopRun, which replaces CurrentCountry if it differs from the group's.
    model.SwapCountry();
    ProcessTopRun(response->group);
    co_return response->group;
}

static bool WasWeekSkipped(const TopRunGroup& group, const TopRunModel& model) {
    if (model.PreviousStartDate != DateTime())
        return (group.start - model.PreviousStartDate).DaysPart() > 7;
    const int lastPlayed = model.PreviousScoreWeek;  // all that earlier releases have saved
    // The 52 carries over the turn of the year: from week 52 to week 1 gives 1, not skipped, and
    // from 52 to 2 gives 2, skipped.
    return group.week - lastPlayed + (group.week < lastPlayed ? 52 : 0) > 1;
}

/// The player himself, also where the server hasn't heard of him yet.
static TournamentMetaPlayer& FindMe(TopRunGroup& group) {
    const auto me = std::ranges::find(group.players, Account::UserId(), &TournamentMetaPlayer::uid);
    if (me != group.players.end()) {
        group.Me = *me;
    } else {
        group.Me = std::make_shared<TournamentMetaPlayer>();
        group.Me->uid = Account::UserId();
        // Starts with the saved points, so that he is not shown with none until the server has
        // them.
        group.Me->scores.current = SavedTopRun().CurrentScore;
        group.players.push_back(group.Me);
    }
    group.Me->IsMe = true;
    return *group.Me;
}
/// For those without a photo: the same each time.
static void DealPictures(TopRunGroup& group) {
    // Sorting by uid makes the numbers independent of the server's order. They change only when
    // the set of players does.
    std::ranges::sort(group.players, {}, &TournamentMetaPlayer::uid);
    int picture = 0;
    for (const auto& player : group.players)
        if (player != group.Me)
            player->FallbackProfileImageIndex = picture++;
}

void TopRunManager::ProcessTopRun(const Group& group) {
    if (!group)
        return;
    // Works on the group in place and doesn't store it: _activeTopRun is still the former one,
    // which the comparisons below need. Call it once for each group, since the end is moved every
    // time.
    TopRunModel& model = SavedTopRun();
    std::erase(group->players, nullptr);  // whatever a server sends
    group->Initialize(TopRunRecords().Rules.Brackets);
    // Refers to the player object, not to a place in the list, so it outlasts the sorting in
    // DealPictures.
    TournamentMetaPlayer& self = FindMe(*group);

    // Has to precede the lines that copy the previous score, bracket and week, or a result from
    // weeks ago would pass for last week's.
    if (!IsScoreShared() && model.PreviousScoreWeek > 0 && WasWeekSkipped(*group, model))
        model.ResetPreviousScore();
    const bool isAnotherUser = _activeTopRun && _activeTopRun->Me && _activeTopRun->Me->uid != self.uid;
    if (self.scores.current < model.CurrentScore) {
        if (!isAnotherUser)
            self.scores.current = model.CurrentScore;
        if (!model.CurrentTopScoreMetadata.empty())
            self.Metadata = model.CurrentTopScoreMetadata;
        group->ShouldUpdateRemoteScore = true;
    }
    self.scores.past = std::max(self.scores.past, model.PreviousScore);

    DealPictures(*group);

    // An end at 23:59:40 becomes 00:00:10 with the buffer, then 00:01:00.
    group->end = Common::DateTimeExtensions::RoundUp(group->end.AddSeconds(ExpirationBufferSeconds),
                                                     Engine::TimeSpan::Minutes(1));
    // Only now, after the scores have been merged, can the brackets be worked out.
    group->ReevaluateBrackets();
    group->EvaluatePastBrackets();
    // Follows EvaluatePastBrackets so that the saved bracket has the last word.
    if (!model.PreviousBracket.empty())
        self.PastBracket = model.PreviousBracket;
    // With nothing saved it is the week before: 8 for week 9, and 52 for week 1.
    group->pastWeek = model.PreviousScoreWeek > 0 ? model.PreviousScoreWeek : group->week > 1 ? group->week - 1 : 52;
    // Filled from the game data for each bracket; CollectTopRunReward looks its payment up here.
    group->rewards = {};
    for (const Data::TopRunBracketData& bracket : TopRunRecords().Rules.Brackets)
        group->rewards.Set(bracket.Bracket, bracket.Rewards);

    // An older group doesn't turn the date back. CreateTournamentAsync compares it to see whether
    // a week goes on.
    if (!_activeTopRun || _activeTopRun->start < group->start)
        model.SetStartDate(group->start);
    // The group's country wins, and submissions take their TournamentId from it.
    if (model.CurrentCountry != group->tournamentId)
        model.ReplaceCountry(group->tournamentId);
}

// What runs bring

bool TopRunManager::UpdateLocalChallengeProgress(const RunSessionData& run) {
    const std::int64_t points = run.EndGamePoints();
    // Equal points are no improvement. Without a group the run isn't counted here.
    if (!_activeTopRun || !_activeTopRun->Me || _activeTopRun->Me->scores.current >= points)
        return false;
    TournamentMetaPlayer& me = *_activeTopRun->Me;
    me.scores.current = points;
    // Stays set until a submission succeeds, so points that couldn't be sent remain due.
    _activeTopRun->ShouldUpdateRemoteScore = true;
    _activeTopRun->ReevaluateBrackets();
    me.SetCharacterId(AppManagers::Characters().SelectedCharacter().Character);
    me.SetBoardId(AppManagers::Boards().SelectedBoard());
    me.SetMultiplier(run.MultiplierUsed());
    SavedTopRun().SetScore(points);
    // After character, board and multiplier are set, since they are part of what is saved.
    // ProcessTopRun puts score and metadata back into a later answer.
    SavedTopRun().SetCurrentTopScoreMetadata(me.Metadata);
    return true;
}
bool TopRunManager::ShouldSubmitProgress() const {
    return IsScoreShared() && _activeTopRun && _activeTopRun->ShouldUpdateRemoteScore;
}
ChallengeScore TopRunManager::PackChallengeProgressForSubmission() {
    ChallengeScore score;
    score.TournamentId = CurrentCountry();
    score.MatchmakingValue = SavedTopRun().CurrentScore;
    // Needs a group with Me.
    score.Metadata = _activeTopRun->Me->Metadata;
    return score;
}
void TopRunManager::OnProgressSubmittedSuccessfully() {
    // The group may have gone while the request was under way.
    if (_activeTopRun)
        _activeTopRun->ShouldUpdateRemoteScore = false;
}

std::optional<TopRunResult> TopRunManager::CollectTopRunReward() {
    if (!_activeTopRun || !_activeTopRun->Me || !SavedTopRun().HasUnclaimedReward)
        return std::nullopt;
    const std::string bracket = _activeTopRun->Me->PastBracket;
    const auto* const found = _activeTopRun->TryGetBracketRewards(bracket);
    // The flag stays set in this case, so the reward can still be collected later.
    if (!found || found->empty()) {
        AppLegacyLoggers::Instance().Meta.Error("TopRun: Trying to claim reward for a bracket which isn't defined.");
        return std::nullopt;
    }
    TopRunModel& model = SavedTopRun();
    // Copied in full before anything changes, as listeners of the signal below might replace the
    // group.
    const TopRunResult result{_activeTopRun->pastWeek,
                              model.PreviousCountry.empty() ? CurrentCountry() : model.PreviousCountry,
                              _activeTopRun->Me->scores.past,
                              bracket,
                              *found,
                              model.PreviousRank};
    // Cleared before paying and raising, so a listener that calls this again gets nothing.
    model.SetHasUnclaimedReward(false);
    AppManagers::Rewards().AddRewardsToWallet(result.Rewards, RewardOrigin::TopRun);
    OnCollectTopRunReward.Raise(bracket);
    for (const std::string& path :
         {InGameNotificationsHelper::TopRunUnclaimedReward(), InGameNotificationsHelper::EndRunTopRunUnclaimedReward()})
        AppManagers::InGameNotifications().RemoveNotification(path, UINotificationType::Generic);
    AppManagers::Analytics().LogEvent(TopRunClaimedEvent().Configure(model, *_activeTopRun));
    return result;
}

}  // namespace QARVO::Dunrail::Meta
