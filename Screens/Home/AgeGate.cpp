/*
 * Takes a player through the questions on age and data, and shows or hides other parts of a screen
 * by his answer. Typed digits, arrow keys and buttons all move the slider, whose ValueChanged is
 * the one way to the stored age, so text, age and confirm button change together. The gate then
 * goes from age to data handling to consent, with one of the three panels active at a time. A
 * player below the legal age leaves after the first, and a caller may have the gate begin at the
 * last. The answers end up in the DataProtectionManager.
 */
#include "Screens/Home/AgeGate.h"

#include "Analytics/AnalyticsManager.h"
#include "Analytics/Events/ConsentEvents.h"
#include "App/AppCore.h"
#include "App/AppManagers.h"
#include "App/Consent/DataProtectionManager.h"
#include "App/Texts/LocalizationHelper.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/Input/Input.h"
#include "Engine/Platform/Format.h"
#include "Engine/Platform/SystemServices.h"
#include "Engine/SceneObject.h"
#include "Engine/Time.h"
#include "Engine/Types.h"
#include "Engine/Ui/Slider.h"
#include "Engine/Ui/TextLabel.h"
#include "GameData/GameDataManager.h"
#include "GameData/Records/General.h"
#include "Profile/ProfileManager.h"
#include "Profile/ProfileModel.h"
#include "UI/Controls/ButtonFocus.h"
#include "UI/Controls/Buttons.h"
#include "UI/Controls/Touches.h"
#include "UI/Navigation/UIManager.h"

#include <cmath>

