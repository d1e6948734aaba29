#pragma once

#include "Engine/Math.h"

#include <vector>

namespace Engine {
class Transform;
template <class T>
class TypeBuilder;
}  // namespace Engine

namespace QARVO::Dunrail {

/// The screens that show a character or a board, each with a place of its own for it.
enum class MenuModelPlacement {
    None,
    PromotionPopup_ThreeItems,
    ShopGrid,
    FeaturedCityPopup,
    DailyEvent,
    PromotionPopup_WelcomePack,
    ShopWidget_BundleWithHighlight,
    ShopWidget_smallSingleCharacter,
    ShopWidget_smallSingleHoverboard,
    NotEnoughEventCoins,
    RewardContainer,
};

/// Where a model stands on one of them.
struct MenuModelTransformOffset {
    MenuModelPlacement Placement = MenuModelPlacement::None;
    Engine::Vec3 Position;
    Engine::Vec3 Rotation;  // degrees
    bool UseScale = false;
    Engine::Vec3 Scale = Engine::One;

    void Apply(Engine::Transform& model) const;
    void CopyFrom(const MenuModelTransformOffset& other);  // all but UseScale
};

struct IModelOffsetProvider {
    virtual ~IModelOffsetProvider() = default;
    virtual const std::vector<MenuModelTransformOffset>& Offsets() const = 0;
};

/// The first offset for that place; false when there is none.
bool TryToApplyOffset(const IModelOffsetProvider& provider, MenuModelPlacement placement, Engine::Transform& model);

}  // namespace QARVO::Dunrail
