#pragma once

#include <string>

namespace Engine {
template <class T>
class TypeBuilder;
}

namespace QARVO::Dunrail::Meta {

/// One thing that others may know of a player, such as who ran for him.
struct PlayerMetaData {
    std::string key;
    std::string value;
};
void Describe(Engine::TypeBuilder<PlayerMetaData>& type);

}  // namespace QARVO::Dunrail::Meta
