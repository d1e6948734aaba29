#pragma once

#include "Engine/Component.h"

namespace Engine {
class RectTransform;
class TextLabel;
}  // namespace Engine

namespace QARVO::Dunrail {

/// Says what another label says. Nothing uses it yet.
class CopyTextWidget final : public Engine::Component {
protected:
    void OnReady() override;
    void OnUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<CopyTextWidget>& type);
    void CopyText();

    // Set in content.
    Engine::Ref<Engine::TextLabel> _referenceText;
    bool _dynamic = false;  // in each frame, else once

    Engine::Ref<Engine::TextLabel> _myText;
};

/// Is as large as another rectangle. Both need equal anchors. Nothing uses it yet.
class CopyRect final : public Engine::Component {
protected:
    void OnUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<CopyRect>& type);
    Engine::Ref<Engine::RectTransform> _sourceRect;
    bool _copyWidth = false;
    bool _copyHeight = false;
};

}  // namespace QARVO::Dunrail
