#pragma once

#include "Presentation/Board/BoardController.h"

namespace QARVO::Dunrail {

class HoverboardAnimationData;

/// The board that the runner rides.
class RunBoardController final : public BoardController {
public:
    /// How the runner moves on it: what the most important of the upgrades says, or else the board itself.
    Engine::Ref<HoverboardAnimationData> GetRunAnimationData(const Configs& configs) const;
    Engine::Ref<HoverboardAnimationData> GetRunAnimationData() const { return GetRunAnimationData(ActiveConfigs()); }

protected:
    void RefreshEffects() override;

private:
    friend void Describe(Engine::TypeBuilder<RunBoardController>& type);
    Engine::Ref<HoverboardAnimationData> _runAnimationData;  // set in content
};

}  // namespace QARVO::Dunrail
