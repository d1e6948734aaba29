#pragma once

#include "Engine/Types.h"

namespace QARVO::Components::GenericGraphEditor {

/// One stored value and the field that it is for. Exactly one of its three forms is in use.
struct SerializedField {
    std::string id;                          // the field's name
    const Engine::TypeInfo* type = nullptr;  // the value's
    bool isParameterReference = false;       // `reference` is the id of a parameter of the state machine
    bool useInjection = false;               // `reference` is the id of an engine object that comes beside the text
    bool hasSubFields = false;               // `subFields` describe a nested object

    std::string reference;
    std::optional<std::vector<SerializedField>> subFields;  // none: the text held no list
    std::shared_ptr<void> value;
};

}  // namespace QARVO::Components::GenericGraphEditor

template <>
inline constexpr bool Engine::IsWhole<QARVO::Components::GenericGraphEditor::SerializedField> = true;
