#include "Meta/Live/MissionsManager.h"

#include "App/AppManagers.h"
#include "Profile/ProfileManager.h"

namespace QARVO::Dunrail::Meta {

void MissionsManager::Initialize() {
    // The managers live as long as the registry that holds them both.
    AppManagers::Profiles().OnProfileLoaded.Add(
        {this, [this](ProfileModel&) { OnActiveMissionSetUpdated.Raise(); }});
}

}  // namespace QARVO::Dunrail::Meta
