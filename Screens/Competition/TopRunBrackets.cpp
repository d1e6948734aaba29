/*
 * Presents the tournament: its brackets with their rewards, tips about rivals, a header with
 * country and time left, and the button that collects a reward. TopRunBracketWidget reads one
 * bracket from the group and hands the details to its info button, which keeps them until a tap
 * passes them to the pop-up it was given. Pop-up and tips build their texts from stored members,
 * so these must be set before a text is asked for. The header rewrites its countdown only when the
 * shown time has changed. A collected result travels to the results screen inside a state object.
 */
#include "Screens/Competition/TopRunBrackets.h"

#include "App/AppManagers.h"
#include "App/Texts/LocalizationHelper.h"
#include "App/Texts/LocalizationManager.h"
#include "App/Texts/LocalizedLabels.h"
#include "Backend/Requests/Groups.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/Platform/Culture.h"
#include "Engine/Platform/Log.h"
#include "Engine/SceneObject.h"
#include "Engine/Text.h"
#include "Engine/Types.h"
#include "Engine/Ui/RectTransform.h"
#include "Engine/Ui/ScrollView.h"
#include "Engine/Ui/Sprite.h"
#include "Engine/Ui/TextLabel.h"
#include "Foundation/Math/ColorHelper.h"
#include "Meta/Competition/TopRunManager.h"
#include "Screens/Rewards/RewardItemWidget.h"
#include "Screens/StateInfos.h"
#include "UI/Controls/Buttons.h"
#include "UI/Lists/UIElementSpawner.h"
#include "UI/Looks/ImageLoader.h"
#include "UI/Navigation/UIManager.h"
#include "UI/Readouts/UIHelper.h"

#include <cmath>

