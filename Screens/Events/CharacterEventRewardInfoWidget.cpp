/*
 * Heads a reward box with the number and name of a hunted character, or with a fallback title when
 * the state info carries no name. Populate does all of it in one call and switches between the two
 * looks.
 */
#include "Screens/Events/CharacterEventRewardInfoWidget.h"

#include "App/AppManagers.h"
#include "App/Texts/LocalizationHelper.h"
#include "App/Texts/LocalizationManager.h"
#include "App/Texts/LocalizedLabels.h"
#include "Engine/Platform/Format.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/TextLabel.h"
#include "Screens/StateInfos.h"
#include "UI/Readouts/UIHelper.h"

namespace QARVO::Dunrail {

void CharacterEventRewardInfoWidget::Populate(const CharacterHuntRewardStateInfo* stateInfo) {
    // Without info the widget stays as it was, labels and visibility included.
    if (!stateInfo)
        return;
    // Decides all three visibilities, so the fallback title and the pair of labels are never
    // active together, also when the widget is filled again.
    const bool hasName = !stateInfo->CharacterName.empty();
    _fallbackTitle->SetActive(!hasName);
    _formattedIndexText->Object().SetActive(hasName);
    _nameText->Object().SetActive(hasName);
    if (!hasName)
        return;
    // NameIndex counts from zero, the display from one: index 0 with the default format becomes
    // "#1". The colour is put around the finished number.
    const std::string index =
        UIHelper::ColorText(Engine::Format(_indexFormat, stateInfo->NameIndex + 1), _rewardIndexColor);
    // Captures the text by value, because the label may call the function after this method has
    // returned.
    _formattedIndexText->SetText(
        [index] { return Meta::AppManagers::Localization().FormatString(CharacterHuntNameCompletedKey, index); });
    _nameText->SetText(LocalizationHelper::GetCharacterName(stateInfo->CharacterName));
}

void Describe(Engine::TypeBuilder<CharacterEventRewardInfoWidget>& type) {
    using Self = CharacterEventRewardInfoWidget;
    type.Base<Engine::Component>()
        .Field<&Self::_fallbackTitle>()
        .Field<&Self::_formattedIndexText>()
        .Field<&Self::_indexFormat>()
        .Field<&Self::_rewardIndexColor>()
        .Field<&Self::_nameText>();
}
static void Describe(Engine::TypeBuilder<CharacterHuntRewardStateInfo>& type) {  // for samples
    type.Base<StateInfo>()
        .Field<&CharacterHuntRewardStateInfo::NameIndex>()
        .Field<&CharacterHuntRewardStateInfo::CharacterName>();
}
static const Engine::Described<CharacterHuntRewardStateInfo> characterHuntRewardStateInfo;
static const Engine::Described<CharacterEventRewardInfoWidget> characterEventRewardInfoWidget;

}  // namespace QARVO::Dunrail
