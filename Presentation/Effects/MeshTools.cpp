/*
 * Builds and swaps meshes at run time. MeshCombineGroup merges meshes of one material once, at the
 * start. MeshSequence keeps a running time that its subclasses turn into a place in their list:
 * MeshFlipBook shows the mesh at that place, while MeshMorpher blends the two shapes around it
 * into a mesh of its own. MeshAnimation stands apart and steps through its list with a timed
 * coroutine that starts when it is enabled and stops when it is disabled.
 */
#include "Presentation/Effects/MeshTools.h"

#include "Engine/Platform/Log.h"
#include "Engine/Random.h"
#include "Engine/Rendering/Material.h"
#include "Engine/Rendering/Mesh.h"
#include "Engine/Rendering/MeshRenderer.h"
#include "Engine/SceneObject.h"
#include "Engine/Time.h"
#include "Engine/Types.h"

namespace QARVO::Dunrail {

using Engine::Mesh;
using Engine::MeshFilter;
using Engine::MeshRenderer;
using Engine::Ref;
using Engine::Vec3;
using Engine::WrapMode;

// Combining. At the start hook all meshes of the scene are in their places.

void MeshCombineGroup::OnReady() {
    constexpr int tooMany = 65000;
    // An object shows one mesh, so what it has already is used, and its own mesh becomes part of the whole.
    if (!_renderer)
        _renderer = Object().GetOrAdd<MeshRenderer>();
    // Comes before the loop, so that the group's own mesh can pass the material test there.
    _renderer->SetMaterials({_material});
    if (!_filter)
        _filter = Object().GetOrAdd<MeshFilter>();
    if (_renderers.empty())
        _renderers = Object().FindAll<MeshRenderer>(Engine::Scope::WholeTree);

    std::vector<Mesh::Placed> taken;
    int total = 0;
    const Engine::Mat4 toGroup = GetTransform().WorldToLocal();
    for (const auto& renderer : _renderers) {
        const Ref<MeshFilter> filter = renderer ? renderer->Object().Find<MeshFilter>() : Ref<MeshFilter>();
        if (!filter || !filter->GetMesh() || renderer->SharedMaterials().size() > 1 ||
            renderer->SharedMaterial() != _material)
            continue;
        total += filter->GetMesh()->VertexCount();
        // Meshes of 40000, 20000 and 10000 corners add up to 40000, 60000 and 70000, so the third
        // ends the search. It and those after it keep their renderers as they are and stay
        // separate.
        if (total >= tooMany) {
            Engine::LogWarning("Max combined vertex count exceeded " + Object().Name());
            break;
        }
        // Takes each mesh from its own space to the world and from there into the group's. For the
        // group's own mesh the two cancel out.
        taken.push_back({filter->GetMesh(), toGroup * renderer->GetTransform().LocalToWorld()});
        renderer->SetEnabled(false);
    }
    _mesh = Mesh::Create(Object().Name());
    _mesh->Combine(taken);
    // The loop may have switched off the group's own renderer, which now has to show the whole.
    _renderer->SetEnabled(true);
    _filter->SetMesh(_mesh);
}
void MeshCombineGroup::OnRemoved() { Engine::Destroy(_mesh); }

// Moves on by last / _loopDuration meshes a second: five meshes in 2 seconds make 2 a second.
// Fewer than two meshes, or a duration of zero or less, give 0 and keep zero divisors out of the
// lines below.
float MeshSequence::Advance(std::size_t count) {
    if (count < 2 || _loopDuration <= 0.0f)
        return 0.0f;
    const float last = static_cast<float>(count - 1);
    _animTime += Engine::Time::Delta() * last / _loopDuration;
    if (_wrapMode == WrapMode::Once)
        return std::min(_animTime, last);
    // Twice the way is one period of PingPong and two of Repeat, so the cut shows in neither. With
    // last at 4, a time of 5 becomes 3 for PingPong and 1 for Repeat.
    _animTime = std::fmod(_animTime, 2.0f * last);  // there and back
    return _wrapMode == WrapMode::PingPong ? Engine::PingPong(_animTime, last) : Engine::Repeat(_animTime, last);
}

// Flip book

void MeshFlipBook::OnCreated() {
    if (!_meshes.empty())
        _targetMeshFilter->SetMesh(_meshes[0]);
}
void MeshFlipBook::OnEnabled() { _animTime = 0.0f; }
void MeshFlipBook::OnUpdate() {
    // The cast drops the fraction: 2.7 shows mesh 2.
    if (_animate && !_meshes.empty())
        _targetMeshFilter->SetMesh(_meshes[static_cast<std::size_t>(Advance(_meshes.size()))]);
}

// Morphing

/// Normals, colours and bones of the first shape would be wrong for the others.
static Engine::MeshData OnlyShapeAndTexture(const Engine::MeshData& shape) {
    Engine::MeshData data;
    for (const auto& vertex : shape.vertices)
        data.vertices.push_back({.position = vertex.position, .normal = {}, .uv = vertex.uv});
    data.parts = shape.parts;
    return data;
}

void MeshMorpher::OnCreated() {
    _mesh = Mesh::Create(Object().Name());
    for (const Ref<Mesh>& target : _morphTargets) {
        std::vector<Vec3> positions;
        for (const auto& vertex : target->Data().vertices)
            positions.push_back(vertex.position);
        // Compares just the number of corners; their order is up to the content. The first target
        // always gets in, so index 0 means the same shape in both lists. Later places can shift:
        // if B of A, B and C is left out, position 1 is C.
        if (!_morphTargetsVertices.empty() && positions.size() != _morphTargetsVertices[0].size()) {
            Engine::LogWarning("\"" + target->Name() + "\" has other corners than the first shape of \"" +
                               Object().Name() + "\": it is left out");
            continue;
        }
        _morphTargetsVertices.push_back(std::move(positions));
    }
    if (_morphTargetsVertices.empty())
        return;
    _vertices = _morphTargetsVertices[0];
    _mesh->SetData(OnlyShapeAndTexture(_morphTargets[0]->Data()));
}
void MeshMorpher::OnEnabled() {
    _targetMeshFilter->SetMesh(_mesh);
    // The other modes go on from where they stood.
    if (_wrapMode == WrapMode::Once)
        _animTime = 0.0f;
}
void MeshMorpher::OnDisabled() {
    // Takes back the mesh that OnRemoved will destroy.
    if (_targetMeshFilter)
        _targetMeshFilter->SetMesh({});
}
void MeshMorpher::OnRemoved() { Engine::Destroy(_mesh); }
void MeshMorpher::OnUpdate() {
    if (_animate)
        SetMorph(Advance(_morphTargetsVertices.size()));
}
void MeshMorpher::Reset() {
    _animTime = 0.0f;
    SetMorph(0.0f);
}
void MeshMorpher::SetMorph(float position) {
    if (_morphTargetsVertices.size() < 2)
        return;
    const auto last = static_cast<int>(_morphTargetsVertices.size()) - 2;
    // With four shapes this is at most 2, so position 3 gives a factor of 1 and lands on the last
    // shape without reading past it. Position 1.5 gives 1 and a factor of 0.5.
    const auto from = static_cast<std::size_t>(std::clamp(Engine::FloorToInt(position), 0, last));
    const float factor = position - static_cast<float>(from);
    for (std::size_t i = 0; i < _vertices.size(); ++i)
        _vertices[i] = Engine::Lerp(_morphTargetsVertices[from][i], _morphTargetsVertices[from + 1][i], factor);
    _mesh->SetPositions(_vertices);
}

// Meshes one after the other

void MeshAnimation::OnEnabled() {
    if (_meshes.empty())
        return;
    const float cycle = std::max(MIN_DURATION, Engine::Random::Range(_durationMin, _durationMax));
    // Six meshes in a cycle of 1.2 seconds get 0.2 seconds each.
    _wait = cycle / static_cast<float>(_meshes.size());
    _index = _randomStart ? Engine::Random::Range(0, static_cast<int>(_meshes.size())) : 0;
    _meshFilter->SetMesh(_meshes[_index]);
    // Equal numbers let ShowNext use _index for both lists.
    if (!_materials.empty() && _materials.size() == _meshes.size())
        _renderer = _meshFilter->Object().Find<MeshRenderer>();
    // Two routines at once would both move _index.
    _playing.Stop();
    _playing = Engine::Start(*this, Play());
}
void MeshAnimation::OnDisabled() { _playing.Stop(); }

void MeshAnimation::ShowNext() {
    _index = (_index + 1) % _meshes.size();
    _meshFilter->SetMesh(_meshes[_index]);
    if (_renderer)
        _renderer->SetMaterial(_materials[_index]);
}
Engine::Routine MeshAnimation::Play() {
    co_await Engine::Seconds(_startDelay);
    // Without looping, four meshes make three steps: from a random start at 2 come 3, 0 and 1.
    // With looping, left doesn't shrink and the end isn't reached, except that a single mesh
    // starts with left at 0 and ends right after the delay. The subtraction needs a list that
    // isn't empty, which OnEnabled sees to.
    for (std::size_t left = _meshes.size() - 1; left > 0; left -= _looping ? 0 : 1) {
        ShowNext();
        co_await Engine::Seconds(_wait);
    }
    _onEnded.Raise();
}

void Describe(Engine::TypeBuilder<MeshCombineGroup>& type) {
    type.Base<Engine::Component>()
        .Field<&MeshCombineGroup::_material>()
        .Field<&MeshCombineGroup::_filter>()
        .Field<&MeshCombineGroup::_renderer>()
        .Field<&MeshCombineGroup::_renderers>();
}
// Both subclasses name this type as their base, so the shared fields are listed just here.
// _animTime is left out, being state of the moment.
void Describe(Engine::TypeBuilder<MeshSequence>& type) {
    type.Base<Engine::Component>()
        .Field<&MeshSequence::_targetMeshFilter>()
        .Field<&MeshSequence::_loopDuration>()
        .Field<&MeshSequence::_wrapMode>()
        .Field<&MeshSequence::_animate>();
}
void Describe(Engine::TypeBuilder<MeshFlipBook>& type) { type.Base<MeshSequence>().Field<&MeshFlipBook::_meshes>(); }
void Describe(Engine::TypeBuilder<MeshMorpher>& type) {
    type.Base<MeshSequence>().Field<&MeshMorpher::_morphTargets>();
}
void Describe(Engine::TypeBuilder<MeshAnimation>& type) {
    type.Base<Engine::Component>()
        .Field<&MeshAnimation::_meshFilter>()
        .Field<&MeshAnimation::_meshes>()
        .Field<&MeshAnimation::_durationMin>()
        .Field<&MeshAnimation::_durationMax>()
        .Field<&MeshAnimation::_startDelay>()
        .Field<&MeshAnimation::_looping>()
        .Field<&MeshAnimation::_randomStart>()
        .Field<&MeshAnimation::_onEnded>()
        .Field<&MeshAnimation::_materials>();
}
static const Engine::Described<MeshCombineGroup> meshCombineGroup;
static const Engine::Described<MeshSequence> meshSequence;
static const Engine::Described<MeshFlipBook> meshFlipBook;
static const Engine::Described<MeshMorpher> meshMorpher;
static const Engine::Described<MeshAnimation> meshAnimation;

}  // namespace QARVO::Dunrail
