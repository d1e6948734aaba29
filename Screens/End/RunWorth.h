#pragma once

#include "Engine/Component.h"

#include <vector>

namespace Engine {
class TextLabel;
}

namespace QARVO::Dunrail {

class ProgressBar;

/// Shows below the points of a run, while they are counted, how near they come to the best run ever.
class BestRunBar final : public Engine::Component {
public:
    void ShowPoints(int points);

private:
    friend void Describe(Engine::TypeBuilder<BestRunBar>& type);

    // Set in content.
    Engine::Ref<ProgressBar> _bar;
    Engine::Ref<Engine::TextLabel> _text;
    Engine::Ref<Engine::TextLabel> _record;  // in their place when this run is the best one
};

/// The mission that is nearest to its end. It hides when none is left.
class NextMission final : public Engine::Component {
protected:
    void OnEnabled() override;

private:
    friend void Describe(Engine::TypeBuilder<NextMission>& type);

    // Set in content.
    Engine::Ref<Engine::SceneObject> _task;  // all that is shown
    Engine::Ref<ProgressBar> _bar;
    Engine::Ref<Engine::TextLabel> _text;
    Engine::Ref<Engine::TextLabel> _progressText;
};

/// What the run has reached, on a card each: as many as there is room for.
class ReachedInRun final : public Engine::Component {
protected:
    void OnEnabled() override;

private:
    friend void Describe(Engine::TypeBuilder<ReachedInRun>& type);

    // Set in content, one for each card.
    std::vector<Engine::Ref<Engine::SceneObject>> _cards;
    std::vector<Engine::Ref<Engine::TextLabel>> _texts;
};

}  // namespace QARVO::Dunrail
