#pragma once

#include "Engine/Event.h"
#include "Engine/SceneObject.h"
#include "Screens/Run/AddedMultipliers.h"
#include "UI/Lists/UIRecycleScrollingElement.h"

namespace Engine {
class Camera;
class Image;
}  // namespace Engine

namespace QARVO::Dunrail {

class BreadcrumbNotificationNode;
class PriceDisplay;
class RenderImage;
namespace Meta {
struct ISkinnableItem;
}

/// A card of a list, with a runner or a board as a model: whether the player owns it, what it costs otherwise, and
/// whether it is new to him.
class SkinnableItemGridCell : public UIRecycleScrollingElement {
public:
    virtual std::shared_ptr<Meta::ISkinnableItem> Item() const = 0;  // none while the cell waits for one
    virtual void SetHighlighted(bool isHighlighted) = 0;             // its details are shown

    /// Who draws the model, and where it stands meanwhile.
    void SetRenderElements(const Engine::Ref<Engine::Camera>& camera, const Engine::Ref<Engine::Transform>& modelRoot);
    void RefreshOwnedIndicator();
    void RefreshPrice();
    void ShowNotificationIcon();
    void UpdateNotifications();

    const Engine::Ref<BreadcrumbNotificationNode>& NotificationNode() const { return _notificationNode; }
    bool IsLoading() const { return _isLoading; }

protected:
    friend void Describe(Engine::TypeBuilder<SkinnableItemGridCell>& type);
    void OnDisabled() override;

    virtual std::string NewsPath() const = 0;
    virtual bool IsSeasonPrize() const = 0;
    virtual const char* WayWithoutPrice() const { return "ui.tabs.season"; }  // what isn't sold here is won there
    virtual Engine::Transform& ModelRoot() const = 0;

    void ShowCard(const AddedMultiplierWidget::Multipliers& multipliers);  // of another item, still without its model
    void ShowFrame(bool isShown);
    void SetLoading(bool isLoading);
    const Engine::Ref<RenderImage>& ModelImage() const { return _renderImage; }

private:
    void CleanRenderImage();

    // Set in content.
    Engine::Ref<Engine::Image> _selectedCellFrame;  // may be none
    Engine::Ref<Engine::SceneObject> _ownedIndicator;
    Engine::Ref<BreadcrumbNotificationNode> _notificationNode;
    Engine::Ref<AddedMultiplierWidget> _multiplierWidget;  // may be none
    Engine::Ref<RenderImage> _renderImage;                 // may be none
    Engine::Ref<Engine::SceneObject> _loadingIndicator;    // may be none
    Engine::Ref<Engine::SceneObject> _priceTag;            // may be none; else the next two are below it
    Engine::Ref<PriceDisplay> _price;
    Engine::Ref<Engine::SceneObject> _affordableIndicator;  // the player has that much now

    Engine::Ref<Engine::Transform> _gridModelsRoot;
    Engine::Subscription _money;  // while an item is shown: what he can pay has its colour
    bool _isLoading = false;
};
void Describe(Engine::TypeBuilder<SkinnableItemGridCell>& type);

}  // namespace QARVO::Dunrail
