#pragma once

#include "Engine/Component.h"
#include "Engine/Math.h"

namespace Engine {

class Material;
class MeshBuilder;
class Texture;

/// Something that a canvas shows in the rectangle of its object.
///
/// Changes only mark it. It is drawn anew once, at the end of the frame.
class Graphic : public Component {
public:
    Color GetColor() const { return _color; }
    void SetColor(Color color);
    bool TakesHits() const { return _takesHits; }
    void SetTakesHits(bool takesHits) { _takesHits = takesHits; }

    /// In place of the canvas's own for letters, shapes and pictures; none: that one again.
    void SetMaterial(Ref<Material> material);
    const Ref<Material>& GetMaterial() const { return _material; }
    virtual Ref<Texture> MainTexture() { return {}; }

    virtual void BuildMesh(MeshBuilder& mesh) = 0;
    virtual void UpdateMaterial() {}
    void MarkVerticesDirty();
    void MarkMaterialDirty();

    Rect OwnRect() const;

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend class Canvas;
    friend void Describe(TypeBuilder<Graphic>& type);

    // Set in content.
    Color _color;
    bool _takesHits = true;   // fingers meet it, and nothing behind it
    Ref<Material> _material;  // mostly none

    bool _isMaterialDirty = false;
};

/// Takes touches in its whole rectangle, and draws nothing.
class HitArea : public Graphic {
public:
    void BuildMesh(MeshBuilder&) override {}
};

/// Rewrites the triangles of the graphic that stands before it among the components of its object.
class MeshEffect : public Component {
public:
    virtual void ModifyMesh(MeshBuilder& mesh) = 0;

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    void MarkVerticesDirty();
};

/// Draws its graphic once more beneath it, moved: a shadow, or the edge of a thick card.
class Underlay final : public MeshEffect {
public:
    void ModifyMesh(MeshBuilder& mesh) override;

private:
    friend void Describe(TypeBuilder<Underlay>& type);

    // Set in content.
    Vec2 _offset{0.0f, -8.0f};
    Color _color;           // by which the graphic's own is multiplied
    bool _isPlain = false;  // all in _color instead; only the graphic's alpha counts
};

/// Lets its graphic run from its own colour at the top to another one at its foot.
class Shade final : public MeshEffect {
public:
    void ModifyMesh(MeshBuilder& mesh) override;

private:
    friend void Describe(TypeBuilder<Shade>& type);
    Color _foot;
};

}  // namespace Engine