namespace QARVO::Dunrail {

using Meta::AppManagers;
using Meta::ConsentStatus;
using Meta::ProfileManager;

// The slider

void AgeSelectionSlider::OnCreated() {
    // Must be in place before anything moves the slider, since _age is set nowhere but in
    // UpdateSelection. The blanks stay until the first change; an age erased down to 0 reads "0"
    // and doesn't bring them back.
    _slider->ValueChanged.Add({this, &AgeSelectionSlider::UpdateSelection});
    _ageText->SetText("_ _");
}
void AgeSelectionSlider::OnReady() { _confirmButton->SetIsDisabled(_age == 0); }  // by now it can show that

void AgeSelectionSlider::OnUpdate() {
    using Engine::Key;
    // Each erased letter drops the last digit: two of them take 42 to 4 and then to 0. The second
    // pass counts on ValueChanged having updated _age during the first.
    for (int letter = 0; letter < Engine::Input::ErasedLetters(); ++letter)
        ShowTyped(_age / 10);
    // An arrow that is held down goes on counting, but a held digit counts once, or else a slow
    // press on 3 would become 33.
    for (const auto& [key, isRepeat] : Engine::Input::KeyStrokes())
        if (key == Key::Left || key == Key::Right)
            Add(key == Key::Right ? 1 : -1);
        else if (key >= Key('0') && key <= Key('9') && !isRepeat)
            TypeDigit(static_cast<int>(key) - '0');
}
/// Or else Enter would press the button to which they have led, in place of going on.
void AgeSelectionSlider::OnLateUpdate() {
    if (Engine::Input::WentDown(Engine::Key::Right) || Engine::Input::WentDown(Engine::Key::Left))
        ButtonFocus::LetGo();
}
/// It begins another age, unless it soon follows the last one. Nobody is 135: then the last two count.
void AgeSelectionSlider::TypeDigit(int digit) {
    // Within the time limit the old age moves one place to the left: 4 and then 2 give 10 * 4 + 2
    // = 42. After it, before is 0 and the 2 stands alone.
    const int before = Engine::Time::RealTime() < _nextDigitUntil ? _age : 0;
    const int years = 10 * before + digit;
    // For 1, 3, 5 the last step has 10 * 13 + 5 = 135, which is cut to 35. Ages up to 109 pass
    // whole.
    ShowTyped(years < 110 ? years : years % 100);
}
// Erasing comes through here as well and so renews the time limit: after 42 is cut to 4, a quick 5
// makes 45.
void AgeSelectionSlider::ShowTyped(int years) {
    constexpr float secondsBetweenDigits = 2.0f;  // enough to look for the next one
    _slider->SetValue(static_cast<float>(years));
    _nextDigitUntil = Engine::Time::RealTime() + secondsBetweenDigits;
    ButtonFocus::LetGo();  // Enter goes on
}
// Leaves the time limit for digits alone, and sets no bounds of its own: the sum goes to the
// slider as it is.
void AgeSelectionSlider::Add(int years) { _slider->SetValue(_slider->Value() + static_cast<float>(years)); }

void AgeSelectionSlider::UpdateSelection(float value) {
    // The top of the scale stands for everybody older: 64 reads "64", but 65 reads "65+".
    _ageText->SetText(Engine::Format("{0}", value) + (value < MaxAge ? "" : "+"));
    _age = static_cast<int>(std::nearbyint(value));
    // 0 means that no age has been told, so the button can't confirm it. Erasing everything
    // disables it again.
    _confirmButton->SetIsDisabled(_age == 0);
}

void AgeScrollEntry::ShowMonth(int month) { _text->SetText(LocalizationHelper::GetMonthText(month)); }
void AgeScrollEntry::ShowYear(int year) { _text->SetText(std::to_string(year)); }
void AgeScrollEntry::ShowBlank() { _text->SetText("----"); }

// The gate

void AgeGateSlice::PrepareShow() {
    // Sets all three panels anew, because the gate can be shown more than once and would otherwise
    // open where it was left. Without a context, or with one of another type, it asks for the age.
    // If that is skipped, the data handling panel is passed over too and consent comes first.
    Slice::PrepareShow();
    const auto state = NavigationContext() ? NavigationContext()->TryGet<AgeGateStateInfo>() : nullptr;
    const bool asksForAge = !state || !state->SkipAgeQuestion;
    _ageSlider->Object().SetActive(asksForAge);
    _dataHandlingPanel->SetActive(false);
    _consentPanel->SetActive(!asksForAge);
    if (_regionText && asksForAge)
        _regionText->SetText(ProfileManager::Current()->DataConsent.Region);
}

void AgeGateSlice::HandleAgeConfirmed() {
    // The age is stored before the question whether it is high enough. Who is too young is never
    // shown the consent panel: his status becomes NotAsked and the gate closes.
    Meta::DataProtectionManager& protection = AppManagers::DataProtection();
    protection.SetUserAge(_ageSlider->Age());
    if (!protection.IsOfLegalAgeForConsent()) {
        protection.SetConsent(ConsentStatus::NotAsked);
        Close();
        return;
    }
    // The handler returns at once, while GoOn waits for the prompt by itself.
    Engine::Detach(GoOn(*this));
}
Engine::Task<void> AgeGateSlice::TryToShowATTPrompt() {
    // Without general game data there is no prompt here. Both branches wait for something, so the
    // caller has to reckon with a changed screen after either.
    const auto* const general = Meta::GameDataManager::Instance().General();
    if (general && general->ATTPromptPlacement == Meta::Data::ATTPromptPlacement::BeforeConsent)
        co_await AppCore::Instance().ATTDialog.Show();
    else
        co_await Engine::Yield();
}
// Static, and with its own Ref to the gate, because the gate may be gone by the time the prompt is
// answered. Nothing of it may be touched after the wait until self has been checked. The age
// slider stays in view until then.
Engine::Task<void> AgeGateSlice::GoOn(Engine::Ref<AgeGateSlice> self) {
    co_await TryToShowATTPrompt();
    if (!self)
        co_return;
    self->_ageSlider->Object().SetActive(false);
    self->_dataHandlingPanel->SetActive(true);
}
void AgeGateSlice::HandleDataHandlingDismissed() {
    _dataHandlingPanel->SetActive(false);
    _consentPanel->SetActive(true);
}
// The step back is asked for before the consent is set, so whatever reacts to the new status does
// so after that request.
void AgeGateSlice::HandleConsentChosen(bool consentGiven) {
    Close();
    AppManagers::DataProtection().SetConsent(consentGiven ? ConsentStatus::Given : ConsentStatus::Refused);
}
// Leaves by the same way as the consent buttons, so it closes the gate, too. It doesn't ask
// whether the age is high enough for consent.
void AgeGateSlice::SkipChecks(int age, bool consentGiven) {
    AppManagers::DataProtection().SetUserAge(age);
    HandleConsentChosen(consentGiven);
}
void AgeGateSlice::Close() { UIManager::Instance()->NavigationManager().GoBack(); }

// What is done with data

void DataHandlingPanel::OnEnabled() {
    // Goes with OnDisabled, which ends the subscription: clicks are heard only while the panel is
    // enabled.
    _clicks = _clickLink->OnLinkClicked.Subscribe({this, &DataHandlingPanel::HandleOnLinkClicked});
}
void DataHandlingPanel::HandleOnLinkClicked(std::string link, int linkIndex) {
    // Every index but 0 is logged as the privacy policy, so a third link in the text would need a
    // case of its own.
    SendDataHandlingEvent(linkIndex == 0 ? "TermsOfUse" : "PrivacyPolicy");  // as the text has them
    Engine::OpenLink(link);
}
void DataHandlingPanel::SendDataHandlingEvent(const std::string& action) {
    AppManagers::Analytics().LogEvent(Meta::DataHandlingEvent().Configure(action));
}

void DataConsentSensitiveUIElement::OnCreated() {
    // The first state is set by hand, as the subscription tells only of later changes. Without a
    // profile there is nothing to subscribe to, and the element keeps this state until somebody
    // calls UpdateVisibility.
    UpdateVisibility();
    if (Meta::ProfileModel* const profile = ProfileManager::Current())
        _answers = profile->DataConsent.OnConsentStatusChanged.Subscribe(
            {this, &DataConsentSensitiveUIElement::UpdateVisibility});
}
void DataConsentSensitiveUIElement::UpdateVisibility() { _visibleRoot->SetActive(ShouldBeDisplayed()); }
bool DataConsentSensitiveUIElement::ShouldBeDisplayed() const {
    // With no profile there is no answer to judge by, and the part is shown whatever its
    // _visibility says.
    const Meta::ProfileModel* const profile = ProfileManager::Current();
    if (!profile)
        return true;
    const bool isGiven = profile->DataConsent.IsConsentGiven();
    switch (_visibility) {
        case VisibilityType::OnlyOnReduced:
            return !isGiven;
        case VisibilityType::OnlyOnFull:
            return isGiven;
        case VisibilityType::OnlyOnReducedAboveLegalAge:
            // A player without consent who is too young to give it sees OnlyOnReduced parts but
            // not these.
            return !isGiven && AppManagers::DataProtection().IsOfLegalAgeForConsent();
        default:
            return true;
    }
}

void Describe(Engine::TypeBuilder<AgeSelectionSlider>& type) {
    type.Base<Engine::Component>()
        .Field<&AgeSelectionSlider::_slider>()
        .Field<&AgeSelectionSlider::_ageText>()
        .Field<&AgeSelectionSlider::_confirmButton>()
        .Operation("Add", &AgeSelectionSlider::Add);
}
void Describe(Engine::TypeBuilder<AgeScrollEntry>& type) {
    type.Base<ScrollingSelectorElement>().Field<&AgeScrollEntry::_text>();
}
void Describe(Engine::TypeBuilder<AgeGateSlice>& type) {
    // Only _regionText may stay unset, which is why PrepareShow checks it and uses the other three
    // directly.
    type.Base<Slice>()
        .Field<&AgeGateSlice::_ageSlider>()
        .Field<&AgeGateSlice::_dataHandlingPanel>()
        .Field<&AgeGateSlice::_consentPanel>()
        .Field<&AgeGateSlice::_regionText>(Engine::MayBeNone())
        .Operation("HandleAgeConfirmed", &AgeGateSlice::HandleAgeConfirmed)
        .Operation("HandleDataHandlingDismissed", &AgeGateSlice::HandleDataHandlingDismissed)
        .Operation("HandleConsentChosen", &AgeGateSlice::HandleConsentChosen);
}
void Describe(Engine::TypeBuilder<DataHandlingPanel>& type) {
    type.Base<Engine::Component>().Field<&DataHandlingPanel::_clickLink>().Operation(
        "SendDataHandlingConfirmEvent", &DataHandlingPanel::SendDataHandlingConfirmEvent);
}
void Describe(Engine::TypeBuilder<DataConsentSensitiveUIElement>& type) {
    type.Base<Engine::Component>()
        .Field<&DataConsentSensitiveUIElement::_visibleRoot>()
        .Field<&DataConsentSensitiveUIElement::_visibility>();
}
// Nothing here refers to these objects again: they exist for what their constructors do when the
// program starts.
static const Engine::Described<AgeSelectionSlider> ageSelectionSlider;
static const Engine::Described<AgeScrollEntry> ageScrollEntry;
static const Engine::Described<AgeGateSlice> ageGateSlice;
static const Engine::Described<DataHandlingPanel> dataHandlingPanel;
static const Engine::Described<DataConsentSensitiveUIElement> dataConsentSensitiveUIElement;

}  // namespace QARVO::Dunrail
