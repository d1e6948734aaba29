#pragma once

#include "Engine/DataObject.h"

#include <vector>

namespace Engine {
class Font;
template <class T>
class TypeBuilder;
}  // namespace Engine

namespace QARVO::Dunrail {

/// The fonts that a language needs besides the main one.
class FontAssetConfiguration final : public Engine::DataObject {
public:
    std::vector<Engine::Ref<Engine::Font>> TextFontAssets;  // set in content
};
void Describe(Engine::TypeBuilder<FontAssetConfiguration>& type);

}  // namespace QARVO::Dunrail
