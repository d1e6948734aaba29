/*
 * Takes a typed code, sends it to the promo codes manager and shows either the rewards or a reason
 * for the refusal. HandleEnterCode only starts the request; the outcome comes back through one of
 * two manager events, which are heard from PrepareShow until PrepareHide. SetWaiting swaps the two
 * button objects in between, so both handlers must call it to let the player try again.
 */
#include "Screens/Settings/PromoCodesSlice.h"

#include "App/AppManagers.h"
#include "App/Texts/LocalizationHelper.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/TextInput.h"
#include "Engine/Ui/TextLabel.h"
#include "Meta/Economy/PromoCodesManager.h"
#include "Screens/Rewards/RewardViewSystem.h"

namespace QARVO::Dunrail {

using Meta::AppManagers;

// A status without its own case, such as 500, gets the generic text, so a refusal is never shown
// without a key.
static const char* ReasonFor(int status) {
    switch (status) {
        case 400:
            return "ui.promoCodes.invalidPlatform";
        case 403:
            return "ui.promoCodes.error_generic_alt";
        case 409:
            return "ui.promoCodes.error_409";
        case 429:
            return "ui.promoCodes.expired";
        default:
            return "ui.promoCodes.error_generic";
    }
}

void PromoCodesSlice::PrepareShow() {
    Slice::PrepareShow();
    Meta::PromoCodesManager& codes = AppManagers::PromoCodes();
    _answers.push_back(codes.CodeAccepted.Subscribe({this, &PromoCodesSlice::HandleCodeAccepted}));
    _answers.push_back(codes.CodeDeclined.Subscribe({this, &PromoCodesSlice::HandleCodeDeclined}));
    // Once the slice is hidden it no longer hears an answer, so the button may still be disabled
    // from last time.
    SetWaiting(false);
    _errorGroup->SetActive(false);
}
void PromoCodesSlice::ViewFullyShown() {
    Slice::ViewFullyShown();
    _inputField->StartWriting();  // there is nothing else to do here
}
void PromoCodesSlice::PrepareHide() {
    Slice::PrepareHide();
    _answers.clear();
}

void PromoCodesSlice::SetWaiting(bool isWaiting) {
    _buttonEnabled->SetActive(!isWaiting);
    _buttonDisabled->SetActive(isWaiting);
}
void PromoCodesSlice::HandleEnterCode() {
    if (_inputField->Text().empty())
        return _inputField->StartWriting();  // Enter has ended it
    SetWaiting(true);
    _errorGroup->SetActive(false);
    // Nothing waits for this task here; the two handlers take over.
    Engine::Detach(AppManagers::PromoCodes().Redeem(_inputField->Text()));
}
void PromoCodesSlice::HandleCodeAccepted(const std::vector<Meta::Data::RewardItemData>& attachments) {
    SetWaiting(false);
    _errorGroup->SetActive(false);
    // Emptied only on success. A declined code stays in the field, where the player can correct
    // it.
    _inputField->SetText("");
    _rewardViewSystem->ShowMultipleRewardViews(attachments, RewardPlacement::Default, {}, nullptr);
}
void PromoCodesSlice::HandleCodeDeclined(int errorCode) {
    SetWaiting(false);
    _errorGroup->SetActive(true);
    _errorText->SetText(LocalizationHelper::GetString(ReasonFor(errorCode)));
    _inputField->StartWriting();
}

void Describe(Engine::TypeBuilder<PromoCodesSlice>& type) {
    using Self = PromoCodesSlice;
    type.Base<Slice>()
        .Field<&Self::_rewardViewSystem>()
        .Field<&Self::_inputField>()
        .Field<&Self::_buttonEnabled>()
        .Field<&Self::_buttonDisabled>()
        .Field<&Self::_errorGroup>()
        .Field<&Self::_errorText>()
        .Operation("HandleEnterCode", &Self::HandleEnterCode);
}
static const Engine::Described<PromoCodesSlice> promoCodesSlice;

}  // namespace QARVO::Dunrail
