#pragma once

#include "Backend/Requests/Groups.h"
#include "Backend/Requests/Responses.h"
#include "Engine/Event.h"
#include "Meta/Competition/ChallengeProgress.h"
#include "Meta/Competition/TopRunResult.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace QARVO::Dunrail::Meta {

enum class TopRunStatus { Default, Refreshing, Ready };

/// The tournament of the week: players of one country are ranked by their best run, and the place that the
/// player has reached earns him something in the week after.
class TopRunManager final : public IChallengeProgressProvider {
public:
    static constexpr const char* FallbackCountry = "cz";
    static constexpr int ExpirationBufferSeconds = 30;

    Engine::Signal<const std::string&> OnCollectTopRunReward;  // the bracket
    Engine::Signal<> OnTopRunStatusChanged;

    void Initialize();

    std::shared_ptr<const TopRunGroup> ActiveTopRun() const { return _activeTopRun; }  // screens keep it
    TopRunStatus Status() const { return _status; }
    void SetStatus(TopRunStatus status);
    std::string CurrentCountry();
    std::string NextCountry() const;
    void SetWantedCountry(const std::string& country);  // for the next week; the same one again takes it back
    bool ShouldUpdateTopRun() const;
    bool IsScoreShared() const;
    std::string GetBracketName(const std::string& bracketId) const;

    /// Whether a tournament is on. It asks the back end only when it is time to, unless it is made to.
    Engine::Task<bool> FetchAndSetTournamentAsync(bool forceUpdate);
    Engine::Task<bool> SetTournamentAsync(std::shared_ptr<TournamentResponse> response);
    Engine::Task<std::shared_ptr<TopRunGroup>> CreateTournamentAsync();
    void ProcessTopRun(const std::shared_ptr<TopRunGroup>& group);

    std::optional<TopRunResult> CollectTopRunReward();

    bool UpdateLocalChallengeProgress(const RunSessionData& run) override;
    bool ShouldSubmitProgress() const override;
    ChallengeScore PackChallengeProgressForSubmission() override;
    void OnProgressSubmittedSuccessfully() override;

private:
    void KeepFinishedWeek(const TopRunGroup& group);

    bool IsKept(const TopRunGroup& finishedWeek) const;

    std::shared_ptr<TopRunGroup> _activeTopRun;
    TopRunStatus _status = TopRunStatus::Default;
    Engine::DateTime _nextUpdate;
};

}  // namespace QARVO::Dunrail::Meta
