#pragma once

#include "Engine/Rendering/Renderer.h"

namespace Engine {

/// Holds the mesh that the MeshRenderer of the same object shows.
class MeshFilter final : public Component {
public:
    Ref<Mesh> GetMesh() const { return _mesh; }
    void SetMesh(Ref<Mesh> mesh);

private:
    friend void Describe(TypeBuilder<MeshFilter>& type);
    Ref<Mesh> _mesh;
};

/// Shows the mesh of the MeshFilter beside it.
class MeshRenderer final : public Renderer {
public:
    Bounds GetBounds() const override;

protected:
    void OnCreated() override;
    void Draw(DrawList& list) const override;
    bool ChangesByItself() const override;

private:
    const Mesh* ShownMesh() const;
    mutable Ref<MeshFilter> _filter;
};
void Describe(TypeBuilder<MeshRenderer>& type);

/// Shows a mesh whose corners hang on bones: objects below its own object's parent, found by name.
class SkinnedMeshRenderer final : public Renderer {
public:
    Ref<Mesh> GetMesh() const { return _mesh; }
    void SetMesh(Ref<Mesh> mesh);

    float BlendShapeWeight(int index) const;  // 0 to 100; others are kept as given
    void SetBlendShapeWeight(int index, float weight);

    Bounds GetBounds() const override;

protected:
    void OnCreated() override;
    void OnRemoved() override;
    void Draw(DrawList& list) const override;

private:
    friend void Describe(TypeBuilder<SkinnedMeshRenderer>& type);
    void FindBones() const;
    const Mesh& Shaped() const;

    Ref<Mesh> _mesh;

    mutable std::vector<Ref<Transform>> _bones;
    mutable bool _knowsBones = false;
    std::vector<float> _weights;     // of the blend shapes
    mutable Ref<Mesh> _shaped;       // its own mesh, once any of them has a weight
    mutable bool _isShaped = false;  // _shaped is as the weights want it
};

}  // namespace Engine
