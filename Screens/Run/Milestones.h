#pragma once

#include "Engine/Component.h"
#include "Engine/Event.h"
#include "Meta/Run/Milestone.h"

#include <vector>

namespace QARVO::Common {
class EventChannel;
}
namespace Engine {
class Animator;
}

namespace QARVO::Dunrail {

class BaseLocalized;
class ProfileImageLoaderWidget;
class RunSessionData;
class TextAutoSizeHelper;

/// Tells how far it is to a score worth chasing.
class ScoreMilestoneWidget : public Engine::Component {
public:
    Engine::Signal<> OnMilestoneCompleted;  // once for each

    bool HandlesMilestoneType(MilestoneType type) const;
    virtual void Populate(const Milestone& milestone);

protected:
    void OnDisabled() override { _points.End(); }
    void SetTitle(const char* key);

private:
    friend void Describe(Engine::TypeBuilder<ScoreMilestoneWidget>& type);
    void Evaluate();

    // Set in content.
    std::vector<MilestoneType> _milestoneTypes;
    Engine::Ref<BaseLocalized> _titleText;
    Engine::Ref<TextAutoSizeHelper> _autoSizedScoreText;

    std::int64_t _score = 0;
    int _lastPointsEarned = -1;  // as written
    bool _completionReported = false;
    Engine::Subscription _points;
};
void Describe(Engine::TypeBuilder<ScoreMilestoneWidget>& type);

/// Tells how far it is to the score of a rival of the tournament, or of a friend.
class TopRunAndHighScoreMilestoneWidget final : public ScoreMilestoneWidget {
public:
    void Populate(const Milestone& milestone) override;

private:
    friend void Describe(Engine::TypeBuilder<TopRunAndHighScoreMilestoneWidget>& type);

    Engine::Ref<ProfileImageLoaderWidget> _profileImage;  // set in content
};

/// Tells how far it is to the next prize of the day's challenge.
class ChallengeMilestoneWidget final : public ScoreMilestoneWidget {
public:
    void Populate(const Milestone& milestone) override;
};

/// Shows one milestone after the other, as long as there is one ahead.
class MilestoneWidgetController final : public Engine::Component {
protected:
    void OnReady() override;

private:
    friend void Describe(Engine::TypeBuilder<MilestoneWidgetController>& type);
    void UpdateNextMilestone();
    void TellHidden();  // at the end of the movement with which one leaves

    // Set in content.
    std::vector<Engine::Ref<ScoreMilestoneWidget>> _milestoneWidgets;
    Engine::Ref<Common::EventChannel> _milestoneHiddenEvent;
    Engine::Ref<Engine::Animator> _animator;
};

}  // namespace QARVO::Dunrail
