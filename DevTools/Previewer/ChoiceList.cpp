/*
 * Keeps an index into a list of texts and routes its changes through SetValue, which updates the
 * label before it raises the event.
 */
#include "DevTools/Previewer/ChoiceList.h"

#include "Engine/Types.h"
#include "Engine/Ui/TextLabel.h"

#include <algorithm>

namespace QARVO::Dunrail {

void ChoiceList::SetOptions(std::vector<std::string> options) {
    _options = std::move(options);
    const int last = std::max(0, static_cast<int>(_options.size()) - 1);
    if (_value > last)
        SetValue(last);
    // Needed even when the index hasn't moved: the text behind it may have changed, and no event
    // is raised for that.
    _label->SetText(_options.empty() ? "" : _options[_value]);
}
int ChoiceList::IndexOf(const std::string& option) const {
    const auto found = std::ranges::find(_options, option);
    return found == _options.end() ? -1 : static_cast<int>(found - _options.begin());
}
void ChoiceList::SetValue(int value) {
    value = std::clamp(value, 0, std::max(0, static_cast<int>(_options.size()) - 1));
    if (std::exchange(_value, value) == value)
        return;
    _label->SetText(_options[value]);
    OnValueChanged.Raise(value);
}
void ChoiceList::Step(int by) {
    // Adding count keeps the sum from going negative: with 5 options, one step back from 0 gives
    // (0 - 1 + 5) % 5 = 4.
    if (const int count = static_cast<int>(_options.size()); count > 0)
        SetValue((_value + by + count) % count);
}

void Describe(Engine::TypeBuilder<ChoiceList>& type) {
    type.Base<Engine::Component>()
        .Field<&ChoiceList::_label>()
        .Operation("Next", &ChoiceList::Next)
        .Operation("Previous", &ChoiceList::Previous);
}
static const Engine::Described<ChoiceList> choiceList;

}  // namespace QARVO::Dunrail