namespace QARVO::Dunrail {

using Common::ColorHelper;
using Meta::AppManagers;

static std::string BracketText(const std::string& nameKey) { return LocalizationHelper::GetString(nameKey); }

// Looks

const TopRunBracketConfig* TopRunBracketVisuals::FindBracketConfig(const std::string& bracketId) const {
    // The first config with this id wins, and an unknown id gives null. The pointer leads into
    // _bracketConfigs, so it must not outlive a change to that list.
    const auto found = std::ranges::find(_bracketConfigs, bracketId, &TopRunBracketConfig::_bracketId);
    return found == _bracketConfigs.end() ? nullptr : &*found;
}
Engine::Ref<Engine::Sprite> TopRunBracketVisuals::MedalOf(const std::string& bracketId) const {
    const TopRunBracketConfig* const config = FindBracketConfig(bracketId);
    // An unknown bracket and a config without a sprite both end as an empty reference, which
    // TopRunMedalWidget takes as a reason to hide.
    return config ? config->MedalSprite() : Engine::Ref<Engine::Sprite>();
}

// Brackets

void TopRunBracketWidget::SetData(const std::string& bracketId, const Meta::TopRunGroup& group,
                                  const Engine::Ref<TopRunBracketRewardInfoWidget>& rewardInfoWidget) {
    _bracketNameKey = AppManagers::TopRun().GetBracketName(bracketId);
    _bracketNameLabel->SetText([key = _bracketNameKey] { return BracketText(key); });
    const auto* const rewards = group.TryGetBracketRewards(bracketId);
    // Null means the group does not know the bracket, empty means it brings nothing; in both cases
    // the main reward is hidden.
    _mainReward->Object().SetActive(rewards && !rewards->empty());
    if (!rewards)
        return Engine::LogError("Bracket " + bracketId + " does not exist on this tournament");
    if (!rewards->empty())
        _mainReward->SetData(rewards->front());
    _infoButtonController->SetData(_bracketNameKey, group.GetCurrentBracketEntryCondition(bracketId),
                                   group.GetCurrentBracketMaxUsers(bracketId), *rewards, rewardInfoWidget);
}

void TopRunBracketInfoButtonController::SetData(std::string name, std::int64_t threshold, int maxUsers,
                                                const Rewards& rewards,
                                                Engine::Ref<TopRunBracketRewardInfoWidget> rewardInfoWidget) {
    Object().SetActive(!rewards.empty());
    if (rewards.empty())
        return;
    _bracketName = std::move(name);
    _bracketThreshold = threshold;
    _maxUsers = maxUsers;
    _rewards = rewards;
    _rewardInfoWidget = std::move(rewardInfoWidget);
}
void TopRunBracketInfoButtonController::ButtonClicked() {
    if (_rewardInfoWidget)
        _rewardInfoWidget->ShowRewardsInfo(_rewards, _bracketName,
                                           Engine::Ref<Engine::Transform>(_rectTransform->Object().GetTransform()),
                                           _bracketThreshold, _maxUsers);
}

void TopRunBracketRewardInfoWidget::ShowRewardsInfo(const Rewards& rewards, std::string bracketNameKey,
                                                    const Engine::Ref<Engine::Transform>& reference,
                                                    std::int64_t threshold, int maxUsers) {
    Hide();  // it may show another bracket
    _threshold = threshold;
    _bracketNameKey = std::move(bracketNameKey);
    _maxUsers = maxUsers;
    // The spawner may yield none; only rows really obtained are listed, so OnDisabled gives back
    // exactly these.
    for (const Meta::Data::RewardItemData& reward : rewards) {
        const Engine::Ref<RewardItemWidget> item = _spawner->Spawn(*_item);
        if (!item)
            continue;
        item->SetData(reward, false, true);
        item->Object().SetActive(true);
        _rewardInfoWidgets.push_back(item);
    }
    _referenceTransform = reference;
    _scrolled = _scrollRect->ValueChanged.Subscribe({this, [this](Engine::Vec2) { FollowReference(); }});
    FollowReference();
    // These functions read the threshold, name key and maximum from this object, which is why
    // those are set above. Switching the object on comes last, with text and place ready.
    _titleLocalized->SetText([this] { return Title(); });
    _descriptionLocalized->SetText([this] { return Description(); });
    Object().SetActive(true);
}
void TopRunBracketRewardInfoWidget::Hide() {
    PassingTip::Hide();
    // Without the reference and the scroll subscription, a hidden tip is no longer moved by
    // scrolling.
    _referenceTransform = {};
    _scrolled.End();
}
void TopRunBracketRewardInfoWidget::OnDisabled() {
    // The list is emptied before the rows go back, so none is returned twice, and rows that are
    // already gone are passed over.
    for (const auto& item : std::exchange(_rewardInfoWidgets, {}))
        if (item)
            _spawner->Despawn(*item);
}
void TopRunBracketRewardInfoWidget::FollowReference() {
    if (_referenceTransform)
        GetTransform().SetPosition(_referenceTransform->Position());
}

std::string TopRunBracketRewardInfoWidget::Title() const {
    const Meta::LocalizationManager& texts = AppManagers::Localization();
    // Capitals depend on the language: in Turkish a small i becomes a dotted capital. Only the
    // name is raised here; the surrounding text stays as the key supplies it.
    const std::string name = Engine::InCapitals(BracketText(_bracketNameKey), texts.CurrentCulture());
    return texts.FormatString(_rewardPopoverHeaderAllCaps, name);
}
std::string TopRunBracketRewardInfoWidget::Description() const {
    std::string text;
    // A threshold of 0 leaves out the points and a maximum of 0 the number of users. With 5000 and
    // 1 the text is the points part, a space and the singular form.
    if (_threshold > 0)
        text = AppManagers::Localization().FormatString(
            _rewardPopoverScorePointsKey, UIHelper::ColorText(std::to_string(_threshold), _descriptionPointsColor));
    text += ' ';
    // The colour goes in as the first argument, before the number and the name, so the translated
    // text has to place it in a tag itself; the points above arrive already coloured.
    if (_maxUsers > 0)
        text += AppManagers::Localization().FormatString(
            _maxUsers == 1 ? _rewardPopoverMaxUsersKeySingular : _rewardPopoverMaxUsersKeyPlural,
            ColorHelper::ConvertToHTMLColor(_descriptionMaxUsersColor), _maxUsers, BracketText(_bracketNameKey));
    return text;
}

// Tips. Names of others come from a server, and must not bring tags of their own.

void TopRunMedalTipWidget::ShowTooltipFor(const Engine::Ref<Engine::Transform>& reference,
                                          TopRunScoreWidget::Tournament player, bool reparent) {
    // Stored before the other overload is called, because GetLocalizedText reads the player from
    // here; it dereferences him, so he must not be null.
    _player = std::move(player);
    ShowTooltipFor(reference, LastWeekMedalDescriptionKey, reparent);
}
std::string TopRunMedalTipWidget::GetLocalizedText() const {
    const std::string name = _player->IsMe ? LocalizationHelper::GetString(YouKey)
                                           : LocalizationHelper::GetPlayerName(_player->GetNameInMetaData());
    return AppManagers::Localization().FormatString(
        LastWeekMedalDescriptionKey, name, BracketText(AppManagers::TopRun().GetBracketName(_player->PastBracket)));
}
void TopRunMultiplierTipWidget::ShowTooltipFor(const Engine::Ref<Engine::Transform>& reference,
                                               TopRunScoreWidget::Tournament player, bool reparent) {
    _player = std::move(player);
    ShowTooltipFor(reference, MeHeaderKey, reparent);
}
std::string TopRunMultiplierTipWidget::GetLocalizedText() const {
    // The player's own tip takes the base class's text, for which ShowTooltipFor passes
    // MeHeaderKey; a rival's needs a name filled in and so uses HeaderKey.
    return _player->IsMe
               ? BaseTooltip::GetLocalizedText()
               : AppManagers::Localization().FormatString(HeaderKey, LocalizationHelper::GetPlayerName(_player->Name));
}

// The header

void TopRunHeader::OnCreated() {
    // A newly loaded language needs the countdown written again even though the time has not
    // moved; NoTime makes the next update count as a change.
    _localization = AppManagers::Localization().OnLocalizationLoaded.Subscribe(
        {this, [this] { _previousTimeLeft = UIHelper::NoTime; }});
}
void TopRunHeader::ShowCountry(const std::string& country) {
    _loader->Request(country);
    _countryNameLabel->SetText(LocalizationHelper::GetCountryName(country));
}
void TopRunHeader::SetHeaderInfo(std::shared_ptr<const Meta::TopRunGroup> group) {
    if (!group)
        return ShowCountry(AppManagers::TopRun().CurrentCountry());
    _topRunGroup = std::move(group);
    ShowCountry(_topRunGroup->tournamentId);
    _weekBannerGroup->SetActive(true);
    _weekLabel->SetText(AppManagers::Localization().FormatString(WeekKey, _topRunGroup->week));
    UpdateTimeLeft();
}
void TopRunHeader::HideTimeInfo() { _weekBannerGroup->SetActive(false); }

void TopRunHeader::UpdateTimeLeft() {
    if (!_topRunGroup)
        return;
    if (const auto text = NewTimeText())
        _weekEndTime->SetText(AppManagers::Localization().FormatString(TimeLeftKey, *text));
}
// Gives a text only if it would differ from the last one. From one day up whole days are shown, so
// 2 days 5 hours reads as 2; below that the minutes count.
std::optional<std::string> TopRunHeader::NewTimeText() {
    const Engine::TimeSpan left = _topRunGroup->TimeLeft();
    const int days = left.DaysPart();
    if (days <= 0) {
        // Rounded up, so 90 seconds become 2 minutes and 0 is reached only when the time is over.
        // A negative rest is raised to 0 first.
        const auto now = Engine::TimeSpan::Minutes(std::ceil(std::max(left.TotalSeconds(), 0.0) / 60.0));
        return UIHelper::TryFormatTimeFourDigits(std::exchange(_previousTimeLeft, now), now);
    }
    if (_previousTimeLeft != UIHelper::NoTime && _previousTimeLeft.DaysPart() == days)
        return {};
    _previousTimeLeft = Engine::TimeSpan::Days(days);
    const auto& texts = AppManagers::Localization();
    // The tag takes only the first six hex digits, red, green and blue, so an alpha value behind
    // them is cut off. The count and its plural word go in as separate arguments, leaving their
    // order to the translation.
    return texts.FormatString(
        "ui.time.numberOfDays",
        Engine::Format("<color=#{0}>{1}</color>", ColorHelper::ConvertToHTMLColor(_daysLeftColor).substr(0, 6), days),
        texts.GetPluralForm(DaysKey, days));
}

// Last week's reward

void TopRunRewardButton::OnReady() {
    _clicked = _getResultButton->OnClick.Subscribe({this, &TopRunRewardButton::HandleGetResultsClicked});
}
void TopRunRewardButton::HandleGetResultsClicked() {
    auto result = AppManagers::TopRun().CollectTopRunReward();
    if (!result)
        return;
    auto state = std::make_shared<GetResultStateInfo>();
    state->Result = std::move(*result);
    // Leaving comes before entering, so the results do not come to lie on top of the screen being
    // closed. The button reads _getResultsScreen afterwards and thus relies on outliving GoBack.
    if (_closeCurrent)
        UIManager::Instance()->NavigationManager().GoBack();
    _getResultsScreen->NavigateToHere(std::move(state));
}

static void Describe(Engine::TypeBuilder<TopRunBracketConfig>& type) {
    using Engine::MayBeNone;
    // Only the id is required, so whoever reads a config must be ready for an empty widget, sprite
    // or model.
    type.Field<&TopRunBracketConfig::_bracketId>()
        .Field<&TopRunBracketConfig::_bracketWidget>(MayBeNone())
        .Field<&TopRunBracketConfig::_medalSprite>(MayBeNone())
        .Field<&TopRunBracketConfig::_medalModel>(MayBeNone());
}
void Describe(Engine::TypeBuilder<TopRunBracketVisuals>& type) {
    type.Base<Engine::DataObject>().Field<&TopRunBracketVisuals::_bracketConfigs>();
}
void Describe(Engine::TypeBuilder<TopRunBracketInfoButtonController>& type) {
    using Self = TopRunBracketInfoButtonController;
    type.Base<Engine::Component>().Field<&Self::_rectTransform>().Operation("ButtonClicked", &Self::ButtonClicked);
}
void Describe(Engine::TypeBuilder<TopRunBracketWidget>& type) {
    using Self = TopRunBracketWidget;
    type.Base<Engine::Component>()
        .Field<&Self::_bracketNameLabel>()
        .Field<&Self::_medal>()
        .Field<&Self::_mainReward>()
        .Field<&Self::_row>()
        .Field<&Self::_playerScoreRoot>()
        .Field<&Self::_infoButtonController>();
}
void Describe(Engine::TypeBuilder<TopRunBracketRewardInfoWidget>& type) {
    using Self = TopRunBracketRewardInfoWidget;
    // The text keys are content fields too, so the wording can be changed there, while the
    // arguments each one gets are fixed in Title and Description.
    type.Base<PassingTip>()
        .Field<&Self::_scrollRect>()
        .Field<&Self::_titleLocalized>()
        .Field<&Self::_descriptionLocalized>()
        .Field<&Self::_descriptionPointsColor>()
        .Field<&Self::_descriptionMaxUsersColor>()
        .Field<&Self::_item>()
        .Field<&Self::_spawner>()
        .Field<&Self::_rewardPopoverHeaderAllCaps>()
        .Field<&Self::_rewardPopoverScorePointsKey>()
        .Field<&Self::_rewardPopoverMaxUsersKeySingular>()
        .Field<&Self::_rewardPopoverMaxUsersKeyPlural>();
}
// Neither tip has fields of its own for content: the player is set anew at each showing.
static void Describe(Engine::TypeBuilder<TopRunMedalTipWidget>& type) { type.Base<BaseTooltip>(); }
static void Describe(Engine::TypeBuilder<TopRunMultiplierTipWidget>& type) { type.Base<BaseTooltip>(); }
void Describe(Engine::TypeBuilder<TopRunHeader>& type) {
    using Self = TopRunHeader;
    type.Base<Engine::Component>()
        .Field<&Self::_countryNameLabel>()
        .Field<&Self::_weekBannerGroup>()
        .Field<&Self::_weekLabel>()
        .Field<&Self::_weekEndTime>()
        .Field<&Self::_daysLeftColor>()
        .Field<&Self::_loader>();
}
void Describe(Engine::TypeBuilder<TopRunRewardButton>& type) {
    using Self = TopRunRewardButton;
    type.Base<Engine::Component>()
        .Field<&Self::_getResultButton>()
        .Field<&Self::_getResultsScreen>()
        .Field<&Self::_closeCurrent>();
}
static const Engine::Described<TopRunBracketConfig> topRunBracketConfig;
static const Engine::Described<TopRunBracketVisuals> topRunBracketVisuals;
static const Engine::Described<TopRunBracketInfoButtonController> topRunBracketInfoButtonController;
static const Engine::Described<TopRunBracketWidget> topRunBracketWidget;
static const Engine::Described<TopRunBracketRewardInfoWidget> topRunBracketRewardInfoWidget;
static const Engine::Described<TopRunMedalTipWidget> topRunMedalTipWidget;
static const Engine::Described<TopRunMultiplierTipWidget> topRunMultiplierTipWidget;
static const Engine::Described<TopRunHeader> topRunHeader;
static const Engine::Described<TopRunRewardButton> topRunRewardButton;

}  // namespace QARVO::Dunrail
