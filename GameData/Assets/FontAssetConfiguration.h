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
    // Set in content.
    std::vector<Engine::Ref<Engine::Font>> TextFontAssets;  // added to the main font
    Engine::Ref<Engine::Font> Font;                         // the engine's own, for whoever draws with it alone
};
void Describe(Engine::TypeBuilder<FontAssetConfiguration>& type);

}  // namespace QARVO::Dunrail
