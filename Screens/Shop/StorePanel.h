#pragma once

#include "Presentation/Character/CharacterOutfitLoader.h"
#include "UI/Navigation/TabbedSlice.h"

#include <memory>

namespace QARVO::Dunrail {

class CharacterGraphics;
class RenderImage;

enum class UnloadBehaviour { DontUnload, UnloadOnDisable, UnloadOnDestroy };

/// Something of the shop beside which a character stands, for decoration. Content may leave him out.
template <class Base>
class WithDecorCharacter : public Base {
protected:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnRemoved() override;

private:
    template <class B>
    friend void Describe(Engine::TypeBuilder<WithDecorCharacter<B>>& type);
    void HandleOutfitLoaded(const Engine::Ref<OutfitBaseConfig>& outfit);

    // Set in content.
    Engine::Ref<RenderImage> _renderImage;
    Engine::Ref<CharacterGraphics> _decorCharacterGraphics;
    std::string _characterBundle;
    std::string _outfitId = "default";
    UnloadBehaviour _unloadCharacterBehaviour = UnloadBehaviour::DontUnload;

    bool _loadingCharacter = false;
    std::unique_ptr<CharacterOutfitLoader> _outfitLoader;
};

/// One tab of the shop.
class StorePanel : public WithDecorCharacter<TabbedPanel> {};
void Describe(Engine::TypeBuilder<StorePanel>& type);

/// The character alone, in a frame. Nothing uses it yet.
class FramedAvatarShopWidget final : public WithDecorCharacter<Engine::Component> {};

}  // namespace QARVO::Dunrail
