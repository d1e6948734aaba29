/*
 * Holds the start until game data has arrived, then shows the tracking dialog if that data places
 * it after consent. The step ends only when the dialog's task does.
 */
#include "Start/ATTBootstrapItemAsync.h"

#include "App/AppCore.h"
#include "Engine/Types.h"
#include "GameData/GameDataManager.h"
#include "GameData/Records/General.h"

namespace QARVO::Dunrail {

Engine::Task<void> ATTBootstrapItemAsync::RefreshImplementation() {
    const Meta::GameDataManager& data = Meta::GameDataManager::Instance();
    // Looks again each frame, without a time limit.
    while (!data.HasDataObject())
        co_await Engine::NextFrame();
    // Without a general record nobody is asked.
    if (data.General() && data.General()->ATTPromptPlacement == Meta::Data::ATTPromptPlacement::AfterConsent)
        co_await AppCore::Instance().ATTDialog.Show();
}

void Describe(Engine::TypeBuilder<ATTBootstrapItemAsync>& type) { type.Base<BootstrapItemAsync>(); }
static const Engine::Described<ATTBootstrapItemAsync> trackingPromptStep;

}  // namespace QARVO::Dunrail
