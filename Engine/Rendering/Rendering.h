#pragma once

#include "Engine/FramePart.h"
#include "Engine/Ref.h"
#include "Engine/Rendering/DrawList.h"
#include "Engine/Rendering/Scenery.h"

namespace Engine {

class Camera;
class CommandList;
class DirectionalLight;
class Renderer;
class Shader;

/// Fog and sky of the world, the same for all cameras.
struct RenderSettings {
    bool fog = false;
    Color fogColor{0.84f, 0.93f, 0.95f};  // also behind everything, until there is a sky
    float fogStart = 0.0f;                // linear between start and end
    float fogEnd = 300.0f;
    Ref<Material> skybox;
    Ref<Shader> shadows{};  // draws again on the ground what casts them; none: there are none. Nor are there
                            // at the lowest quality
};
RenderSettings& GetRenderSettings();  // of the running world

/// Finds out what each camera sees, and has it drawn. Without graphics it only finds out.
class Rendering final : public FramePart {
public:
    void Run(Phase phase) override;

    void DrawOn(Graphics* graphics) { _graphics = graphics; }
    bool IsDrawn() const { return _graphics != nullptr; }
    const std::vector<Camera*>& Cameras() const { return _cameras; }  // that are on

    /// Gets the shaders that content has loaded ready to draw, so that no frame has to wait for them. Stops when the
    /// time is over; the next call goes on there. True when nothing is left.
    bool Prepare(double milliseconds = 1e9);
    /// Somebody is there who will show it, now or later. Those meshes are brought to the graphics one after the other,
    /// a short while in each frame: read when they are first seen, they would make a run stumble.
    void Expect(const Mesh& mesh);
    /// It will be on soon. Until then, what it would see is prepared, a part in each frame.
    void Expect(const Camera& camera);
    /// What the cameras see now, drawn once more into a texture of any size; or what one of them sees.
    Pixels Capture(const Texture& target, const Camera* only = nullptr);

    RenderSettings settings;
    Scenery scenery;
    bool holdsPicture = false;  // nothing is drawn, the last picture stays

private:
    friend class Camera;
    friend class DirectionalLight;
    void Add(Camera& camera);
    void Remove(Camera& camera);

    void Look(const Camera& camera, bool isFirst, const Texture* target = nullptr);
    Picture See(const Camera& camera, bool isFirst, const Texture* target = nullptr);  // until the next look
    void Run(const CommandList& commands, const Camera& camera);
    void Light(Picture& picture, const Camera& camera) const;
    void BringExpected();

    Graphics* _graphics = nullptr;
    std::vector<Camera*> _cameras;  // by depth
    Ref<DirectionalLight> _light;
    DrawList _list;
    std::size_t _prepared = 0;  // among the world's data
    std::vector<Ref<const Mesh>> _expected;
    Ref<const Camera> _expectedCamera;
};

}  // namespace Engine
