/*
 * Plays the celebration of a tournament week and then shows its result. PrepareShow fills texts
 * and medal from the GetResultStateInfo of the navigation context and puts up an overlay.
 * DismissOverlay starts the character's celebration; when its time is over, or when SpeedUp cuts
 * it short, a flash runs whose frames call SetupNextStep, which swaps the character for the result
 * behind the light. Close then shows the rewards and goes back. _currentTime holds the start of
 * the present stage, from which both tap delays are measured.
 */
#include "Screens/Competition/GetResultSlice.h"

#include "App/AppManagers.h"
#include "App/Texts/LocalizationHelper.h"
#include "App/Texts/LocalizationManager.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/Rendering/ParticleSystem.h"
#include "Engine/Routine.h"
#include "Engine/SceneObject.h"
#include "Engine/Time.h"
#include "Engine/Types.h"
#include "Engine/Ui/Image.h"
#include "Engine/Ui/TextLabel.h"
#include "Meta/Competition/TopRunManager.h"
#include "Presentation/Character/CharacterSelectionSystem.h"
#include "Presentation/Character/OutfitConfigs.h"
#include "Screens/Competition/TopRunBrackets.h"
#include "Screens/Models/MenuCharacter.h"
#include "Screens/Rewards/RewardItemWidget.h"
#include "Screens/Rewards/RewardViewSystem.h"
#include "Screens/StateInfos.h"
#include "UI/Log.h"
#include "UI/Looks/ImageLoader.h"
#include "UI/Navigation/UIManager.h"

