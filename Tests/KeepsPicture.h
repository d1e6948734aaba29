/*
 * Takes the place of real graphics in a test: rendering hands it meshes and pictures, and it keeps
 * a record that the test can read afterwards.
 */
#pragma once

#include "Engine/Rendering/Camera.h"
#include "Engine/Rendering/Graphics.h"
#include "Engine/Rendering/Rendering.h"
#include "Engine/SceneObject.h"
#include "Engine/World.h"

namespace Engine {

/// Graphics that draw nothing, and remember what the world's camera saw.
struct KeepsPicture final : Graphics {
    // The members below are initialised before this body runs, so the camera exists when rendering
    // learns of these graphics.
    explicit KeepsPicture(World& world) { world.Part<Rendering>().DrawOn(this); }
    void Prepare(const Shader&) override {}
    void Prepare(const Mesh& mesh) override { prepared.push_back(&mesh); }
    void Prepare(const Picture&) override { ++preparedPictures; }
    void Draw(const Picture& drawn) override { picture = drawn; }
    using Graphics::Read;
    Pixels Read() override { return {}; }

    Camera& camera = CreateObject("Eye").AddComponent<Camera>();
    Picture picture;
    // Not owned: an entry can be followed only as long as its mesh lives.
    std::vector<const Mesh*> prepared;
    int preparedPictures = 0;
};

}  // namespace Engine
