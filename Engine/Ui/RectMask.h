#pragma once

#include "Engine/Component.h"
#include "Engine/Math.h"

namespace Engine {

/// Cuts off what lies below its object and outside of its rectangle, texts included. Touches outside meet
/// nothing below it either.
class RectMask final : public Component {
public:
    /// Left, bottom, right and top: by how much less than the rectangle is seen.
    Vec4 Padding() const { return _padding; }
    void SetPadding(Vec4 padding);

    Rect Inside() const;  // in the space of its object

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend void Describe(TypeBuilder<RectMask>& type);
    Vec4 _padding;
};

}  // namespace Engine
