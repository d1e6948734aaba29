/*
 * Fills a layout with one small reward widget per item. SetData stores the items and calls
 * Refresh, which clears what was there, lets BuildGrid make the containers and deals the items out
 * among them. SetRenderElements has to come before SetData, since the camera and the model root
 * are handed to each widget as it is made.
 */
#include "Screens/Shop/ThumbnailsLayoutWidget.h"

#include "Engine/Content/MayBeNone.h"
#include "Engine/Rendering/Camera.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/RectTransform.h"
#include "Screens/Rewards/RewardItemWidget.h"
#include "UI/Log.h"
#include "UI/Looks/ColorReceivers.h"

namespace QARVO::Dunrail {

void ThumbnailsLayoutWidget::SetRenderElements(const Engine::Ref<Engine::Camera>& renderCamera,
                                               const Engine::Ref<Engine::Transform>& modelRoot) {
    _renderCamera = renderCamera;
    _modelRoot = modelRoot;
}
void ThumbnailsLayoutWidget::SetData(Rewards items) {
    _items = std::move(items);
    Refresh();
}
void ThumbnailsLayoutWidget::Refresh() {
    Cleanup();
    // Every child of the root goes, so the templates must not live under it. Counting down keeps
    // the remaining indices right even if a child leaves the list at once.
    for (int i = _layoutRoot->ChildCount(); i-- > 0;)
        Engine::Destroy(_layoutRoot->Child(i).Object());
    _rewardItemWidgets.clear();
    _itemParents.clear();
    _layoutRoot->Object().SetActive(!_items.empty());
    if (_items.empty())
        return UiLog().Warning("No RewardItems to display in the thumbnails layout : 0 items");

    BuildGrid();
    std::vector<Engine::Ref<ThumbnailColorReceiver>> colors;
    for (std::size_t i = 0; i < _items.size(); ++i) {
        // Items are dealt in turn: with two parents, items 0, 2 and 4 go to the first, 1 and 3 to
        // the second.
        RewardItemWidget& widget = Engine::Copy(*_rewardTemplate, _itemParents[i % _itemParents.size()].Get());
        widget.SetRenderElements(_renderCamera, _modelRoot);
        widget.SetData(_items[i], false, true);
        _rewardItemWidgets.push_back(widget);
        colors.push_back(widget.Object().Find<ThumbnailColorReceiver>());
    }
    if (!_thumbnailsColorReceiver)
        return;
    _thumbnailsColorReceiver->SetColorReceivers(std::move(colors));
    _thumbnailsColorReceiver->ApplyLatestColorData();
}
void ThumbnailsLayoutWidget::BuildGrid() {
    // The entry for one item is the first, and counts past the end start over: with three entries,
    // four items use the first again. Refresh has already turned away an empty list, for which the
    // subtraction would wrap.
    const MixedLayoutConfig layout = _layoutsPerItemCount.empty()
                                         ? MixedLayoutConfig()
                                         : _layoutsPerItemCount[(_items.size() - 1) % _layoutsPerItemCount.size()];
    const auto& row = layout.RowTemplate ? layout.RowTemplate : _defaultRowTemplate;
    const auto& column = layout.ColumnTemplate ? layout.ColumnTemplate : _defaultColumnTemplate;
    Engine::Transform& outer =
        Engine::Copy((layout.StartWithRow ? row : column)->Object(), _layoutRoot.Get()).GetTransform();
    // At least one parent is made, even for a count of zero or less, because Refresh takes a
    // remainder by their number.
    for (int i = 0; i < std::max(layout.ChildLayoutCount, 1); ++i)
        _itemParents.push_back(Engine::Copy((layout.StartWithRow ? column : row)->Object(), &outer).GetTransform());
}
void ThumbnailsLayoutWidget::Cleanup() {
    for (const auto& widget : _rewardItemWidgets)
        if (widget)
            widget->Cleanup();
}

static void Describe(Engine::TypeBuilder<MixedLayoutConfig>& type) {
    type.Field<&MixedLayoutConfig::StartWithRow>()
        .Field<&MixedLayoutConfig::ChildLayoutCount>()
        .Field<&MixedLayoutConfig::RowTemplate>(Engine::MayBeNone())
        .Field<&MixedLayoutConfig::ColumnTemplate>(Engine::MayBeNone());
}
void Describe(Engine::TypeBuilder<ThumbnailsLayoutWidget>& type) {
    using Self = ThumbnailsLayoutWidget;
    type.Base<Engine::Component>()
        .Field<&Self::_layoutRoot>()
        .Field<&Self::_rewardTemplate>()
        .Field<&Self::_defaultColumnTemplate>()
        .Field<&Self::_defaultRowTemplate>()
        .Field<&Self::_layoutsPerItemCount>()
        .Field<&Self::_thumbnailsColorReceiver>(Engine::MayBeNone());
}
static const Engine::Described<MixedLayoutConfig> mixedLayoutConfig;
static const Engine::Described<ThumbnailsLayoutWidget> thumbnailsLayout;

}  // namespace QARVO::Dunrail
