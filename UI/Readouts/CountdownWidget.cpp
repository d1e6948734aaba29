/*
 * Mirrors two shared variables on screen: one shows or hides the group, the other supplies the
 * number. While enabled, the widget listens to both and also reads their present values once. Each
 * number goes through Show, which restarts the growth of the label.
 */
#include "UI/Readouts/CountdownWidget.h"

#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/TextLabel.h"

namespace QARVO::Dunrail {

void CountdownWidget::OnEnabled() {
    _activeChanged =
        _countdownActive->OnChanged.Subscribe({this, [this](bool isActive) { _mainGroup->SetActive(isActive); }});
    _numberChanged = _countdownVariable->OnChanged.Subscribe({this, [this](int number) { Show(number); }});
    _mainGroup->SetActive(_countdownActive->Value());
    Show(_countdownVariable->Value());  // it may have begun before the screen came
}
void CountdownWidget::OnDisabled() {
    _activeChanged = {};
    _numberChanged = {};
}
void CountdownWidget::Show(int number) {
    // The old tween has to stop before the size is reset, or it would go on writing its own size
    // to the label.
    _tweener.Kill();
    Engine::TextLabel& label = *_labelCountdown;
    // Zero and below leave the label blank.
    label.SetText(number > 0 ? std::to_string(number) : "");
    label.SetFontSize(MinCountdownTextSize);
    _tweener = Engine::TweenValue<float>(
        label, [&label] { return label.FontSize(); }, [&label](float size) { label.SetFontSize(size); },
        MaxCountdownTextSize, CountdownTextScaleSpeed);
}

void Describe(Engine::TypeBuilder<CountdownWidget>& type) {
    type.Base<Engine::Component>()
        .Field<&CountdownWidget::_labelCountdown>()
        .Field<&CountdownWidget::_mainGroup>()
        .Field<&CountdownWidget::_countdownActive>()
        .Field<&CountdownWidget::_countdownVariable>();
}
static const Engine::Described<CountdownWidget> countdownWidget;

}  // namespace QARVO::Dunrail
