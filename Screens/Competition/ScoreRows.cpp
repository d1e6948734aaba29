/*
 * Draws one player per row in recycled score lists, with a shared base and one variant each for
 * the tournament and for friends. BuildWidget fills a row and remembers the player, position and
 * standing; IsUpToDate later compares against these to spare a rebuild. Each variant supplies
 * StandingOf and so decides which numbers count as a change. Names arrive asynchronously and are
 * written only if the row still shows the same player. Medal and multiplier taps report the player
 * whom BuildWidget stored last.
 */
#include "Screens/Competition/ScoreRows.h"

#include "App/AppManagers.h"
#include "App/Texts/LocalizationHelper.h"
#include "App/Texts/LocalizationManager.h"
#include "App/Texts/LocalizedLabels.h"
#include "Backend/Friends/LeaderboardsManager.h"
#include "Backend/Requests/Groups.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/Platform/Format.h"
#include "Engine/Platform/Log.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/Image.h"
#include "Engine/Ui/RectTransform.h"
#include "Engine/Ui/Sprite.h"
#include "Engine/Ui/TextLabel.h"
#include "GameData/GameDataManager.h"
#include "GameData/Records/Tournaments.h"
#include "Screens/Run/AddedMultipliers.h"
#include "Screens/Settings/ProfileImageLoaderWidget.h"
#include "UI/Controls/Buttons.h"
#include "UI/Readouts/ProgressBar.h"

