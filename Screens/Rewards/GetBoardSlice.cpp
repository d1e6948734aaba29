/*
 * Shows the runner on a newly given board and lets the player tap it away. SetData puts the name
 * and model out of sight and asks the model to load the board; when that is done,
 * HandleBoardLoaded brings out the model, name, sound and animation together. One clock, _timer,
 * both steps the stand through the angles set in content and holds back the tap. PrepareShow sets
 * that clock to zero for each showing.
 */
#include "Screens/Rewards/GetBoardSlice.h"

#include "App/AppManagers.h"
#include "App/Texts/LocalizationHelper.h"
#include "App/Texts/LocalizedLabels.h"
#include "Engine/SceneObject.h"
#include "Engine/Time.h"
#include "Engine/Types.h"
#include "GameData/Records/Boards.h"
#include "Meta/Collection/BoardsManager.h"
#include "Presentation/Character/CharacterSelectionSystem.h"
#include "Screens/Models/MenuCharacter.h"

namespace QARVO::Dunrail {

void GetBoardSlice::PrepareShow() {
    BaseRewardSlice::PrepareShow();
    _timer = 0.0f;
}
void GetBoardSlice::SetData(const std::shared_ptr<RewardSliceStateInfo>& state) {
    _boardUpgradeId = state->RewardData.GetBoardUpgradeId();
    const auto board = Meta::AppManagers::Boards().GetBoard(_boardUpgradeId.Board);
    _localizedBoardName->Object().SetActive(false);
    // For an unknown board nothing is loaded and the name stays hidden. A tap can still close the
    // view, since that hangs on the timer alone.
    if (!board)
        return;
    _characterModel->ShowOutfitDefault(
        dynamic_cast<ICharacterOutfitConfig*>(_charactersSystem->SelectedMenuOutfit.Get()), false);
    // The runner is dressed first and then hidden until HandleBoardLoaded, so he isn't seen
    // without his board.
    _characterModel->SetVisible(false);
    _characterModel->LoadAndShowHoverboard(board->Data->BundleID, board->GetActiveUpgrades(),
                                           [self = Engine::Ref(this)] {
                                               // Loading may end after the slice is gone, so the
                                               // reference is checked before use.
                                               if (self)
                                                   self->HandleBoardLoaded();
                                           });
}
void GetBoardSlice::HandleBoardLoaded() {
    _characterModel->SetVisible(true);
    _characterModel->PrepareForHoverboardPreview();
    _localizedBoardName->Object().SetActive(true);
    // The label gets a function with its own copy of the id, so a later SetData can't change what
    // this one names.
    _localizedBoardName->SetText([id = _boardUpgradeId] { return NameOf(id); });
    _celebrationAudioEvent->Raise();
    _characterModel->PlayHoverboardUnlockAnimation();
}
/// An upgrade is called as its power is, unless it has a name of its own.
std::string GetBoardSlice::NameOf(const Meta::BoardUpgradeIdentifier& id) {
    if (id.IsDefault())
        return LocalizationHelper::GetBoardName(id.Board);
    const auto board = Meta::AppManagers::Boards().GetBoard(id.Board);
    // An unknown board or upgrade ends in an empty name rather than an error.
    const auto* const variation = board ? board->GetVariationData(id.Upgrade) : nullptr;
    if (!variation)
        return "";
    return variation->Name.empty() ? LocalizationHelper::GetBoardPowerName(variation->PowerType)
                                   : LocalizationHelper::GetString(variation->Name);
}

void GetBoardSlice::UpdateSlice() {
    BaseRewardSlice::UpdateSlice();
    _timer += Engine::Time::Delta();
    if (_targetAngles.empty())
        return;
    // The stand jumps from angle to angle and starts again after the last. With three angles and 1
    // s for each, 4.2 s gives 4, and 4 % 3 picks the second angle. _switchRotationTime has to be
    // above zero.
    const auto turn = static_cast<std::size_t>(_timer / _switchRotationTime) % _targetAngles.size();
    _rotatingTransform->SetLocalRotation(Engine::Quat::FromEuler(_targetAngles[turn]));
}
void GetBoardSlice::OnTapToContinue() {
    if (_timer > _tapToContinueTime)
        CloseView();
}

void Describe(Engine::TypeBuilder<GetBoardSlice>& type) {
    using Self = GetBoardSlice;
    // The operation's name is a plain string, so renaming the method does not rename it here.
    type.Base<BaseRewardSlice>()
        .Field<&Self::_characterModel>()
        .Field<&Self::_localizedBoardName>()
        .Field<&Self::_rotatingTransform>()
        .Field<&Self::_targetAngles>()
        .Field<&Self::_switchRotationTime>()
        .Field<&Self::_tapToContinueTime>()
        .Field<&Self::_charactersSystem>()
        .Field<&Self::_celebrationAudioEvent>()
        .Operation("OnTapToContinue", &Self::OnTapToContinue);
}
static const Engine::Described<GetBoardSlice> getBoardSlice;

}  // namespace QARVO::Dunrail
