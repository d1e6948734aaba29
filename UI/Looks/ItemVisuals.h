#pragma once

#include "Engine/DataObject.h"

#include <string>
#include <string_view>
#include <vector>

namespace Engine {
class SceneObject;
class Sprite;
}  // namespace Engine

namespace QARVO::Dunrail {

/// How many cells a card takes on the shop's grid.
struct LayoutCellSize {
    int SizeX = 1;
    int SizeY = 1;

    static const LayoutCellSize Size3x1;
    static const LayoutCellSize Size1x1;
    bool Equals(const LayoutCellSize& other) const { return *this == other; }
    friend bool operator==(const LayoutCellSize&, const LayoutCellSize&) = default;
};
inline const LayoutCellSize LayoutCellSize::Size3x1{3, 1};
inline const LayoutCellSize LayoutCellSize::Size1x1{1, 1};
void Describe(Engine::TypeBuilder<LayoutCellSize>& type);

/// How menus show an item.
struct ItemVisualSet {
    Engine::Ref<Engine::Sprite> _icon;
    Engine::Ref<Engine::SceneObject> _menuModel;  // a template

    const Engine::Ref<Engine::Sprite>& Icon() const { return _icon; }
    const Engine::Ref<Engine::SceneObject>& MenuModel() const { return _menuModel; }
};
void Describe(Engine::TypeBuilder<ItemVisualSet>& type);

class IDReferencedItemVisuals : public Engine::DataObject {
public:
    const std::string& ID() const { return _id; }
    const Dunrail::ItemVisualSet& ItemVisualSet() const { return _itemVisualSet; }
    const Engine::Ref<Engine::Sprite>& GetIcon() const { return _itemVisualSet.Icon(); }
    const Engine::Ref<Engine::SceneObject>& GetMenuModelTemplate() const { return _itemVisualSet.MenuModel(); }

private:
    friend void Describe(Engine::TypeBuilder<IDReferencedItemVisuals>& type);
    std::string _id;
    Dunrail::ItemVisualSet _itemVisualSet;
};

struct IDReferencedIcon {
    std::string Id;
    Engine::Ref<Engine::Sprite> Icon;
};

/// Finds icons by their ids. Nothing uses it yet.
class IconCollection final : public Engine::DataObject {
public:
    static constexpr std::string_view MenuName = "IconCollection";
    Engine::Ref<Engine::Sprite> GetIcon(std::string_view id) const;  // the first of that id; warns when there is none

private:
    friend void Describe(Engine::TypeBuilder<IconCollection>& type);
    std::vector<IDReferencedIcon> _icons;
};

}  // namespace QARVO::Dunrail
