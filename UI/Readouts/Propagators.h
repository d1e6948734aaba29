#pragma once

#include "Engine/Component.h"
#include "Engine/Math.h"

#include <vector>

namespace Engine {
class CanvasGroup;
class RectTransform;
}  // namespace Engine

namespace QARVO::Dunrail {

/// Hands what a clip or transition drives on one object on to many.
class RootPropagator : public Engine::Component {};

template <class T>
class BasePropagator : public RootPropagator {
public:
    virtual bool HasPropertiesChanged() const = 0;
    virtual void Sync() = 0;

protected:
    void OnReady() override {
        if (!_members.empty())
            Sync();
    }
    void OnLateUpdate() override {
        if (!_members.empty() && HasPropertiesChanged())
            Sync();
    }

    std::vector<Engine::Ref<T>> _members;
};

/// Hands on one transparency. Nothing uses it yet.
class AlphaPropagator final : public BasePropagator<Engine::CanvasGroup> {
public:
    float Alpha = 1.0f;
    bool HasPropertiesChanged() const override { return Alpha != _lastFrameAlpha; }
    void Sync() override;

private:
    friend void Describe(Engine::TypeBuilder<AlphaPropagator>& type);
    float _lastFrameAlpha = 1.0f;
};

/// Hands on the own local scale and world rotation. Nothing uses it yet.
class ScaleRotationPropagator final : public BasePropagator<Engine::RectTransform> {
public:
    bool HasPropertiesChanged() const override;
    void Sync() override;

private:
    friend void Describe(Engine::TypeBuilder<ScaleRotationPropagator>& type);
    Engine::Vec3 _lastFrameLocalScale;
    Engine::Quat _lastFrameRotation;
};

/// Moves its object, a direct child of a canvas, by shares of that canvas: (1, 0) is one screen to the right.
class NormalizedPositionController final : public Engine::Component {
public:
    float XPositionNormalized() const { return _xPositionNormalized; }
    float YPositionNormalized() const { return _yPositionNormalized; }
    void SetXPositionNormalized(float x) { _xPositionNormalized = x; }
    void SetYPositionNormalized(float y) { _yPositionNormalized = y; }

protected:
    void OnCreated() override;
    void OnLateUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<NormalizedPositionController>& type);

    float _xPositionNormalized = 0.0f;
    float _yPositionNormalized = 0.0f;

    Engine::Ref<Engine::RectTransform> _canvasRect;
    float _xPositionNormalizedLastFrame = 0.0f;
    float _yPositionNormalizedLastFrame = 0.0f;
};

class NormalizedPositionPropagator final : public BasePropagator<NormalizedPositionController> {
public:
    float XPositionNormalized = 0.0f;
    float YPositionNormalized = 0.0f;
    Engine::Vec2 Position() const { return {XPositionNormalized, YPositionNormalized}; }
    void SetPosition(Engine::Vec2 position) {
        XPositionNormalized = position.x;
        YPositionNormalized = position.y;
    }

    bool HasPropertiesChanged() const override;
    void Sync() override;

private:
    friend void Describe(Engine::TypeBuilder<NormalizedPositionPropagator>& type);
    float _lastFrameXPositionNormalized = 0.0f;
    float _lastFrameYPositionNormalized = 0.0f;
};

}  // namespace QARVO::Dunrail
