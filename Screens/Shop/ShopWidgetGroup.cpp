/*
 * Makes the child widgets and layout rows of a composite shop widget, and takes them down again. A
 * subclass gets a row from AddLayoutGroup and fills it through AddWidget; both draw their objects
 * from Spawn, which uses a named pool or copies the template. Two lists remember what was made,
 * and CleanupContent empties both, so a subclass calls it before it builds anew.
 */
#include "Screens/Shop/ShopWidgetGroup.h"

#include "Components/Pools/PoolManager.h"
#include "Engine/Rendering/Camera.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/RectTransform.h"
#include "Screens/Shop/PurchaseFlowController.h"
#include "UI/Log.h"

namespace QARVO::Dunrail {

Components::SpawnPool& ShopWidgetGroup::Pool() { return *Components::PoolManager::Pools().GetOrCreate(_spawnPoolName); }
Engine::Ref<Engine::SceneObject> ShopWidgetGroup::Spawn(Engine::SceneObject& original, Engine::Transform& parent) {
    return _useWidgetSpawnPool ? Pool().Spawn(original, &parent) : Engine::Copy(original, &parent);
}
// Mirrors Spawn by the same flag, so the flag must not change while spawned objects are in use: a
// pooled object has to go back to its pool.
void ShopWidgetGroup::Despawn(Engine::SceneObject& object) {
    if (_useWidgetSpawnPool)
        Pool().Despawn(object);
    else
        Engine::Destroy(object);
}

Engine::Transform* ShopWidgetGroup::AddLayoutGroup(const char* name) {
    Engine::Ref<Engine::RectTransform> original;
    if (!_layoutGroupCollection->TryGetAsset(name, original)) {
        UiLog().Warning("No Layout group found for: '" + std::string(name) + "'");
        return nullptr;
    }
    const auto group = Spawn(original->Object(), *_contentRoot);
    _usedLayoutGroups.push_back(group);
    return &group->GetTransform();
}
void ShopWidgetGroup::AddWidget(const Engine::Ref<ShopWidget>& original, const Record& record,
                                Engine::Transform& parent, int localIndex) {
    const auto made = Spawn(original->Object(), parent);
    if (!made)
        return UiLog().Warning("\"" + original->Name() + "\" could not be made.");
    // Each entry has its own allocation, so the address of WidgetData, which BuildElement receives
    // below, stays valid when the vector grows.
    _widgetsInfo.push_back(std::make_unique<PromotionWidgetInfo>(
        PromotionWidgetInfo{original, made->Find<ShopWidget>(), record, localIndex}));
    const PromotionWidgetInfo& info = *_widgetsInfo.back();
    ShopWidget& widget = *info.WidgetInstance;
    // The cameras and the purchase controller go in before BuildElement, so that they are in place
    // while the widget builds.
    widget.SetRenderElements({_elements.RenderCamera, _elements.ModelRoot, _elements.OrthoCamera, {}});
    widget.PurchaseFlowController = PurchaseFlowController;
    widget.BuildElement(&info.WidgetData, localIndex, OnTryPurchaseProduct());
}

/// Widgets go before the rows that they stand in: one that stays inside would come back with the row.
void ShopWidgetGroup::Remove(const PromotionWidgetInfo& widget) {
    if (!widget.WidgetInstance)
        return;
    widget.WidgetInstance->CleanupElement();
    Despawn(widget.WidgetInstance->Object());
}
void ShopWidgetGroup::CleanupContent() {
    // The member list is emptied before the loop starts, so a nested cleanup finds nothing to
    // remove a second time.
    for (const auto& widget : std::exchange(_widgetsInfo, {}))
        Remove(*widget);
    for (const auto& group : std::exchange(_usedLayoutGroups, {}))
        if (group)
            Despawn(*group);
}

void Describe(Engine::TypeBuilder<ShopWidgetGroup>& type) {
    type.Base<ShopWidget>().Field<&ShopWidgetGroup::_spawnPoolName>().Field<&ShopWidgetGroup::_useWidgetSpawnPool>();
}
static const Engine::Described<ShopWidgetGroup> shopWidgetGroup;

}  // namespace QARVO::Dunrail
