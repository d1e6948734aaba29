#pragma once

#include "GameData/ItemIdentifiers.h"
#include "Screens/Shop/ProductShopWidget.h"

namespace QARVO::Dunrail {

class CharacterRenderImage;
class ViewConfig;

/// A character, as he looks in the outfit that is sold.
class CharacterShopWidget final : public ProductShopWidget {
public:
    void SetRenderElements(const ShopRenderElements& elements) override;
    void CleanupElement() override;

protected:
    bool IsAlreadyOwned() const override;
    void BuildProduct() override;

private:
    friend void Describe(Engine::TypeBuilder<CharacterShopWidget>& type);
    Engine::Ref<CharacterRenderImage> _characterRenderImage;  // set in content

    Meta::CharacterOutfitIdentifier _currentCharacter;  // nobody while it shows none
};

/// The companion whom a player is offered first. He is shown until he has joined.
class ZentrikShopWidget final : public ShopWidget {
public:
    static bool IsOffered();

    bool ShouldShowWidget(const Record& /*record*/) const override { return IsOffered(); }
    void SetRenderElements(const ShopRenderElements& elements) override;
    void RefreshWidget() override;
    void CleanupElement() override;
    void Look();  // for its button: opens the characters where he stands

private:
    friend void Describe(Engine::TypeBuilder<ZentrikShopWidget>& type);
    static Meta::CharacterOutfitIdentifier CharacterID();

    // Set in content.
    Engine::Ref<CharacterRenderImage> _characterRenderImage;
    Engine::Ref<ViewConfig> _charactersView;
};

}  // namespace QARVO::Dunrail
