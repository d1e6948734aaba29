/*
 * Fills the shop's page of promotions, with its groups and their headers. The page takes its
 * layout from the shop data, while groups and headers ask the shop manager for promotions by the
 * group id in their widget data. When something is bought, the page lets its groups drop what is
 * over and removes those emptied by it, and then hands on to the base class. A header follows the
 * earliest end in its group and works it out anew each time its countdown expires.
 */
#include "Screens/Shop/OffersPanel.h"

#include "App/AppCore.h"
#include "App/AppManagers.h"
#include "Engine/Rendering/Camera.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/RectTransform.h"
#include "GameData/GameDataManager.h"
#include "GameData/Records/Promotions.h"
#include "Meta/Economy/RewardsManager.h"
#include "Meta/Economy/ShopManager.h"
#include "Meta/Goals/SeasonHuntManager.h"
#include "Meta/LiveOps/SchedulerManager.h"
#include "Screens/Season/EventCoins.h"
#include "UI/Lists/UIRecycleScrolling.h"
#include "UI/Log.h"
#include "UI/Readouts/TimeWidgets.h"

namespace QARVO::Dunrail {

using Meta::AppManagers;

// The page

void OffersPanel::OnCreated() {
    ShopScrollablePanel::OnCreated();
    // The value is inverted, as the mini bar stands in for the large one while that is out of
    // view.
    SetViewportHandler([this](bool isLargeBarSeen) { _ecMiniBar->UpdateVisibility(!isLargeBarSeen); });
    // A newly owned item can end a promotion, so it takes the same path as a purchase.
    _owned = AppManagers::Rewards().OnNonConsumableAdded.Subscribe({this, &OffersPanel::HandleOnPurchaseSucceeded});
}
void OffersPanel::OnReady() {  // the bar lies below this and is made after it
    ShopScrollablePanel::OnReady();
    _ecMiniBar->Init();
    _ecMiniBar->UpdateVisibility(false);
    _ecMiniBar->Hide();  // without being seen on its way
    // A refreshed season repeats Init alone; the two hiding calls above belong to the first
    // set-up.
    _newSeason = AppManagers::SeasonHunt().OnSeasonHuntRefreshed.Subscribe({this, [this] { _ecMiniBar->Init(); }});
}
// Points into the shop data without copying it. Null means that there is no shop data.
const std::vector<Meta::Data::ShopLayoutData>* OffersPanel::GetLayoutData() const {
    const auto* const shop = Meta::GameDataManager::Instance().Shop();
    return shop ? &shop->GetOffersLayout() : nullptr;
}
void OffersPanel::HandleOnPurchaseSucceeded() {
    for (std::size_t i = 0; i < RecycleScrolling()->RecycleScrollingSlots().size(); ++i) {
        const auto slot = RecycleScrolling()->RecycleScrollingSlots()[i];
        // Slots may be empty or hold other kinds of widget; both come out as null here and are
        // skipped.
        auto* const group = slot ? dynamic_cast<SmartPromotionGroupWidget*>(slot->Element.Get()) : nullptr;
        // The order matters: UpdateGroupContent first removes what is over, and IsEmpty then looks
        // at the rest. A group that was empty beforehand returns false and isn't removed here.
        if (group && group->UpdateGroupContent() && group->IsEmpty())
            RemoveWidget(group->Index());
    }
    ShopScrollablePanel::HandleOnPurchaseSucceeded();
}

// A group

Engine::Transform& SmartPromotionGroupWidget::AddRow(const char* layoutName) {
    // Without a layout group of that name the content root takes its place, so the widgets still
    // have a parent.
    Engine::Transform* const group = AddLayoutGroup(layoutName);
    return group ? *group : *_contentRoot;
}
void SmartPromotionGroupWidget::BuildGroup() {
    // Comes before the check of the id, so a refresh doesn't add to old widgets and a group
    // without an id ends up empty.
    CleanupContent();
    const std::string& group = ShopWidgetData()->PromotionGroupId;
    if (group.empty())
        return UiLog().Error(
            "[SmartPromotionWidget] Attempt to use a smartGroupWidget without a 'promotionGroupId' set in "
            "ShopWidgetData!");
    // Promotions are sorted by size before anything is added, because wide ones come first on the
    // page whatever their order in the group. Small A, wide B and small C give a row with B at
    // index 0, then a grid with A at 0 and C at 1.
    std::vector<std::pair<Engine::Ref<ShopWidget>, Record>> wide, small;
    for (Promotion* promotion : AppManagers::Shop().FindPromotionsByGroupId(group)) {
        const auto* const display = dynamic_cast<const Meta::Data::ShopPromotionDisplayData*>(
            promotion->PromotionData->GetDisplayOfType(Meta::Data::DisplayInfoType::ShopWidget));
        if (!display)
            continue;
        Engine::Ref<ShopWidget> original;
        if (!_shopWidgetCollection->TryGetAsset(display->Widget, original))
            return UiLog().Warning("No ShopWidget found for Widget Type '" + display->Widget + "'");
        Record record;
        record.Promotion = promotion->ID;
        record.PromotionGroupId = group;
        const auto& products = promotion->PromotionData->ProductsData;
        // The first product stands for the promotion; one without products is recorded with null.
        record.Product = products.empty() ? nullptr : products.front();
        // The original is asked, not an instance, so nothing is created for a promotion that won't
        // be shown.
        if (!original->ShouldShowWidget(record))
            continue;
        if (original->WidgetLayoutCellSize() == LayoutCellSize::Size3x1)
            wide.emplace_back(original, std::move(record));
        else if (original->WidgetLayoutCellSize() == LayoutCellSize::Size1x1)
            small.emplace_back(original, std::move(record));
    }
    int index = 0;
    for (const auto& [original, record] : wide)
        AddWidget(original, record, AddRow(LayoutGroupRowName), index++);
    // Leaves before AddRow, so that no empty grid is made.
    if (small.empty())
        return;
    Engine::Transform& grid = AddRow(LayoutGroupGridName);
    index = 0;
    for (const auto& [original, record] : small)
        AddWidget(original, record, grid, index++);
}
bool SmartPromotionGroupWidget::UpdateGroupContent() {
    if (IsEmpty())
        return false;
    // Remove has to run inside the test, while the entry still exists: erasing destroys it, as the
    // list owns its entries.
    std::erase_if(Widgets(), [this](const std::unique_ptr<PromotionWidgetInfo>& widget) {
        // An entry whose instance is gone counts as over. Otherwise the record stored when the
        // group was built is tested again.
        const bool isOver = !widget->WidgetInstance || !widget->WidgetInstance->ShouldShowWidget(widget->WidgetData);
        if (isOver)
            Remove(*widget);
        return isOver;
    });
    // True says that there was content to check, not that some of it was removed.
    return true;
}

// The header of a group

void PromotionGroupSectionHeaderWidget::RefreshWidget() {
    SectionHeaderWidget::RefreshWidget();
    const std::string& group = ShopWidgetData()->PromotionGroupId;
    if (group.empty())
        UiLog().Error(
            "[PromotionGroupSectionHeaderWidget] Attempt to use a groupHeaderWidget without a "
            "'promotionGroupId' set in ShopWidgetData! Check game data!");
    // An empty id is caught first, so the shop manager isn't asked about a group without a name.
    if (group.empty() || (_showExpiredWhenAllAreOwned && AppManagers::Shop().AllPromotionsInGroupOwned(group)))
        ShowExpired(true);
    else
        UpdateExpiration();
}
void PromotionGroupSectionHeaderWidget::UpdateExpiration() {
    const auto promotions = AppManagers::Shop().FindPromotionsByGroupId(ShopWidgetData()->PromotionGroupId);
    for (std::size_t i = 0; i < promotions.size(); ++i) {
        const Engine::DateTime end = AppManagers::Scheduler().GetTimeSlotStatus(promotions[i]->TimeSlotData).EndTime;
        // The first end replaces the value of an earlier run, which would otherwise win as the
        // smaller one. Ends at 18:00, 12:00 and 20:00 give 18:00, 12:00 and again 12:00.
        _currentExpirationTime = i == 0 ? end : std::min(_currentExpirationTime, end);
    }
    // A default time means that no end has been found. An end exactly equal to the client time
    // isn't expired yet and starts a countdown of zero.
    const bool isExpired =
        _currentExpirationTime == Engine::DateTime() || _currentExpirationTime < AppCore::ClientTime();
    if (isExpired) {
        _expired.End();
    } else {
        _timeIndicator->Init(_currentExpirationTime, false, CountDownTextKey, true);
        // By itself it begins a frame later.
        _timeIndicator->SetTimeSpan(_currentExpirationTime - AppCore::ClientTime());
        // Expiry leads back into this method, which looks up the group again and either counts
        // down to the next end or shows the group as expired.
        _expired =
            _timeIndicator->OnTimeExpired.Subscribe({this, &PromotionGroupSectionHeaderWidget::UpdateExpiration});
    }
    ShowExpired(isExpired);
}
// Timer and expired notice exclude each other, and the indicator stops updating while its
// container is hidden.
void PromotionGroupSectionHeaderWidget::ShowExpired(bool isExpired) {
    _timerContainerRoot->SetActive(!isExpired);
    _expiredOffersRoot->SetActive(isExpired);
    _timeIndicator->UpdateTimer = !isExpired;
}

void Describe(Engine::TypeBuilder<OffersPanel>& type) {
    type.Base<ShopScrollablePanel>().Field<&OffersPanel::_ecMiniBar>();
}
void Describe(Engine::TypeBuilder<SmartPromotionGroupWidget>& type) {
    using Self = SmartPromotionGroupWidget;
    type.Base<ShopWidgetGroup>()
        .Field("_shopLayoutGroupCollection", &Self::_layoutGroupCollection)
        .Field<&Self::_contentRoot>()
        .Field<&Self::_shopWidgetCollection>();
}
void Describe(Engine::TypeBuilder<PromotionGroupSectionHeaderWidget>& type) {
    using Self = PromotionGroupSectionHeaderWidget;
    type.Base<SectionHeaderWidget>()
        .Field<&Self::_timeIndicator>()
        .Field<&Self::_timerContainerRoot>()
        .Field<&Self::_expiredOffersRoot>()
        .Field<&Self::_showExpiredWhenAllAreOwned>();
}
static const Engine::Described<OffersPanel> offersPanel;
static const Engine::Described<SmartPromotionGroupWidget> smartPromotionGroup;
static const Engine::Described<PromotionGroupSectionHeaderWidget> promotionGroupHeader;

}  // namespace QARVO::Dunrail