namespace QARVO::Dunrail {

using Meta::AppManagers;

// All rows

Engine::Color ScoreWidget::ColorAt(int position) const {
    // Wraps around the palette: with two colours, position 5 gives 5 % 2 = 1, the second one. An
    // empty palette would mean a modulo by zero.
    return _alternatingColors.at(position % _alternatingColors.size());
}
void ScoreWidget::SetBackgroundColor(Engine::Color color) { _backgroundImage->SetColor(color); }
void ScoreWidget::SetTextColor(Engine::Color color) {
    _playerPositionText->SetColor(color);
    _playerNameText->SetColor(color);
    _playerScoreText->SetColor(color);
}
bool ScoreWidget::IsUpToDate(const Player& player, int position) const {
    // Players are compared by pointer, so the same object with new numbers is caught only by the
    // standing. The null check must stay first, as StandingOf gets a dereferenced player.
    return player && player == _metaPlayer && position == _position && StandingOf(*player) == _standing;
}

static Engine::Task<void> WriteName(Engine::Ref<ScoreWidget> row, Engine::Ref<Engine::TextLabel> label,
                                    ScoreWidget::Player player) {
    co_await player->GetName();
    if (row && label && row->MetaPlayer() == player)  // it may serve somebody else by now
        label->SetText(LocalizationHelper::GetPlayerName(player->Name));
}

void ScoreWidget::BuildWidget(const Player& metaPlayer, int position) {
    _profileImage->ReleaseImageLoad();
    _metaPlayer = metaPlayer;
    _position = position;
    _playerPositionText->SetText(std::to_string(position + 1));
    // Emptied at once, or the former player's name would stand here until WriteName is done.
    _playerNameText->SetText("");
    const bool isMe = metaPlayer && metaPlayer->IsMe;
    SetBackgroundColor(isMe ? _meColor : ColorAt(position));
    SetTextColor(isMe ? _meTextColor : _defaultTextColor);
    if (!metaPlayer)
        return Engine::LogError(Engine::Format(" Metaplayer data null for player in position {0}", position));
    // Kept as the measure for the next IsUpToDate; the points shown come from the same snapshot.
    _standing = StandingOf(*metaPlayer);
    _playerScoreText->SetValue(_standing.points);
    Engine::Detach(WriteName(Engine::Ref(this), _playerNameText, metaPlayer));
    RefreshImage();
}
void ScoreWidget::RefreshImage() {
    if (_metaPlayer)
        _profileImage->SetData(_metaPlayer, ProfileImageSize::Small, true);
}
void ScoreWidget::OnRemoved() {
    if (_profileImage)
        _profileImage->ReleaseImageLoad();
}

// The tournament

void TopRunMedalWidget::SetMedalSprite(const Engine::Ref<Engine::Sprite>& sprite) {
    _medalImage->SetSprite(sprite);
    Object().SetActive(static_cast<bool>(sprite));
}
Engine::Subscription TopRunMedalWidget::SetMedalClickedListener(Engine::Delegate<> listener) {
    return _button ? _button->OnClick.Subscribe(std::move(listener)) : Engine::Subscription();
}

void TopRunScoreWidget::OnEnabled() {
    if (_refreshOnEnable)
        RefreshWidget();
}
TopRunScoreWidget::Tournament TopRunScoreWidget::Rival() const {
    // The cast is unchecked: this row must be built with tournament players only. A null player
    // stays null.
    return std::static_pointer_cast<Meta::TournamentMetaPlayer>(MetaPlayer());
}
ScoreWidget::Standing TopRunScoreWidget::StandingOf(const Meta::MetaPlayer& player) const {
    return {.points = static_cast<const Meta::TournamentMetaPlayer&>(player).scores.current};
}
void TopRunScoreWidget::SetupMedal(const Engine::Ref<Engine::Sprite>& sprite, Clicked callback) {
    _playerMedal->SetMedalSprite(sprite);
    _medalClicked = _playerMedal->SetMedalClickedListener({this, &TopRunScoreWidget::HandleMedalClicked});
    _medalClickedCallback = std::move(callback);
}
void TopRunScoreWidget::HandleMedalClicked() {
    // The player is looked up at the tap, not when the callback is stored, so a rebuilt row
    // reports whoever it shows now.
    if (_medalClickedCallback)
        _medalClickedCallback(Rival(), *_medalPopupAnchor);
}
void TopRunScoreWidget::SetupMultiplier(Clicked callback) {
    if (!_multiplierWidget)
        return;
    // Takes the player from the last BuildWidget, so it has to follow that call; a row without a
    // player gets 0.
    _multiplierWidget->SetMultiplier(MetaPlayer() ? Rival()->GetMultiplier() : 0);
    _multiplierClickedCallback = std::move(callback);
}
void TopRunScoreWidget::HandleMultiplierClicked() {
    if (_multiplierClickedCallback)
        _multiplierClickedCallback(Rival(), *_multiplierPopupAnchor);
}

// Friends

void LeaderboardsScoreWidget::BuildWidget(const Player& metaPlayer, int position) {
    ScoreWidget::BuildWidget(metaPlayer, position);
    // Null for a player who is not a FriendMetaPlayer, which UpdateFriendCollect takes as nothing
    // to collect.
    _friendMetaPlayer = std::dynamic_pointer_cast<Meta::FriendMetaPlayer>(metaPlayer);
    if (_collectButton)
        UpdateFriendCollect();
}
ScoreWidget::Standing LeaderboardsScoreWidget::StandingOf(const Meta::MetaPlayer& player) const {
    // The cast is done afresh because the base BuildWidget calls this before _friendMetaPlayer is
    // renewed, and IsUpToDate may pass another player altogether. Counting the runs makes a
    // friend's new run rebuild the row, and with it the progress.
    const auto* const friendly = dynamic_cast<const Meta::FriendMetaPlayer*>(&player);
    return {static_cast<const Meta::LeaderboardMetaPlayer&>(player).Highscore,
            friendly ? friendly->RunsSinceLastCollect() : 0};
}
void LeaderboardsScoreWidget::SetBackgroundColor(Engine::Color color) {
    ScoreWidget::SetBackgroundColor(color);
    if (_positionBackground)
        _positionBackground->SetColor(color);
}
void LeaderboardsScoreWidget::UpdateFriendCollect() {
    // Three outcomes: the player himself or a non-friend gets neither bar nor button, a friend who
    // is not ready gets the bar, and one who is ready gets the button. Callers check
    // _collectButton first.
    const bool isFriend = _friendMetaPlayer && !_friendMetaPlayer->IsMe;
    const int needed = Meta::GameDataManager::Instance().Leaderboards()->FriendRunsNeeded;
    const bool isReady = isFriend && _friendMetaPlayer->IsReadyToCollect(needed);
    _playerRunProgressBar->Object().SetActive(isFriend && !isReady);
    _collectButton->SetActive(isReady);
    if (!isFriend || isReady)
        return;
    const std::int64_t runs = _friendMetaPlayer->RunsSinceLastCollect();
    _playerRunProgressBarLabel->SetText(AppManagers::Localization().FormatString(FriendRunKey, runs, needed));
    // With 2 runs of 5 needed the bar stands at 0.4; without the casts the whole-number division
    // would give 0.
    _playerRunProgressBar->SetValueNormalized(static_cast<float>(runs) / static_cast<float>(needed));
    _playerRunProgressBar->UpdateVisuals(true);
}
void LeaderboardsScoreWidget::CollectFriendRunReward() {
    if (!_friendMetaPlayer)
        return;
    // _standing is left alone here, so if collecting changes the run count, the next IsUpToDate
    // fails and the row is built anew.
    AppManagers::Leaderboards().CollectFriendRun(*_friendMetaPlayer);
    if (_collectButton)
        UpdateFriendCollect();
}

void Describe(Engine::TypeBuilder<ScoreWidget>& type) {
    type.Base<UIRecycleScrollingElement>()
        .Field<&ScoreWidget::_meColor>()
        .Field<&ScoreWidget::_meTextColor>()
        .Field<&ScoreWidget::_alternatingColors>()
        .Field<&ScoreWidget::_defaultTextColor>()
        .Field<&ScoreWidget::_backgroundImage>()
        .Field<&ScoreWidget::_playerPositionText>()
        .Field<&ScoreWidget::_profileImage>()
        .Field<&ScoreWidget::_playerNameText>()
        .Field<&ScoreWidget::_playerScoreText>();
}
void Describe(Engine::TypeBuilder<TopRunMedalWidget>& type) {
    type.Base<Engine::Component>().Field<&TopRunMedalWidget::_medalImage>().Field<&TopRunMedalWidget::_button>(
        Engine::MayBeNone());
}
void Describe(Engine::TypeBuilder<TopRunScoreWidget>& type) {
    using Self = TopRunScoreWidget;
    type.Base<ScoreWidget>()
        .Field<&Self::_playerMedal>()
        .Field<&Self::_medalPopupAnchor>()
        .Field<&Self::_multiplierPopupAnchor>()
        .Field<&Self::_multiplierWidget>(Engine::MayBeNone())
        .Field<&Self::_refreshOnEnable>()
        .Operation("HandleMultiplierClicked", &Self::HandleMultiplierClicked);
}
void Describe(Engine::TypeBuilder<LeaderboardsScoreWidget>& type) {
    using Self = LeaderboardsScoreWidget;
    // The operation is offered to content under this name, so the string has to stay in step with
    // the button that uses it.
    type.Base<ScoreWidget>()
        .Field<&Self::_positionBackground>(Engine::MayBeNone())
        .Field<&Self::_collectButton>(Engine::MayBeNone())
        .Field<&Self::_playerRunProgressBar>()
        .Field<&Self::_playerRunProgressBarLabel>()
        .Operation("CollectFriendRunReward", &Self::CollectFriendRunReward);
}
static const Engine::Described<ScoreWidget> scoreWidget;
static const Engine::Described<TopRunMedalWidget> topRunMedalWidget;
static const Engine::Described<TopRunScoreWidget> topRunScoreWidget;
static const Engine::Described<LeaderboardsScoreWidget> leaderboardsScoreWidget;

}  // namespace QARVO::Dunrail
