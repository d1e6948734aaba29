#pragma once

#include "Engine/Component.h"
#include "Engine/Curve.h"
#include "Engine/Event.h"
#include "Engine/Math.h"
#include "Engine/Routine.h"

#include <vector>

namespace Engine {
class Material;
class Mesh;
class MeshFilter;
class MeshRenderer;
}  // namespace Engine

namespace QARVO::Dunrail {

/// Makes one mesh of the meshes below it that wear the same material. Nothing uses it yet.
class MeshCombineGroup final : public Engine::Component {
protected:
    void OnReady() override;
    void OnRemoved() override;

private:
    friend void Describe(Engine::TypeBuilder<MeshCombineGroup>& type);

    // Set in content.
    Engine::Ref<Engine::Material> _material;
    Engine::Ref<Engine::MeshFilter> _filter;                    // made when missing
    Engine::Ref<Engine::MeshRenderer> _renderer;                // made when missing
    std::vector<Engine::Ref<Engine::MeshRenderer>> _renderers;  // empty: all below, and its own

    Engine::Ref<Engine::Mesh> _mesh;
};

/// Runs through a list of meshes, in a time of its own.
class MeshSequence : public Engine::Component {
public:
    bool Animate() const { return _animate; }
    void SetAnimate(bool animate) { _animate = animate; }

protected:
    friend void Describe(Engine::TypeBuilder<MeshSequence>& type);
    float Advance(std::size_t count);  // to a place in the list, from 0 to count - 1

    // Set in content.
    Engine::Ref<Engine::MeshFilter> _targetMeshFilter;
    float _loopDuration = 1.0f;  // seconds
    Engine::WrapMode _wrapMode = Engine::WrapMode::Default;
    bool _animate = false;

    float _animTime = 0.0f;  // in meshes
};

/// Shows one mesh after the other.
class MeshFlipBook final : public MeshSequence {
protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<MeshFlipBook>& type);
    std::vector<Engine::Ref<Engine::Mesh>> _meshes;  // set in content
};

/// Turns one mesh smoothly into the next. All have the same corners in the same order. Nothing uses it yet.
class MeshMorpher final : public MeshSequence {
public:
    const std::vector<Engine::Ref<Engine::Mesh>>& MorphTargets() const { return _morphTargets; }
    void SetMorph(float position);  // 1.5 lies between the second target and the third
    void Reset();

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnUpdate() override;
    void OnRemoved() override;

private:
    friend void Describe(Engine::TypeBuilder<MeshMorpher>& type);

    std::vector<Engine::Ref<Engine::Mesh>> _morphTargets;  // set in content
    Engine::Ref<Engine::Mesh> _mesh;
    std::vector<Engine::Vec3> _vertices;
    std::vector<std::vector<Engine::Vec3>> _morphTargetsVertices;
};

/// Shows one mesh after the other, each with a material of its own if there are as many. Nothing uses it yet: flocks
/// have a MeshFlipBook.
class MeshAnimation final : public Engine::Component {
public:
    static constexpr float MIN_DURATION = 0.01f;  // seconds

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend void Describe(Engine::TypeBuilder<MeshAnimation>& type);
    Engine::Routine Play();
    void ShowNext();

    // Set in content.
    Engine::Ref<Engine::MeshFilter> _meshFilter;
    std::vector<Engine::Ref<Engine::Mesh>> _meshes;
    float _durationMin = 0.01f;  // of all meshes together, seconds
    float _durationMax = 0.01f;
    float _startDelay = 0.0f;
    bool _looping = true;
    bool _randomStart = true;
    Engine::Event<> _onEnded;
    std::vector<Engine::Ref<Engine::Material>> _materials;

    float _wait = 0.0f;
    std::size_t _index = 0;
    Engine::Ref<Engine::MeshRenderer> _renderer;  // none: its material stays
    Engine::RoutineHandle _playing;
};

}  // namespace QARVO::Dunrail
