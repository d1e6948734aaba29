#pragma once

#include "Engine/Component.h"
#include "Engine/Event.h"

#include <string>
#include <vector>

namespace Engine {
class TextLabel;
}

namespace QARVO::Dunrail {

/// One of several texts. Two buttons go through them.
class ChoiceList final : public Engine::Component {
public:
    Engine::Event<int> OnValueChanged;

    const std::vector<std::string>& Options() const { return _options; }
    void SetOptions(std::vector<std::string> options);  // the value stays, as far as there is such
    int IndexOf(const std::string& option) const;       // of the first one; -1: none

    int Value() const { return _value; }
    void SetValue(int value);  // held within the list; tells when it is another one

    // For the buttons.
    void Next() { Step(1); }
    void Previous() { Step(-1); }

private:
    friend void Describe(Engine::TypeBuilder<ChoiceList>& type);
    void Step(int by);

    Engine::Ref<Engine::TextLabel> _label;  // set in content

    std::vector<std::string> _options;
    int _value = 0;
};

}  // namespace QARVO::Dunrail
