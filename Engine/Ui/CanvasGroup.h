#pragma once

#include "Engine/Component.h"

namespace Engine {

/// Fades all that a screen shows below its object, in one. Groups inside each other multiply. At 0 nothing below
/// takes touches.
class CanvasGroup final : public Component {
public:
    float Alpha() const { return _alpha; }
    void SetAlpha(float alpha) { _alpha = alpha; }

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend void Describe(TypeBuilder<CanvasGroup>& type);
    float _alpha = 1.0f;  // clips write it, too
};

}  // namespace Engine
