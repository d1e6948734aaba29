#include "Meta/Collection/BoardsManager.h"

#include "RunnerCore/Powers/Hoverboard.h"

namespace QARVO::Dunrail::Meta {

std::vector<HoverboardPower> AvailableBoard::GetSelectedPowers() const { return {}; }

}  // namespace QARVO::Dunrail::Meta
