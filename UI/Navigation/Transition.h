#pragma once

#include "Engine/Component.h"
#include "Engine/DataObject.h"
#include "Engine/Event.h"

#include <memory>
#include <string>
#include <vector>

namespace Engine {
class RectTransform;
}

namespace QARVO::Dunrail {

class RootPropagator;

/// The parts of a slice that transitions move. At rest they stand at position 0, not turned, at scale 1.
class AnimationTargets final : public Engine::Component {
public:
    using Panel = Engine::Ref<Engine::RectTransform>;

    const Panel& BackgroundTarget() const { return _backgroundPanel; }
    const Panel& DefaultTarget() const { return _defaultPanel; }
    const std::vector<Panel>& AllTargets() const { return _allTargets; }

    void Reset() const;  // shows all of them, at rest

private:
    friend void Describe(Engine::TypeBuilder<AnimationTargets>& type);

    // Set in content.
    Panel _backgroundPanel;
    Panel _defaultPanel;
    std::vector<Panel> _allTargets;
};

/// Stands on a target with an animator. Its clips call the two operations when they are over: **one that doesn't locks
/// the game.**
class AnimationTargetEvents final : public Engine::Component {
public:
    Engine::Event<> OnAnimateInDone;
    Engine::Event<> OnAnimateOutDone;
    void FireAnimateInDoneEvent() { OnAnimateInDone.Raise(); }
    void FireAnimateOutDoneEvent() { OnAnimateOutDone.Raise(); }
};

/// Moves one slice onto the screen or off it, once, and reports its end. The navigation waits for that.
class Transition : public std::enable_shared_from_this<Transition> {
public:
    virtual ~Transition() = default;

    Engine::Event<> OnDone;

    virtual void Initialize(Engine::Ref<AnimationTargets> animationTargets);
    void StartTransition();
    virtual void StopTransition() {}

protected:
    virtual void DoTransition(AnimationTargets& animationTargets) = 0;
    void NotifyOnDone();

private:
    Engine::Ref<AnimationTargets> _animationTargets;
};

/// Makes the transitions of a view: a new one for each slice and time.
class TransitionConfig : public Engine::DataObject {
public:
    float Offset() const { return _offset; }
    virtual std::shared_ptr<Transition> GetShowTransition() const = 0;
    virtual std::shared_ptr<Transition> GetHideTransition() const = 0;

private:
    friend void Describe(Engine::TypeBuilder<TransitionConfig>& type);
    float _offset = 0.0f;  // seconds from the navigation's start to that of the transition
};

/// A record for designers' tools: to which animation a panel belongs. Nothing uses it yet.
class SlicePanel final : public Engine::Component {
public:
    const std::string& GetPanelAnimationAssociationType() const { return _panelAnimationAssociation; }

private:
    friend void Describe(Engine::TypeBuilder<SlicePanel>& type);
    std::string _panelAnimationAssociation;
};
/// A record for designers' tools: which panels and propagators belong together. Nothing uses it yet.
class AnimationPropagator final : public Engine::Component {
private:
    friend void Describe(Engine::TypeBuilder<AnimationPropagator>& type);
    std::vector<Engine::Ref<SlicePanel>> _associatedPanels;
    std::vector<Engine::Ref<RootPropagator>> _propagators;
};

}  // namespace QARVO::Dunrail
