#include "Meta/Collection/BoardsManager.h"

#include "Profile/ProfileManager.h"
#include "RunnerCore/Powers/Hoverboard.h"

namespace QARVO::Dunrail::Meta {

std::vector<HoverboardPower> AvailableBoard::GetSelectedPowers() const { return {}; }

void BoardsManager::SelectBoard(const std::string& id) {
    if (id == _selected)
        return;
    _selected = id;
    if (auto* profile = ProfileManager::Current())
        profile->Boards.SetSelectedBoard(id);
    OnSelectedBoardChanged.Raise(GetBoard(id));
}

}  // namespace QARVO::Dunrail::Meta
