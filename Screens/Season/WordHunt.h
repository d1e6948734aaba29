#pragma once

#include "Engine/Component.h"
#include "Engine/Event.h"
#include "Engine/Math.h"
#include "Engine/Platform/DateTime.h"
#include "GameData/Records/RewardItemData.h"
#include "UI/Navigation/TabbedSlice.h"

#include <string_view>
#include <vector>

namespace Engine {
class TextLabel;
}

namespace QARVO::Dunrail {

namespace Meta {
class BaseWordHuntInstanceData;
class WordHuntModel;
}  // namespace Meta
class RewardItemWidget;

/// A word of which letters are found: what is there already, and what is still to come.
class WordHuntStateWidget final : public Engine::Component {
public:
    void SetData(const Meta::WordHuntModel* state, const Meta::BaseWordHuntInstanceData& instance);
    void ShowWordProgress(std::string_view currentWord, int currentLetterIndex);

protected:
    void OnCreated() override;
    void OnReady() override;
    void OnUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<WordHuntStateWidget>& type);
    void UpdateTimer();

    // Set in content.
    Engine::Ref<Engine::TextLabel> _frontWordText;  // these two may be none
    Engine::Ref<Engine::TextLabel> _timeLeftText;
    Engine::Color _letterPickedColor{1.0f, 1.0f, 0.0f, 1.0f};
    Engine::Color _letterMissingColor{0.0f, 0.0f, 1.0f, 1.0f};
    Engine::Ref<RewardItemWidget> _currentRewardWidget;  // may be none
    Engine::Ref<Engine::SceneObject> _howToFind;         // may be none; gone when all letters are found
    bool _autoFetchState = false;                        // shows the word of the day by itself

    const Meta::BaseWordHuntInstanceData* _cachedInstance = nullptr;  // of its manager, who lives on
    std::string _cachedWord;
    Engine::TimeSpan _previousTimeLeft{INT64_MIN};  // as written
    Engine::Subscription _localization;
};

/// What one day of the word hunt brings.
class WordHuntDayRewardWidget final : public Engine::Component {
public:
    static constexpr const char* DayKey = "ui.time.day";
    static constexpr const char* MaxStreakSuffix = "+";

    void SetData(const Meta::Data::RewardItemData& reward, int streakTarget, bool isMaxStreak);
    void SetRewardStatus(bool isCurrentReward, bool wasCollected);

private:
    friend void Describe(Engine::TypeBuilder<WordHuntDayRewardWidget>& type);

    // Set in content.
    Engine::Ref<Engine::TextLabel> _dayStreakText;  // may be none
    Engine::Ref<RewardItemWidget> _rewardWidget;
    bool _use3DModel = false;
    std::vector<Engine::Ref<Engine::SceneObject>> _currentDayElements;
    std::vector<Engine::Ref<Engine::SceneObject>> _collectedElements;
};

/// The word of the day, and what one gets who spells one day after day.
class WordHuntPanel final : public TabbedPanel {
public:
    /// Which day is the present one, and which were collected, after so many words in a row.
    struct Streak {
        int days;
        int rewards;          // how many there are; the last one stays
        bool isWordComplete;  // today's

        bool operator==(const Streak&) const = default;
        int Current() const { return std::min(isWordComplete ? days - 1 : days, rewards - 1); }
        bool IsCollected(int day) const { return day == rewards - 1 ? isWordComplete && Current() == day : day < days; }
    };

protected:
    void OnEnabled() override;
    void OnUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<WordHuntPanel>& type);
    void Show(const Streak& streak);

    // Set in content.
    Engine::Ref<WordHuntStateWidget> _wordHuntStateWidget;
    std::vector<Engine::Ref<WordHuntDayRewardWidget>> _rewardWidgets;  // as many as there are rewards

    Streak _shown{};
};

}  // namespace QARVO::Dunrail
