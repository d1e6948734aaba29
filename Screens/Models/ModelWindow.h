#pragma once

#include "Engine/Component.h"

namespace QARVO::Dunrail {

/// A rectangle of a screen in which models stand, as large as fits.
class ModelWindow final : public Engine::Component {
protected:
    void OnCreated() override { Arrange(); }
    void OnLateUpdate() override { Arrange(); }

private:
    friend void Describe(Engine::TypeBuilder<ModelWindow>& type);
    void Arrange();

    // Set in content.
    float _height = 12.4f;  // units of the world that fill it: a runner with his cap, and the ground before him
    bool _isInMiddle = false;
    float _turn = 0.0f;                     // degrees, for what shows more from its side
    Engine::Ref<Engine::Transform> _stand;  // of the models
};

/// The camera of all models of a screen. It stands where one unit of the canvas is one unit of the world, so windows
/// need no lens of their own.
class ModelCamera final : public Engine::Component {
protected:
    void OnCreated() override { Place(); }
    void OnLateUpdate() override { Place(); }

private:
    void Place();
};

/// Draws models for pictures on cards. They all stand before it in one place, where no other camera sees them.
class RenderLens final : public Engine::Component {
protected:
    void OnCreated() override;
    void OnLateUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<RenderLens>& type);

    // Set in content, in units of the world.
    float _distance = 20.0f;
    float _height = 5.0f;  // above the models' feet, at which it aims
    Engine::Ref<Engine::Transform> _models;
};

}  // namespace QARVO::Dunrail
