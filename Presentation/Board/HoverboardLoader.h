#pragma once

#include "GameData/Assets/AssetLoaderGroup.h"
#include "Presentation/Board/BoardController.h"

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace QARVO::Dunrail {

/// For what a board's template is made. The name is a part of the template's id.
enum class BoardPurpose { Menu, Run, Thumbnail };

/// Fetches a board's template together with its upgrades. For another board make another loader.
///
/// What it gives belongs to the catalogue: show copies.
class HoverboardLoader final {
public:
    using Callback = std::function<void()>;
    using Configs = BoardController::Configs;

    /// Upgrades that are empty or called "default" stand for the board as it is.
    HoverboardLoader(std::string boardId, BoardPurpose purpose, std::vector<std::string> upgradeIds, Callback onSuccess,
                     Callback onFailed);

    static std::string BoardTemplateId(std::string_view hoverboardId, BoardPurpose purpose);
    static std::string BoardTemplateId(std::string_view hoverboardId, std::string_view purpose);
    static std::string UpgradeConfigId(std::string_view hoverboardId, std::string_view upgradeId);

    void SetCallbacks(Callback onSuccess, Callback onFailed);
    void Load();     // one of the callbacks comes in a later frame, once
    void Release();  // before the end of a load, neither comes

    // None before success.
    const Engine::Ref<Dunrail::BoardController>& GetBoardController() const { return _boardController; }
    const std::optional<Configs>& BoardUpgradeConfigs() const { return _boardUpgradeConfigs; }
    std::optional<Configs> GetLoadedUpgradeConfigs(const std::vector<std::string>& upgradeIds) const;

    std::optional<std::string> GetFirstFailed() const { return _loader.GetFirstFailed(); }
    std::string GetIdentifier() const;

private:
    void Register();
    void HandleOnSuccess();
    void HandleOnFailure();

    AbstractAssetLoaderGroup _loader;
    Callback _onSuccess;
    Callback _onFailed;
    std::string _boardId;
    std::vector<std::string> _upgradeIds;
    BoardPurpose _purpose;
    bool _isLoading = false;
    Engine::Ref<Dunrail::BoardController> _boardController;
    std::optional<Configs> _boardUpgradeConfigs;
};

}  // namespace QARVO::Dunrail