namespace QARVO::Dunrail {

using Meta::AppManagers;

void GetResultSlice::PrepareShow() {
    Slice::PrepareShow();
    const auto state = NavigationContext()->TryGet<GetResultStateInfo>();
    _hasResult = state != nullptr;
    if (!_hasResult)  // the first frame closes it: nobody can go back from here
        return UiLog().Warning("No State Info given to GetResultSlice. Closing immediately");
    const Meta::TopRunResult& result = state->Result;
    _pendingRewards = result.Rewards;
    ShowTexts(result);
    ShowMedalModel(result.BracketId);
    // An outfit that does not implement ICharacterOutfitConfig is skipped, and the character is
    // not told to change.
    if (const auto outfit =
            Engine::Ref(dynamic_cast<ICharacterOutfitConfig*>(_charactersSystem->SelectedMenuOutfit.Get())))
        _character->ShowOutfitDefault(outfit, false);
    _textGroup->SetActive(false);
    _objectFlairsGroup->SetActive(false);
    _overlay->SetActive(true);
    _tapToCloseOverlay->SetActive(false);
    SetStarsPlaying(false);
}
void GetResultSlice::ShowTexts(const Meta::TopRunResult& result) {
    _score->SetText(LocalizationHelper::ToFormattedNumber(result.Score));
    _weekNumber->SetText(AppManagers::Localization().FormatString(WeekKey, result.Week));
    // Without rewards the player reads the text of NoRewardsKey instead of the bracket's name,
    // even if the result carries a bracket.
    _rankingText->SetText(LocalizationHelper::GetString(
        result.Rewards.empty() ? NoRewardsKey : AppManagers::TopRun().GetBracketName(result.BracketId)));
    _countryText->SetText(LocalizationHelper::GetCountryName(result.CountryID));
    _countryFlagImageLoader->Request(result.CountryID);
    // With a rank of 0 or below the label is hidden, though its text is still set.
    _rank->Object().SetActive(result.Rank > 0);
    _rank->SetText(AppManagers::Localization().FormatString(RankKey, result.Rank));
    _mainReward->Object().SetActive(!result.Rewards.empty());
    if (!result.Rewards.empty())
        _mainReward->SetData(result.Rewards.front());
}
void GetResultSlice::ShowMedalModel(const std::string& bracketId) {
    // Decides _showMedal, which SetupNextStep reads later: without a config for the bracket, or
    // without a model in it, the unranked display is used. The former medal is destroyed first, so
    // that two do not hang under _medalRoot.
    const TopRunBracketConfig* const config = _bracketVisuals->FindBracketConfig(bracketId);
    Engine::Destroy(_medal);
    _showMedal = config && config->MedalModel();
    if (_showMedal)
        _medal = Engine::Ref(&Engine::Copy(*config->MedalModel(), _medalRoot.Get()));
}

void GetResultSlice::UpdateSlice() {
    Slice::UpdateSlice();
    if (!_hasResult) {
        _hasResult = true;  // once
        return UIManager::Instance()->NavigationManager().GoBack();
    }
    Engine::Transform& shine = _shine->GetTransform();
    // Scaled by the frame time, so the shine turns by ShineRotateSpeed degrees a second at any
    // frame rate.
    shine.SetLocalRotation(shine.LocalRotation() *
                           Engine::Quat::FromEuler({0.0f, 0.0f, -ShineRotateSpeed * Engine::Time::Delta()}));
    UndulateMedal();
}
// Makes the medal bob: the evaluator runs from 0 to 1 along the curve and starts over, so a round
// takes about 1 / MedalUndulateEvaluationSpeed seconds; a speed of 0.5 would give two seconds. A
// curve that ends at another height than it begins makes the medal jump at the wrap.
void GetResultSlice::UndulateMedal() {
    Engine::Vec3 place = _medalRoot->LocalPosition();
    place.y = _medalUndulateCurve.Evaluate(_medalUndulationEvaluator) * MedalUndulateEvaluatorMultiplier +
              MedalVerticalOffset;
    _medalRoot->SetLocalPosition(place);
    _medalUndulationEvaluator += MedalUndulateEvaluationSpeed * Engine::Time::Delta();
    if (_medalUndulationEvaluator >= 1.0f)
        _medalUndulationEvaluator = 0.0f;
}

// The player's taps

void GetResultSlice::DismissOverlay() {
    _overlay->SetActive(false);
    Flash(QuickFlashSpeed, nullptr);
    Engine::Start(*this, Celebrate(Engine::Ref(this)));
    _firstStepSpeedUpButton->SetActive(true);
    // SpeedUp counts its delay from here, so a tap right after the one that removed the overlay
    // does not skip the celebration.
    _currentTime = Engine::Time::Now();
}
void GetResultSlice::SpeedUp() {
    if (Engine::Time::Since(_currentTime) < _speedupDelayTime)
        return;
    _firstStepSpeedUpButton->SetActive(false);
    SetShineActive(true);
    Flash(RegularFlashSpeed, &GetResultSlice::SetupNextStep);
    // Tells Celebrate, if it is still waiting, to end without a second flash.
    _spedUp = true;
}
void GetResultSlice::Close() {
    if (Engine::Time::Since(_currentTime) < _dismissDelayTime)
        return;
    _tapToCloseOverlay->SetActive(false);  // a second tap would show the rewards twice
    _floatTween.Kill();
    if (_pendingRewards.empty())
        return UIManager::Instance()->NavigationManager().GoBack();
    _rewardViewSystem->ShowMultipleRewardViews(_pendingRewards, RewardPlacement::TopRunResult, {}, nullptr);
    // The views are asked for first, and the slice leaves at the end of the frame. The routine
    // checks its reference after the wait, as the slice may be gone by then.
    Engine::Start(*this, [](Engine::Ref<GetResultSlice> self) -> Engine::Routine {
        co_await Engine::EndOfFrame();
        if (self)
            UIManager::Instance()->NavigationManager().GoBack();
    }(Engine::Ref(this)));
}

// The celebration

Engine::Routine GetResultSlice::Celebrate(Engine::Ref<GetResultSlice> self) {
    self->SetStarsPlaying(true);
    self->SetCharacterAnimation();
    co_await Engine::Seconds(ApproximateAnimationTime);
    if (self->_spedUp)
        co_return;
    self->SetShineActive(true);
    self->Flash(RegularFlashSpeed, &GetResultSlice::SetupNextStep);
}
void GetResultSlice::SetCharacterAnimation() {
    _character->Initialize();
    _character->TriggerTopRunCelebration();
}
void GetResultSlice::SetStarsPlaying(bool isPlaying) {
    if (!_stars)
        return;
    if (isPlaying)
        _stars->Play();
    else
        _stars->Stop();
}
void GetResultSlice::SetShineActive(bool isActive) { _shine->SetActive(isActive); }

void GetResultSlice::Flash(float speed, Step onFrame) {
    Engine::Start(*this, PlayFlash(Engine::Ref(this), speed, onFrame));
}
// Walks the curve from 0 to 1, which takes about 1 / speed seconds: a speed of 2 lasts half a
// second. The step runs after the colour is set, so it sees the alpha of the same frame.
Engine::Routine GetResultSlice::PlayFlash(Engine::Ref<GetResultSlice> self, float speed, Step onFrame) {
    self->_alphaColor.a = 0.0f;
    self->_flash->SetActive(true);
    for (float at = 0.0f; at < 1.0f; at += speed * Engine::Time::Delta()) {
        self->_alphaColor.a = self->_flashColorCurve.Evaluate(at);
        self->_flashImage->SetColor(self->_alphaColor);
        if (onFrame)
            ((*self).*onFrame)();
        co_await Engine::NextFrame();
    }
    self->_flash->SetActive(false);
}

// The result

void GetResultSlice::SetupNextStep() {
    // Called on each frame of the flash, but acts once: it waits until the light is strong enough
    // to cover the change, and from then on the hidden character marks it as done. Were the
    // midpoint 0.5, a frame at 0.4 would do nothing and one at 0.6 would swap. A flash curve that
    // stays at or below the midpoint never brings up the result.
    if (_alphaColor.a <= FlashMidPoint || !_character->Object().IsActive())
        return;
    _character->Object().SetActive(false);
    _objectFlairsGroup->SetActive(true);
    // Restarts the clock for the delay in Close, so that hasty taps left over from the celebration
    // do not dismiss the result.
    _currentTime = Engine::Time::Now();
    if (_showMedal) {
        BringMedalToFront();
        EnableRankedDisplay();
    } else {
        EnableUnrankedDisplay();
    }
    _tapToCloseOverlay->SetActive(true);
}
void GetResultSlice::BringMedalToFront() {
    // Scaled to zero before the medal is switched on, so that it does not show at full size before
    // the tween begins.
    UpdateScale(0.0f);
    UpdateRotation(0.0f);
    _objectFlairsGroup->SetActive(true);
    _medalRoot->Object().SetActive(true);
    _flash->SetActive(false);
    _floatTween.Kill();
    _floatTween = Engine::StartTween(*this, AnimationLength, {}, [this](float v) {
        UpdateScale(v);
        UpdateRotation(v);
    });
}
void GetResultSlice::UpdateScale(float v) {
    const float scale = MedalTargetScale * v;
    _medalRoot->SetLocalScale({scale, scale, scale});
}
void GetResultSlice::UpdateRotation(float v) {
    // Turns about the upright axis: curve values of 0, 0.5 and 1 give 180, 360 and 540 degrees, so
    // 0 and 1 face the same way with one full turn between them.
    _medalRoot->SetRotation(Engine::Quat::FromEuler(
        {_medalRotation.x, _medalRotationCurve.Evaluate(v) * 360.0f + 180.0f, _medalRotation.z}));
}
// Ranked here means that the bracket has a medal model; the rank number plays no part.
void GetResultSlice::EnableRankedDisplay() {
    _checkMark->SetActive(false);
    _encouragementLabel->SetActive(false);
    _textGroup->SetActive(true);
    _countryGroup->SetActive(true);
}
void GetResultSlice::EnableUnrankedDisplay() {
    _medalRoot->Object().SetActive(false);
    _countryGroup->SetActive(false);
    _textGroup->SetActive(true);
    _checkMark->SetActive(true);
    _encouragementLabel->SetActive(true);
}

namespace Meta {
static void Describe(Engine::TypeBuilder<TopRunResult>& type) {
    type.Field<&TopRunResult::Week>()
        .Field<&TopRunResult::CountryID>()
        .Field<&TopRunResult::Score>()
        .Field<&TopRunResult::BracketId>()
        .Field<&TopRunResult::Rewards>()
        .Field<&TopRunResult::Rank>();
}
static const Engine::Described<TopRunResult> topRunResult;
}  // namespace Meta
static void Describe(Engine::TypeBuilder<GetResultStateInfo>& type) {
    type.Base<StateInfo>().Field<&GetResultStateInfo::Result>();
}
static const Engine::Described<GetResultStateInfo> getResultStateInfo;

void Describe(Engine::TypeBuilder<GetResultSlice>& type) {
    using Self = GetResultSlice;
    // _stars alone may be none, which is why SetStarsPlaying checks it. The three operations are
    // registered by string, so renaming a method does not rename its operation.
    type.Base<Slice>()
        .Field<&Self::_score>()
        .Field<&Self::_weekNumber>()
        .Field<&Self::_rankingText>()
        .Field<&Self::_countryText>()
        .Field<&Self::_rank>()
        .Field<&Self::_mainReward>()
        .Field<&Self::_flashImage>()
        .Field<&Self::_flash>()
        .Field<&Self::_character>()
        .Field<&Self::_charactersSystem>()
        .Field<&Self::_overlay>()
        .Field<&Self::_firstStepSpeedUpButton>()
        .Field<&Self::_textGroup>()
        .Field<&Self::_objectFlairsGroup>()
        .Field<&Self::_countryGroup>()
        .Field<&Self::_encouragementLabel>()
        .Field<&Self::_checkMark>()
        .Field<&Self::_tapToCloseOverlay>()
        .Field<&Self::_medalRoot>()
        .Field<&Self::_bracketVisuals>()
        .Field<&Self::_shine>()
        .Field<&Self::_stars>(Engine::MayBeNone())
        .Field<&Self::_rewardViewSystem>()
        .Field<&Self::_medalRotationCurve>()
        .Field<&Self::_medalUndulateCurve>()
        .Field<&Self::_flashColorCurve>()
        .Field<&Self::_countryFlagImageLoader>()
        .Field<&Self::_dismissDelayTime>()
        .Field<&Self::_speedupDelayTime>()
        .Operation("DismissOverlay", &Self::DismissOverlay)
        .Operation("SpeedUp", &Self::SpeedUp)
        .Operation("Close", &Self::Close);
}
static const Engine::Described<GetResultSlice> getResultSlice;

}  // namespace QARVO::Dunrail
