/*
 * Gives tests of the user interface a world with a camera, a canvas and a font whose measures are
 * easy to reckon with. Tests add components under the canvas, then step the world through Drawn,
 * Finger or Tap and look at what came of it. Positions are in canvas units from the middle of the
 * screen.
 */
#pragma once

#include "Engine/Content/ContentStore.h"
#include "Engine/Input/Input.h"
#include "Engine/Rendering/Camera.h"
#include "Engine/Rendering/Mesh.h"
#include "Engine/Screen.h"
#include "Engine/Ui/Canvas.h"
#include "Engine/Ui/Font.h"
#include "Engine/Ui/RectTransform.h"
#include "Tests/TestWorld.h"

namespace Engine {

/// A screen of 1080 x 1920 units in a window of half as many pixels, with a font of squares: each letter is
/// as wide as the em.
struct OnScreen : testing::Test {
    QARVO::Dunrail::TestWorld world;
    Camera* camera = nullptr;
    Canvas* canvas = nullptr;

    OnScreen() {
        Screen::SetSize({540.0f, 960.0f});
        FontData data;
        for (char32_t code = ' '; code < 127; ++code)
            data.letters.push_back({code, 1.0f, 0.0f, 0.0f, 0, 0, 48, 48});
        // Three signs beyond ASCII, for texts that are not English or are cut short.
        for (const char32_t code : {U'。', U'日', U'…'})
            data.letters.push_back({code, 1.0f, 0.0f, 0.0f, 0, 0, 48, 48});
        data.side = 64;
        data.pixels.resize(64 * 64);
        auto& font = world.CreateData<Font>("Main");
        font.Read(data);
        ContentStore::Current().Add(font);
        camera = &CreateObject("Camera").AddComponent<Camera>();
        camera->GetTransform().SetPosition({0.0f, 0.0f, -100.0f});
        SceneObject& object = CreateObject("Canvas");
        // Kept inactive until the camera is filled in, so that the canvas does not wake without
        // it.
        object.SetActive(false);
        object.AddComponent<RectTransform>();
        canvas = &object.AddComponent<Canvas>();
        QARVO::Dunrail::TestWorld::Fill(*canvas, {{"camera", Ref(camera)}});
        object.SetActive(true);
    }

    template <class T>
    T& Add(Transform& parent, Vec2 size) {
        SceneObject& object = world.CreateObject("Part", &parent);
        object.AddComponent<RectTransform>().SetSizeDelta(size);
        return object.AddComponent<T>();
    }
    template <class T>
    T& Add(Vec2 size) {
        return Add<T>(canvas->GetTransform(), size);
    }
    static RectTransform& PlaceOf(const Component& component) { return *component.GetTransform().Rectangle(); }

    // Steps the world first, so that changes made just before are in the mesh that is measured.
    Rect Drawn() {  // in canvas units
        world.Step(0.01f);
        const Bounds box = canvas->GetMesh()->GetBounds();
        return {{box.min.x, box.min.y}, {box.max.x, box.max.y}};
    }

    // A pixel is two units: {0, 0} is pixel {270, 480}, and {540, 960} is the corner {540, 960}.
    static Vec2 Pixels(Vec2 units) { return units * 0.5f + Vec2{270.0f, 480.0f}; }  // from the middle
    // Each phase gets a frame of its own, so that a tap's beginning and end are not seen in the
    // same one.
    void Finger(TouchPhase phase, Vec2 units, int id = 1) {
        world.Part<Input>().Finger(id, phase, Pixels(units));
        world.Step(1.0f / 60.0f);
    }
    void Tap(Vec2 units) {
        Finger(TouchPhase::Began, units);
        Finger(TouchPhase::Ended, units);
    }
};

}  // namespace Engine
