/*
 * Shows meshes, rigid or carried by bones, by adding each of their parts to a DrawList.
 * MeshRenderer takes its mesh from the MeshFilter on the same object, while SkinnedMeshRenderer
 * has its own, along with blend shape weights. The skinned one works out two things only when
 * needed and keeps them: the transforms of its bones and a private mesh with the weights applied.
 * `_knowsBones` and `_isShaped` say whether these still hold, so whatever changes the mesh or a
 * weight must reset them.
 */
#include "Engine/Rendering/MeshRenderer.h"

#include "Engine/Rendering/DrawList.h"
#include "Engine/Rendering/Mesh.h"
#include "Engine/Rendering/Rendering.h"
#include "Engine/World.h"

namespace Engine {

// A new mesh can alter the bounds though the object hasn't moved, so the transform's listeners are
// told. Setting the same mesh again tells nobody.
void MeshFilter::SetMesh(Ref<Mesh> mesh) {
    if (mesh == _mesh)
        return;
    _mesh = mesh;
    GetTransform().TellListeners();
}
const Mesh* MeshRenderer::ShownMesh() const {
    // Looked up once and then remembered. While there is no filter, each call looks again, so one
    // that is added later is found.
    if (!_filter)
        _filter = Object().Find<MeshFilter>();
    return _filter ? _filter->GetMesh().Get() : nullptr;
}
void MeshRenderer::OnCreated() {
    if (const Mesh* const mesh = ShownMesh())
        World::Current().Part<Rendering>().Expect(*mesh);
}
Bounds MeshRenderer::GetBounds() const {
    const Mesh* mesh = ShownMesh();
    return (mesh ? mesh->GetBounds() : Bounds()).Moved(GetTransform().LocalToWorld());
}

bool MeshRenderer::ChangesByItself() const {
    const Mesh* mesh = ShownMesh();
    return mesh && mesh->IsWrittenAnew();
}

// Part and material go together by index, and the shorter list decides: of three parts with two
// materials, the third isn't drawn. An empty material leaves out just its own part.
static void DrawParts(DrawList& list, const Renderer& renderer, const Mesh& mesh, std::span<const Mat4> bones) {
    const auto& materials = renderer.SharedMaterials();
    const int count = std::min(mesh.PartCount(), static_cast<int>(materials.size()));
    for (int part = 0; part < count; ++part)
        if (const Material* material = materials[part].Get())
            list.Add(mesh, part, *material, renderer.GetTransform().LocalToWorld(), Color(), bones);
}
void MeshRenderer::Draw(DrawList& list) const {
    if (const Mesh* mesh = ShownMesh())
        DrawParts(list, *this, *mesh, {});
}

void SkinnedMeshRenderer::OnCreated() {
    if (_mesh)
        World::Current().Part<Rendering>().Expect(*_mesh);
}
// Setting the same mesh again keeps the bones and the shaped copy; another one makes both be
// worked out anew at their next use.
void SkinnedMeshRenderer::SetMesh(Ref<Mesh> mesh) {
    _knowsBones = _knowsBones && mesh == _mesh;
    _isShaped = _isShaped && mesh == _mesh;
    _mesh = mesh;
}
float SkinnedMeshRenderer::BlendShapeWeight(int index) const {
    // A negative index turns into a huge number here, fails the comparison and gives 0 like any
    // other unknown shape.
    const auto place = static_cast<std::size_t>(index);
    return place < _weights.size() ? _weights[place] : 0.0f;
}
void SkinnedMeshRenderer::SetBlendShapeWeight(int index, float weight) {
    if (index < 0)
        return;
    const auto place = static_cast<std::size_t>(index);
    // Grows the list with zeros up to this index: setting shape 3 in a list of one makes four
    // weights, with 1 and 2 at zero. It must come before the comparison, which reads that place.
    _weights.resize(std::max(_weights.size(), place + 1));
    _isShaped = _isShaped && _weights[place] == weight;
    _weights[place] = weight;
}

/// The mesh as its blend shapes leave it. While none has a weight, all renderers show the same one.
const Mesh& SkinnedMeshRenderer::Shaped() const {
    // Weights can be set for more shapes than the mesh has; the surplus is ignored.
    const std::size_t count = std::min(_weights.size(), static_cast<std::size_t>(_mesh->BlendShapeCount()));
    if (std::all_of(_weights.begin(), _weights.begin() + count, [](float weight) { return weight == 0.0f; }))
        return *_mesh;
    // Marks the copy as up to date and returns it if it already was. Otherwise the code below
    // builds it.
    if (std::exchange(_isShaped, true))
        return *_shaped;
    // Starts from the unshaped mesh each time, so moves never pile up. Weights are per cent: at
    // 50, a move of 0.2 shifts the vertex by 0.1.
    MeshData data = _mesh->Data();
    for (std::size_t i = 0; i < count; ++i)
        for (std::size_t vertex = 0; vertex < data.vertices.size(); ++vertex)
            data.vertices[vertex].position += data.blendShapes[i].moves[vertex] * (_weights[i] / 100.0f);
    // Made once and then filled again; SetData raises its version with each new shape.
    if (!_shaped)
        _shaped = Mesh::Create(_mesh->Name());
    _shaped->SetData(std::move(data));
    return *_shaped;
}

void SkinnedMeshRenderer::OnRemoved() {
    Renderer::OnRemoved();
    // The shaped copy belongs to this renderer alone and would otherwise live on in the world.
    Destroy(_shaped);
}

// Looks at the node itself, then goes down each child in turn. If a name occurs twice, the first
// one met this way wins.
static Transform* FindBelow(Transform& root, const std::string& name) {
    if (root.Name() == name)
        return &root;
    for (int i = 0; i < root.ChildCount(); ++i)
        if (Transform* found = FindBelow(root.Child(i), name))
            return found;
    return nullptr;
}
void SkinnedMeshRenderer::FindBones() const {
    // The search starts at the parent, because bones may stand beside this object and not below
    // it.
    Transform* parent = GetTransform().Parent();
    Transform& root = parent ? *parent : GetTransform();
    _bones.clear();
    for (const std::string& name : _mesh->Bones()) {
        Transform* bone = FindBelow(root, name);
        // A bone that isn't found is replaced by this object's transform. Leaving it out would
        // shift the later ones, and vertices name their bones by place in this list.
        _bones.push_back(bone ? *bone : GetTransform());
    }
    _knowsBones = true;
}

/// Bones carry their corners away from the object, by less than a figure's height.
Bounds SkinnedMeshRenderer::GetBounds() const {
    if (!_mesh)
        return {};
    if (_mesh->Bones().empty())
        return _mesh->GetBounds().Moved(GetTransform().LocalToWorld());
    if (!_knowsBones)
        FindBones();
    // Vertices lie in the space of their bones, so the mesh's whole box is placed at each bone and
    // the results are joined. That is roomier than the figure but needs no look at its corners.
    const Bounds& own = _mesh->GetBounds();
    Bounds all;
    bool isFirst = true;
    for (const Ref<Transform>& bone : _bones) {
        if (!bone)
            continue;
        const Bounds placed = own.Moved(bone->LocalToWorld());
        // The first box replaces the default one instead of joining it, which would stretch the
        // bounds to the world's origin.
        all = std::exchange(isFirst, false) ? placed : all.With(placed);
    }
    return all;
}
void SkinnedMeshRenderer::Draw(DrawList& list) const {
    if (!_mesh)
        return;
    if (!_knowsBones)
        FindBones();
    // Must come before DrawParts, as Add stores where this span lies in the list. All parts share
    // the one pose. A mesh without bones asks for none and is then drawn as rigid.
    const std::span<Mat4> pose = list.Bones(_bones.size());
    // A bone that has since been destroyed takes this object's place, so that its matrix isn't
    // left over from an earlier frame.
    for (std::size_t i = 0; i < _bones.size(); ++i)
        pose[i] = _bones[i] ? _bones[i]->LocalToWorld() : GetTransform().LocalToWorld();
    DrawParts(list, *this, Shaped(), pose);
}

void Describe(TypeBuilder<MeshFilter>& type) { type.Base<Component>().Field("mesh", &MeshFilter::_mesh); }
void Describe(TypeBuilder<MeshRenderer>& type) { type.Base<Renderer>(); }
void Describe(TypeBuilder<SkinnedMeshRenderer>& type) {
    type.Base<Renderer>().Field("mesh", &SkinnedMeshRenderer::_mesh);
}
static const Described<MeshFilter> meshFilter;
static const Described<MeshRenderer> meshRenderer;
static const Described<SkinnedMeshRenderer> skinnedMeshRenderer;

}  // namespace Engine
