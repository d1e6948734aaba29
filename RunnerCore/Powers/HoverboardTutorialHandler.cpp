/*
 * Shows one of two tutorial elements, chosen by a game data flag when the component is created,
 * and describes both fields to the engine.
 */
#include "RunnerCore/Powers/HoverboardTutorialHandler.h"

#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "GameData/GameDataManager.h"
#include "GameData/Records/General.h"

namespace QARVO::Dunrail {

void HoverboardTutorialHandler::OnCreated() {
    const bool isForced = Meta::GameDataManager::Instance().General()->ForceTutorialHoverboardInteraction;
    // Both elements are set from the one flag, so one is on and the other off, whatever state the
    // content left them in.
    _forcedTutorialElement->SetActive(isForced);
    _regularTutorialElement->SetActive(!isForced);
}

void Describe(Engine::TypeBuilder<HoverboardTutorialHandler>& type) {
    type.Base<Engine::Component>()
        .Field<&HoverboardTutorialHandler::_forcedTutorialElement>()
        .Field<&HoverboardTutorialHandler::_regularTutorialElement>();
}
static const Engine::Described<HoverboardTutorialHandler> hoverboardTutorialHandler;

}  // namespace QARVO::Dunrail
