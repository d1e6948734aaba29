#pragma once

#include "Engine/Component.h"
#include "Engine/Ui/Canvas.h"

namespace QARVO::Dunrail {

/// Makes its rectangle as wide as whole columns that stand side by side, so that a page uses a wide window.
///
/// On a phone that is one. Since the width goes in steps, cards, rows and headings all end at the same edges.
class WholeColumns final : public Engine::Component, public Engine::RectChangedHandler {
public:
    void OnRectChanged() override;

protected:
    void OnEnabled() override;

private:
    friend void Describe(Engine::TypeBuilder<WholeColumns>& type);

    // Set in content.
    float _column = 1032.0f;
    float _gap = 24.0f;  // between two, and at both edges
};

}  // namespace QARVO::Dunrail
