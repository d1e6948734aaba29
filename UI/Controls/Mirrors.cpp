/*
 * Two components that copy from another object by asking it in each frame: one takes over a
 * label's text, the other a rectangle's width, height or both.
 */
#include "UI/Controls/Mirrors.h"

#include "Engine/Content/MayBeNone.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/RectTransform.h"
#include "Engine/Ui/TextLabel.h"

namespace QARVO::Dunrail {

void CopyTextWidget::OnReady() {
    _myText = Object().Find<Engine::TextLabel>();
    // Without a source the component switches itself off; with one it copies once here, whether or
    // not it goes on in each frame.
    if (_referenceText)
        CopyText();
    else
        SetEnabled(false);
}
void CopyTextWidget::OnUpdate() {
    if (_dynamic)
        CopyText();
}
void CopyTextWidget::CopyText() {
    if (_myText && _referenceText)
        _myText->SetText(_referenceText->Text());
}

void CopyRect::OnUpdate() {
    Engine::RectTransform* const own = GetTransform().Rectangle();
    if (!own || !_sourceRect)
        return;
    const Engine::Vec2 source = _sourceRect->Size(), now = own->Size();
    constexpr float seen = 0.001f;
    // Size delta equals size only while the anchors coincide. An axis that isn't copied gets its
    // own size back: from 200 x 50 to 120 x 40 with only the width copied gives 200 x 40.
    own->SetSizeDelta({_copyWidth && std::abs(source.x - now.x) > seen ? source.x : now.x,
                       _copyHeight && std::abs(source.y - now.y) > seen ? source.y : now.y});
}

void Describe(Engine::TypeBuilder<CopyTextWidget>& type) {
    type.Base<Engine::Component>()
        .Field<&CopyTextWidget::_referenceText>(Engine::MayBeNone())
        .Field<&CopyTextWidget::_dynamic>();
}
void Describe(Engine::TypeBuilder<CopyRect>& type) {
    type.Base<Engine::Component>()
        .Field<&CopyRect::_sourceRect>()
        .Field<&CopyRect::_copyWidth>()
        .Field<&CopyRect::_copyHeight>();
}
static const Engine::Described<CopyTextWidget> copyTextWidget;
static const Engine::Described<CopyRect> copyRect;

}  // namespace QARVO::Dunrail
