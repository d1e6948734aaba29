/*
 * Writes the type name and then the members, on one line or with a line for each. The separator
 * goes before each member but the first, so none is left at the end.
 */
#include "Foundation/Text/ToStringObject.h"

namespace QARVO::Components::Utilities {

std::string ToStringObject::ToString() const {
    const char* const lineEnd = _isOneLine ? "" : "\n";
    std::string text = Engine::Format(_isOneLine ? "[{0} (" : "[{0}...\n(\n", _objectTypeName);
    bool isFirst = true;
    for (const auto& [name, value] : _members) {
        if (!isFirst)
            (text += ", ") += lineEnd;
        isFirst = false;
        text += Engine::Format(value.empty() ? "<color=red>{0}={1}</color>" : "{0}={1}", name, value);
    }
    return ((text += lineEnd) += ")]") += lineEnd;
}

}  // namespace QARVO::Components::Utilities
