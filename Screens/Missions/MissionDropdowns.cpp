/*
 * Fills two dropdown banners with their text, one for a finished mission and one for a finished
 * set.
 */
#include "Screens/Missions/MissionDropdowns.h"

#include "App/AppManagers.h"
#include "App/Texts/LocalizationManager.h"
#include "Engine/Types.h"
#include "Engine/Ui/TextLabel.h"
#include "Screens/Missions/MissionText.h"

namespace QARVO::Dunrail {

void MissionCompleteDropdown::Initialize(const Meta::MissionEntry& mission) {
    // The text is made here and now, so the dropdown keeps no hold on the mission.
    _missionDescription->SetText(GetMissionDescription(mission));
}
void MissionSetCompleteDropdown::Initialize(int multiplier) {
    _text->SetText(Meta::AppManagers::Localization().FormatString("ui.missions.setDone", multiplier));
}

void Describe(Engine::TypeBuilder<MissionCompleteDropdown>& type) {
    // The name is written out by hand, so renaming the member does not change it.
    type.Base<Dropdown>().Field("_missionDescription", &MissionCompleteDropdown::_missionDescription);
}
void Describe(Engine::TypeBuilder<MissionSetCompleteDropdown>& type) {
    type.Base<Dropdown>().Field("_text", &MissionSetCompleteDropdown::_text);
}
static const Engine::Described<MissionCompleteDropdown> missionCompleteDropdown;
static const Engine::Described<MissionSetCompleteDropdown> missionSetCompleteDropdown;

}  // namespace QARVO::Dunrail
