#pragma once

#include "Engine/OrderedMap.h"
#include "Engine/Platform/Format.h"
#include "Engine/Platform/TypeNames.h"

#include <ranges>

namespace QARVO::Components::Utilities {

/// Builds a readable description of an object: "[Gate (reach=180, opened=)]". Empty values are shown in red.
/// Nothing uses it yet.
class ToStringObject {
public:
    template <class T>
    explicit ToStringObject(const T& object, bool isOneLine = true) : ToStringObject(typeid(object), isOneLine) {}
    explicit ToStringObject(const std::type_info& type, bool isOneLine = true)
        : _objectTypeName(Engine::ShortNameOf(type)), _isOneLine(isOneLine) {}

    /// The elements of a list are joined by commas. A name that is there already fails.
    template <class T>
    void AddMember(std::string name, const T& value) {
        _members.Add(std::move(name), TextOf(value));
    }
    std::string ToString() const;

private:
    template <class T>
    static std::string TextOf(const T& value) {
        if constexpr (std::ranges::range<T> && !std::convertible_to<const T&, std::string_view>) {
            std::string text;
            bool isFirst = true;
            for (const auto& element : value)
                text += (std::exchange(isFirst, false) ? "" : ",") + TextOf(element);
            return text;
        } else {
            return Engine::Format("{0}", value);
        }
    }

    std::string _objectTypeName;
    bool _isOneLine;
    Engine::OrderedMap<std::string, std::string> _members;
};

}  // namespace QARVO::Components::Utilities
