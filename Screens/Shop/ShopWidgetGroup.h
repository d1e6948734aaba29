#pragma once

#include "Screens/Shop/ShopWidget.h"

#include <memory>

namespace QARVO::Components {
class SpawnPool;
}

namespace QARVO::Dunrail {

/// A widget that another one has made, with the record that it shows.
struct PromotionWidgetInfo {
    Engine::Ref<ShopWidget> Template;
    Engine::Ref<ShopWidget> WidgetInstance;
    Meta::Data::ShopWidgetData WidgetData;
    int LocalIndex = -1;  // until it is placed
};

/// A shop widget that is made of others, in rows and grids of its own. It makes them anew at each refresh.
class ShopWidgetGroup : public ShopWidget {
public:
    static constexpr const char* LayoutGroupRowName = "widget_rowLayoutGroup";
    static constexpr const char* LayoutGroupGridName = "widget_gridLayoutGroup";

    void SetRenderElements(const ShopRenderElements& elements) override { _elements = elements; }
    void CleanupElement() override { CleanupContent(); }

protected:
    /// None where there is no layout of that name.
    Engine::Transform* AddLayoutGroup(const char* name);
    void AddWidget(const Engine::Ref<ShopWidget>& original, const Record& record, Engine::Transform& parent,
                   int localIndex);
    void Remove(const PromotionWidgetInfo& widget);
    void CleanupContent();

    std::vector<std::unique_ptr<PromotionWidgetInfo>>& Widgets() { return _widgetsInfo; }
    const std::vector<std::unique_ptr<PromotionWidgetInfo>>& Widgets() const { return _widgetsInfo; }

    // Set in content, by another name in each kind of group.
    Engine::Ref<ShopLayoutGroupCollection> _layoutGroupCollection;
    Engine::Ref<Engine::Transform> _contentRoot;

private:
    friend void Describe(Engine::TypeBuilder<ShopWidgetGroup>& type);
    Engine::Ref<Engine::SceneObject> Spawn(Engine::SceneObject& original, Engine::Transform& parent);
    void Despawn(Engine::SceneObject& object);
    Components::SpawnPool& Pool();

    // Set in content.
    std::string _spawnPoolName = "OffersWidgetPool";  // one pool serves all screens
    bool _useWidgetSpawnPool = false;

    ShopRenderElements _elements;
    std::vector<Engine::Ref<Engine::SceneObject>> _usedLayoutGroups;
    std::vector<std::unique_ptr<PromotionWidgetInfo>> _widgetsInfo;
};
void Describe(Engine::TypeBuilder<ShopWidgetGroup>& type);

}  // namespace QARVO::Dunrail
