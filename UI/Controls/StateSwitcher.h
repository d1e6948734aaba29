#pragma once

#include "Engine/Component.h"
#include "Engine/Math.h"

#include <memory>
#include <string>
#include <vector>

namespace Engine {
class Image;
class RectTransform;
class Sprite;
}  // namespace Engine

namespace QARVO::Dunrail {

/// How something looked when it was saved.
template <class T>
class ObjectState {
public:
    virtual ~ObjectState() = default;
    const Engine::Ref<T>& Target() const { return _target; }
    void SetTarget(Engine::Ref<T> target) { _target = std::move(target); }
    bool Saved() const { return _saved; }

    virtual void Save() { _saved = true; }
    virtual void Apply() {}

protected:
    Engine::Ref<T> _target;
    bool _saved = false;
};

class PlacementState final : public ObjectState<Engine::Transform> {
public:
    void Save() override;
    void Apply() override;

private:
    friend void Describe(Engine::TypeBuilder<PlacementState>& type);
    Engine::Vec3 _savedPosition;
    Engine::Quat _savedRotation;
    Engine::Vec3 _savedScale;
};

class RectangleState final : public ObjectState<Engine::RectTransform> {
public:
    void Save() override;
    void Apply() override;

private:
    friend void Describe(Engine::TypeBuilder<RectangleState>& type);
    Engine::Vec2 _savedAnchorMin, _savedAnchorMax;
    Engine::Vec3 _savedAnchored3DPosition;
    Engine::Vec2 _savedSizeDelta, _savedPivot;
    Engine::Quat _savedLocalRotation;
    Engine::Vec3 _savedLocalScale;
    int _savedSiblingIndex = 0;
};

class ImageState final : public ObjectState<Engine::Image> {
public:
    void Save() override;
    void Apply() override;

private:
    friend void Describe(Engine::TypeBuilder<ImageState>& type);
    Engine::Color _savedColor;
    Engine::Ref<Engine::Sprite> _savedSprite;  // may be none
};

/// How one object looks in one state: shown or not, where, how large, in which colour.
class BaseState final : public ObjectState<Engine::SceneObject> {
public:
    BaseState() = default;
    BaseState(std::string stateID, Engine::Ref<Engine::SceneObject> target);
    const std::string& StateID() const { return _stateID; }

    void Save() override;
    void Apply() override;

private:
    friend void Describe(Engine::TypeBuilder<BaseState>& type);
    void FindSubStates();  // the object may have other components than when it was saved

    std::string _stateID;
    bool _activeSelf = true;
    std::shared_ptr<PlacementState> _placementState;  // none where there is a rectangle
    std::shared_ptr<RectangleState> _rectangleState;
    std::shared_ptr<ImageState> _imageState;
};

/// Switches a group of objects between looks that designers have saved. Nothing uses it yet.
class StateSwitcher final : public Engine::Component {
public:
    class State {
    public:
        State();  // with a new id
        const std::string& StateName() const { return _stateName; }
        void SetStateName(std::string name) { _stateName = std::move(name); }
        const std::string& StateID() const { return _stateID; }

    private:
        friend void Describe(Engine::TypeBuilder<State>& type);
        std::string _stateName;
        std::string _stateID;
    };
    class StateTarget {
    public:
        const Engine::Ref<Engine::SceneObject>& Target() const { return _target; }

    private:
        friend class StateSwitcher;
        friend void Describe(Engine::TypeBuilder<StateTarget>& type);
        Engine::Ref<Engine::SceneObject> _target;
        std::vector<BaseState> _states;  // one for each state that knows the object
    };

    const std::vector<State>& States() const { return _states; }
    const std::vector<StateTarget>& Targets() const { return _targets; }
    const std::string& CurrentStateID() const { return _currentStateID; }

    void SwitchState(std::string stateName);  // the first of that name; none changes nothing
    void SwitchStateUsingID(const std::string& stateID);

    // For whoever builds the screens.
    void AddState(std::string stateName);        // as all look now
    void SaveState(const std::string& stateID);  // as all look now
    void DeleteState(const std::string& stateID);
    void AddTarget(Engine::Ref<Engine::SceneObject> target);
    void DeleteTarget(const Engine::Ref<Engine::SceneObject>& target);
    void ValidateTargets();  // forgets those that are gone

private:
    friend void Describe(Engine::TypeBuilder<StateSwitcher>& type);

    std::vector<State> _states;
    std::vector<StateTarget> _targets;
    std::string _currentStateID;
};

}  // namespace QARVO::Dunrail
