/*
 * Presents a character, or one of his outfits, as a reward. The model and name stay blank until
 * the outfit has loaded, then they appear along with the celebration sound. PrepareShow makes the
 * loader that SetData uses, so it has to run first, and PrepareHide drops it again. A timer
 * counted up in UpdateSlice holds back the tap that closes the view.
 */
#include "Screens/Rewards/GetCharacterSlice.h"

#include "App/Texts/LocalizationHelper.h"
#include "Engine/SceneObject.h"
#include "Engine/Time.h"
#include "Engine/Types.h"
#include "Engine/Ui/TextLabel.h"
#include "GameData/GameDataManager.h"
#include "GameData/Records/Characters.h"
#include "Presentation/Character/CharacterOutfitLoader.h"
#include "Screens/Models/MenuCharacter.h"

namespace QARVO::Dunrail {

// Both are defined here because the header only declares CharacterOutfitLoader, and the unique_ptr
// needs the whole type to delete it.
GetCharacterSlice::GetCharacterSlice() = default;
GetCharacterSlice::~GetCharacterSlice() = default;

void GetCharacterSlice::PrepareShow() {
    _outfitLoader = std::make_unique<CharacterOutfitLoader>();
    _timer = 0.0f;
    BaseRewardSlice::PrepareShow();
    // Whether the season's parts are seen depends on what the view was opened with, not on the
    // reward itself.
    const bool isFromSeason = NavigationContext()->TryGet<SeasonHuntRewardStateInfo>() != nullptr;
    _seasonHuntTitle->SetActive(isFromSeason);
    _seasonHuntTokenRoot->SetActive(isFromSeason);
}
void GetCharacterSlice::PrepareHide() {
    _outfitLoader.reset();
    BaseRewardSlice::PrepareHide();
}

void GetCharacterSlice::SetData(const std::shared_ptr<RewardSliceStateInfo>& state) {
    const auto shown = state->RewardData.GetCharacterOutfitId();
    _characterModel->Object().SetActive(false);
    _outfitNameLabel->SetText("");
    const auto* const character = Meta::GameDataManager::Instance().Characters()->GetCharacter(shown.Character);
    // An unknown character, or one without outfits, leaves the model hidden and the name empty.
    if (!character || character->Outfits.empty())
        return;
    const std::string& first = character->Outfits.front().ID;
    // No outfit, or the first in the list, both mean the character himself, so his own name is
    // shown. With outfits A and B, a reward of B is shown under the outfit's name instead.
    const bool isDefaultOutfit = shown.Outfit.empty() || shown.Outfit == first;
    _outfitLoader->RequestCharacterOutfit(
        character->BundleID, isDefaultOutfit ? first : shown.Outfit, OutfitVisualMode::Idle,
        [this, shown, isDefaultOutfit](const Engine::Ref<OutfitBaseConfig>& outfit) {
            _characterModel->Object().SetActive(true);
            _outfitNameLabel->SetText(isDefaultOutfit
                                          ? LocalizationHelper::GetCharacterName(shown.Character)
                                          : LocalizationHelper::GetOutfitName(shown.Character, shown.Outfit));
            _characterModel->ShowOutfitIdles(outfit, true);
            _celebrationAudioEvent->Raise();
        },
        [] {});
}
void GetCharacterSlice::UpdateSlice() {
    BaseRewardSlice::UpdateSlice();
    _timer += Engine::Time::Delta();
}
void GetCharacterSlice::OnTapToContinue() {
    // The time must be exceeded, not just reached, so even at 0 a tap counts only after
    // UpdateSlice has moved the timer.
    if (_timer > _tapToContinueTime)
        CloseView();
}

void Describe(Engine::TypeBuilder<GetCharacterSlice>& type) {
    using Self = GetCharacterSlice;
    type.Base<BaseRewardSlice>()
        .Field<&Self::_characterModel>()
        .Field<&Self::_outfitNameLabel>()
        .Field<&Self::_seasonHuntTitle>()
        .Field<&Self::_seasonHuntTokenRoot>()
        .Field<&Self::_tapToContinueTime>()
        .Field<&Self::_celebrationAudioEvent>()
        .Operation("OnTapToContinue", &Self::OnTapToContinue);
}
static const Engine::Described<GetCharacterSlice> getCharacterSlice;

}  // namespace QARVO::Dunrail
