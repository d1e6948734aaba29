#pragma once

#include "Engine/Rendering/Renderer.h"

#include <optional>
#include <span>

namespace Engine {

class Camera;
class CanvasGroup;
class Graphic;
class Mesh;
class MeshBuilder;
class Texture;

/// Draws all graphics below it, parents before children, as one mesh, before the flat camera of its screen.
///
/// It is as large as the window: 1080 x 1920 units or more in one direction, whatever the number of pixels. One unit is
/// one of the world. When nothing below it changes, it costs next to nothing. One without a camera, inside another,
/// is drawn with that.
class Canvas final : public Renderer {
public:
    static std::span<Canvas* const> Shown();  // all that are on

    const Ref<Camera>& ViewCamera() const { return _camera; }
    Vec2 PixelSize() const;
    static float ScaleFactor();  // pixels for one unit

    void Redraw() { _isDirty = true; }
    void Redraw(const Graphic& graphic);  // that alone, where it fits into its place in the mesh
    const Ref<Mesh>& GetMesh();           // as it looks now. While nothing is drawn, it is written only for who asks

    Bounds GetBounds() const override;

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnRemoved() override;
    void Draw(DrawList& list) const override;

private:
    friend class Canvases;
    friend void Describe(TypeBuilder<Canvas>& type);

    /// What is drawn in one go: all that shows the same.
    struct Part {
        Ref<Material> worn;
        Ref<Texture> texture;
        Ref<Material> own;  // a copy that shows the texture; what a graphic brings is taken as it is
    };
    /// What lies above a graphic, while the tree is walked.
    struct Surroundings {
        float alpha = 1.0f;
        std::optional<Rect> clip;  // in the canvas
    };

    static void Forget(Part& part);
    bool IsPartOfAnother() const;
    bool Fit();  // to the window; whether that has changed its size
    bool HasChanged() const;
    void Write();
    bool Rewrite();  // only what has changed; false when that needs another place in the mesh
    void Collect(Transform& node, const Mat4& worldToCanvas, Surroundings around);
    void Take(Graphic& graphic, const Mat4& place, const Surroundings& around);
    std::vector<std::uint16_t>& PartFor(const Graphic& graphic, const Ref<Texture>& texture);

    // Set in content.
    Ref<Camera> _camera;
    Ref<Material> _letters;   // shows letters and shapes, from the pictures of fonts
    Ref<Material> _pictures;  // shows all others
    Ref<Material> _rendered;  // shows what cameras have drawn: its colours hold their opacity already

    Ref<Mesh> _mesh;
    std::vector<Part> _parts;
    std::size_t _partCount = 0;  // in use
    bool _isDirty = true;
    std::vector<const Graphic*> _dirty;  // those that want to be written, unless all do
    /// A graphic that was drawn, or the place of a mask.
    struct Drawn {
        const Transform* place;
        std::uint32_t version;
        Graphic* graphic = nullptr;
        Surroundings around{};
        bool isInOnePiece = false;  // else it can't be rewritten by itself
        std::size_t part = 0, corner = 0, cornerCount = 0, vertex = 0, vertexCount = 0;
    };
    std::vector<Drawn> _drawn;
    std::vector<std::pair<const CanvasGroup*, float>> _groups;  // clips write their alpha without a word
};

Ref<Canvas> CanvasAbove(const Transform& node);                             // the node itself counts
std::optional<Rect> PixelsOf(const Transform& node);                        // on the screen; none without a canvas
void RedrawCanvasOf(const Transform& node, const Graphic* only = nullptr);  // something there looks different now

/// Hears when the window has given the rectangle of its own object another size.
class RectChangedHandler {
public:
    virtual void OnRectChanged() = 0;

protected:
    ~RectChangedHandler() = default;
};

}  // namespace Engine
