/*
 * Picks the button that fits a board and its selected skin, and carries out what the player does
 * with it. GetButtonType turns ownership, skin and offer into one button type, and that type comes
 * back as a string when the button is clicked or toggled. The handlers pass the wish on to the
 * boards manager, the hoverboard system, the purchase or the season hunt. They don't redraw
 * anything themselves: the subscriptions taken in OnEnabled call for a refresh once the board has
 * changed.
 */
#include "Screens/Collection/BoardActionButtonWidget.h"

#include "App/AppManagers.h"
#include "App/Texts/LocalizationHelper.h"
#include "App/Texts/LocalizationManager.h"
#include "App/Texts/LocalizedLabels.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/TextLabel.h"
#include "Foundation/Math/ColorHelper.h"
#include "Meta/Collection/BoardsManager.h"
#include "Meta/Goals/SeasonHuntManager.h"
#include "RunnerCore/Powers/HoverboardSystem.h"
#include "Screens/Shop/PriceDisplay.h"
#include "UI/Log.h"

namespace QARVO::Dunrail {

using Meta::AppManagers;

void BoardActionButtonWidget::OnCreated() {
    SkinnableItemActionButton::OnCreated();
    // The hooks fill in the two buttons that have contents of their own, at the time they are
    // shown, so the state is read afresh and not remembered.
    HookOnShowCallback(ActionButtonType::UpgradeToggle, [this] { ShowWhetherItIsOn(); });
    HookOnShowCallback(ActionButtonType::Locked, [this] { ShowLockedBanner(); });
}
void BoardActionButtonWidget::OnEnabled() {
    using BoardPointer = Meta::BoardsManager::Board;
    Meta::BoardsManager& boards = AppManagers::Boards();
    // Serves both a new board and a new upgrade, as both events carry the same identifier. News of
    // other boards is ignored.
    const auto added = [this](const Meta::BoardUpgradeIdentifier& id, Meta::RewardOrigin) {
        if (!Item() || Item()->ID() != id.Board)
            return;
        if (auto board = AppManagers::Boards().GetBoard(id.Board))  // the manager may have made it anew
            Initialize(std::move(board));
        RefreshIfShown();
    };
    // Which board has changed doesn't matter here: when another one is selected, this one's button
    // has to go from Selected back to Select.
    const auto changed = [this](const BoardPointer&) { RefreshIfShown(); };
    // Emptied first, so that a repeated enabling doesn't leave each event with two handlers.
    _subscriptions.clear();
    _subscriptions.push_back(boards.OnBoardAdded.Subscribe({this, added}));
    _subscriptions.push_back(boards.OnBoardUpgradeAdded.Subscribe({this, added}));
    _subscriptions.push_back(boards.OnSelectedBoardChanged.Subscribe({this, changed}));
    _subscriptions.push_back(boards.OnBoardUpgradeStateChanged.Subscribe({this, changed}));
    RefreshIfShown();  // it may have been told what to sell before it was there
}
// None when there is no item, or when it is not a board.
Meta::AvailableBoard* BoardActionButtonWidget::Board() const {
    return dynamic_cast<Meta::AvailableBoard*>(Item().get());
}

// Needs an item that is a board. For an owned board, the default skin gives Select or Selected,
// and an owned upgrade gives the toggle. An upgrade of a board that is not owned gives Locked,
// even if the upgrade is a season prize, because that test comes before the one for rewards.
std::string BoardActionButtonWidget::GetButtonType() {
    const Meta::AvailableBoard& board = *Board();
    const Meta::BoardsManager& boards = AppManagers::Boards();
    const std::string& skin = SelectedSkin();
    const bool isUpgrade = skin != "default";
    if (board.IsOwned() && !isUpgrade)
        return boards.SelectedBoard() == board.ID() ? ActionButtonType::Selected : ActionButtonType::Select;
    if (board.IsOwned() && board.IsUpgradeOwned(skin))
        return ActionButtonType::UpgradeToggle;
    if (!board.IsOwned() && isUpgrade)
        return ActionButtonType::Locked;
    // Two cases are left: a board not owned with its default skin, and an owned board with an
    // upgrade that is not owned. An offer goes before the season hunt, so a prize that is on offer
    // can be purchased.
    const bool isReward =
        isUpgrade ? boards.IsSeasonHuntRewardBoard(board.ID(), skin) : boards.IsSeasonHuntRewardBoard(board.ID());
    return isReward && !IsOnOffer() ? ActionButtonType::ViewSeasonHunt : ActionButtonType::Purchase;
}

// The toggle doesn't come this way but through OnToggleClicked. A state without an action, such as
// Locked, ends in the log.
void BoardActionButtonWidget::OnButtonClicked(const std::string& state) {
    if (!Item())
        return;
    if (state == ActionButtonType::Select)
        AppManagers::Boards().SelectBoard(Item()->ID());
    else if (state == ActionButtonType::Purchase)
        OnPurchaseButtonPressed();
    else if (state == ActionButtonType::ViewSeasonHunt)
        ViewSeasonHunt(AppManagers::SeasonHunt().FindSeasonHuntBoardReward(
            Meta::BoardUpgradeIdentifier(Item()->ID(), SelectedSkin())));
    else
        UiLog().Error("Nothing can be done with a board by the button \"" + state + "\"");
}
void BoardActionButtonWidget::OnToggleClicked(const std::string& state, bool isOn) {
    if (!Item())
        return;
    if (state != ActionButtonType::UpgradeToggle)
        return UiLog().Error("Nothing of a board is switched by \"" + state + "\"");
    // Copies, so that both ids stay the same through the call, whatever the handlers of the events
    // do to the item.
    const std::string board = Item()->ID(), upgrade = SelectedSkin();  // switching it on selects the board
    if (isOn)
        _hoverboardSystem->TurnOnBoardUpgrade(board, upgrade);
    else
        _hoverboardSystem->TurnOffBoardUpgrade(board, upgrade);
}
// Takes the same way as a touch of the toggle, with the opposite of the board's present state.
// BoardDetailsWidget calls it when an owned upgrade is tapped a second time.
void BoardActionButtonWidget::ToggleSelected() {
    if (Item())
        OnToggleClicked(ActionButtonType::UpgradeToggle, !Board()->IsUpgradeOn(SelectedSkin()));
}

void BoardActionButtonWidget::ShowWhetherItIsOn() {
    const bool isOn = Board()->IsUpgradeOn(SelectedSkin());
    _turnOnToggle->SilentToggle(isOn);
    if (const auto word = _turnOnToggle->Object().Find<BaseLocalized>(Engine::Scope::WholeTree))
        word->SetKey(isOn ? OnKey : OffKey);
}
void BoardActionButtonWidget::ShowLockedBanner() {
    // Only six digits are kept, so black gives 000000 and digits for the opacity would be cut off.
    const std::string color = Common::ColorHelper::ConvertToHTMLColor(_nextUnlockableColor).substr(0, 6);
    const std::string name = "<color=#" + color + ">" + LocalizationHelper::GetBoardName(Item()->ID()) + "</color>";
    _lockedText->SetText(AppManagers::Localization().FormatString(UnlockFirstKey, name));
    SetSelectedBoardPrice(*_lockedPrice);
}

void Describe(Engine::TypeBuilder<BoardActionButtonWidget>& type) {
    using Self = BoardActionButtonWidget;
    // These are the fields set in content. The subscriptions are left out, as they exist only
    // while the widget is enabled.
    type.Base<SkinnableItemActionButton>()
        .Field<&Self::_turnOnToggle>()
        .Field<&Self::_lockedText>()
        .Field<&Self::_lockedPrice>()
        .Field<&Self::_nextUnlockableColor>()
        .Field<&Self::_hoverboardSystem>();
}
static const Engine::Described<BoardActionButtonWidget> boardActionButtonWidget;

}  // namespace QARVO::Dunrail
