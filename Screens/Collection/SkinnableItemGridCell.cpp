#include "Screens/Collection/SkinnableItemGridCell.h"

#include "App/Notices/Breadcrumbs.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/Rendering/Camera.h"
#include "Engine/Types.h"
#include "Engine/Ui/Image.h"
#include "Meta/Collection/SkinnableItem.h"
#include "UI/Looks/RenderImage.h"

namespace QARVO::Dunrail {

void SkinnableItemGridCell::SetRenderElements(const Engine::Ref<Engine::Camera>& camera,
                                              const Engine::Ref<Engine::Transform>& modelRoot) {
    if (!_renderImage)
        return;
    _renderImage->SetCamera(camera);
    _gridModelsRoot = modelRoot;
}

void SkinnableItemGridCell::ShowCard(const AddedMultiplierWidget::Multipliers& multipliers) {
    RefreshOwnedIndicator();
    ShowNotificationIcon();
    SetHighlighted(false);
    if (_multiplierWidget)
        _multiplierWidget->SetMultipliers(multipliers);
    if (_renderImage) {
        _renderImage->SetRenderOneFrame(true);
        CleanRenderImage();
    }
    if (_gridModelsRoot)
        ModelRoot().SetParent(_gridModelsRoot.Get(), false);
    SetLoading(true);
}
void SkinnableItemGridCell::OnDisabled() {
    SetLoading(false);
    if (!IsEnabled() && _renderImage)
        CleanRenderImage();
}
void SkinnableItemGridCell::CleanRenderImage() {
    ModelRoot().SetParent(&GetTransform(), false);
    _renderImage->SetEnabled(false);
    _renderImage->SetTarget({});
}

void SkinnableItemGridCell::SetLoading(bool isLoading) {
    _isLoading = isLoading;
    if (_loadingIndicator)
        _loadingIndicator->SetActive(isLoading);
}
void SkinnableItemGridCell::ShowFrame(bool isShown) {
    if (_selectedCellFrame)
        _selectedCellFrame->SetEnabled(isShown);
}
void SkinnableItemGridCell::RefreshOwnedIndicator() { _ownedIndicator->SetActive(Item()->IsOwned()); }
void SkinnableItemGridCell::ShowNotificationIcon() {
    _notificationNode->SetPath(NewsPath());
    UpdateNotifications();
}
void SkinnableItemGridCell::UpdateNotifications() {
    const bool isOwned = Item()->IsOwned();
    _notificationNode->Object().SetActive(!isOwned);
    if (!isOwned)
        _notificationNode->CheckForNotifications();
}

void Describe(Engine::TypeBuilder<SkinnableItemGridCell>& type) {
    using Engine::MayBeNone;
    using Self = SkinnableItemGridCell;
    type.Base<UIRecycleScrollingElement>()
        .Field("_selectedCellFrame", &Self::_selectedCellFrame, MayBeNone())
        .Field("_ownedIndicator", &Self::_ownedIndicator)
        .Field("_notificationNode", &Self::_notificationNode)
        .Field("_multiplierWidget", &Self::_multiplierWidget, MayBeNone())
        .Field("_renderImage", &Self::_renderImage, MayBeNone())
        .Field("_loadingIndicator", &Self::_loadingIndicator, MayBeNone());
}
static const Engine::Described<SkinnableItemGridCell> skinnableItemGridCell;

}  // namespace QARVO::Dunrail
