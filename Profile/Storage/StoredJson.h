#pragma once

#include "Engine/Types.h"
#include "Engine/Value.h"

#include <memory>
#include <string_view>

namespace QARVO::Dunrail::Meta {

/// An object as a stored tree says; none when the tree is no object. A null counts as missing, in lists, too:
/// nobody has to step around holes among his records.
std::shared_ptr<void> ReadStored(const Engine::TypeInfo& type, const Engine::Value& tree);

template <class T>
std::shared_ptr<T> ReadStored(const Engine::Value& tree) {
    return std::static_pointer_cast<T>(ReadStored(Engine::Types::Of<T>(), tree));
}

}  // namespace QARVO::Dunrail::Meta
