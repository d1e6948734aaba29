#pragma once

#include "Engine/Math.h"
#include "Foundation/Systems/DataAssetSystem.h"
#include "RunnerCore/Powers/Hoverboard.h"

#include <array>
#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace Engine {
class Sprite;
}
namespace QARVO::Common {
class FloatVariable;
}
namespace QARVO::Dunrail::Meta {
class AvailableBoard;
}

namespace QARVO::Dunrail {

class HoverboardLoader;
class MainCharacterSystem;
class PowerConfig;
class PowerEffect;
class PowerSystem;

/// What all boards with a power do.
struct HoverboardPowerMapping {
    HoverboardPowerType PowerType = HoverboardPowerType::None;
    Engine::Ref<Dunrail::PowerEffect> PowerEffect;
};
/// What a board does that names its own effect.
struct CustomHoverboardPowerMapping {
    std::string Id;
    Engine::Ref<Dunrail::PowerEffect> PowerEffect;
};
/// Whom a board with a power pauses, and who pauses it.
struct CustomHoverboardPowerConfigMapping {
    HoverboardPowerType PowerType = HoverboardPowerType::None;
    std::string PauseGroupName;
    std::string PausedByGroupName;
};
struct HoverboardPowerUIVisuals {
    HoverboardPowerType PowerType = HoverboardPowerType::None;
    Engine::Ref<Engine::Sprite> Icon;
    Engine::Color BackgroundIconColor;
    Engine::Color ForegroundIconColor;
};

/// Makes the power of the selected board, and lends others for one ride.
class HoverboardSystem final : public Common::DataAssetSystem {
public:
    using Board = std::shared_ptr<const Hoverboard>;

    void Initialize() override;
    /// The callback comes in a later frame, also when the board can't be loaded.
    void LoadSelectedRunBoard(std::function<void()> callback);
    void SetupRandomBoards();  // so that they can be lent at once

    const Board& SelectedHoverboard() const { return _selectedHoverboard; }  // none before the first was loaded
    const Engine::Ref<PowerConfig>& SelectedHoverboardPowerConfig() const { return _defaultHoverboardPower; }
    bool HasActiveHoverboard() const;
    void RequestRandomOwnedHoverboard();

    void RefreshSelectedBoard(const std::function<void()>& onRefreshed = {});  // back to the default, if not owned
    void TurnOnBoardUpgrade(const std::string& boardId, const std::string& upgradeId);
    void TurnOffBoardUpgrade(const std::string& boardId, const std::string& upgradeId);
    const HoverboardPowerUIVisuals* GetDefaultVisualsForPower(HoverboardPowerType powerType) const;  // may be none
    static std::string IdToVariationConfig(const std::string& id, const std::string& variationId,
                                           const std::string& visualMode);

private:
    friend void Describe(Engine::TypeBuilder<HoverboardSystem>& type);

    static constexpr std::size_t NumberOfRandomBoardPreloads = 2;
    struct RandomBoard {
        std::shared_ptr<HoverboardLoader> Loader;
        std::shared_ptr<Meta::AvailableBoard> Board;  // none when he owns none
    };

    void LoadRunBoard();
    void HandleRunBoardLoaded();
    void FinishRunBoard();
    void HandleUpgradesChanged(const std::shared_ptr<Meta::AvailableBoard>& board);
    void SetupRandomBoardLoader(std::size_t slot, bool releasePrevious);
    Board MakeHoverboard(const HoverboardLoader& loader, const Meta::AvailableBoard* board) const;
    void AddHoverboardPower(const Hoverboard& board, const Engine::Ref<PowerConfig>& baseConfig,
                            const Engine::Ref<PowerEffect>& powerEffect);
    void ConfigureBoardPower(PowerConfig& config) const;

    // Set in content.
    std::string _defaultSet = "default";  // the board of those who own no other
    Engine::Ref<PowerSystem> _powerSystem;
    Engine::Ref<PowerConfig> _defaultHoverboardPower;
    Engine::Ref<PowerConfig> _alternativeHoverboardPower;  // of a borrowed board
    Engine::Ref<PowerEffect> _defaultHoverboardPowerEffect;
    std::vector<HoverboardPowerMapping> _powerEffects;
    std::vector<CustomHoverboardPowerMapping> _customPowerEffects;
    std::vector<CustomHoverboardPowerConfigMapping> _customPowerConfigs;
    std::vector<HoverboardPowerUIVisuals> _powerVisuals;
    Engine::Ref<MainCharacterSystem> _mainCharacterSystem;
    Engine::Ref<PowerEffect> _randomHoverboardPowerEffect;
    Engine::Ref<Common::FloatVariable> _hoverboardDuration;  // the one that the ride's effects write

    Board _selectedHoverboard;
    std::shared_ptr<HoverboardLoader> _runBoardLoader;
    bool _isRunBoardLoading = false;
    std::function<void()> _onRunBoardLoaded;
    std::array<RandomBoard, NumberOfRandomBoardPreloads> _randomBoards;
    std::size_t _nextRandomBoard = 0;
};

}  // namespace QARVO::Dunrail
