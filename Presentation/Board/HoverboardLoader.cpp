/*
 * Loads a board's template and its upgrade configs as one group and reports the end through one of
 * two callbacks. The constructor registers the ids, Load starts the group, and the success handler
 * fills _boardController and _boardUpgradeConfigs. Load sets _isLoading, and Release or the first
 * event clears it, so later events are ignored. In a run, a failed upgrade leads to a second load
 * of the bare board before anything is reported.
 */
#include "Presentation/Board/HoverboardLoader.h"

#include "Engine/Platform/Format.h"
#include "Engine/Platform/Log.h"
#include "Engine/SceneObject.h"
#include "Engine/Text.h"
#include "Presentation/Board/BoardUpgradeConfig.h"

namespace QARVO::Dunrail {

using Engine::InSmallLetters;

static bool IsAsItIs(std::string_view upgradeId) {
    // Finds the word anywhere, so "default_blue" needs no config either.
    return upgradeId.empty() || upgradeId.find("default") != std::string_view::npos;
}

std::string HoverboardLoader::BoardTemplateId(std::string_view hoverboardId, BoardPurpose purpose) {
    return BoardTemplateId(hoverboardId, Engine::Format("{0}", purpose));
}
std::string HoverboardLoader::BoardTemplateId(std::string_view hoverboardId, std::string_view purpose) {
    // Board "Comet" for Run gives "board_comet_run".
    return InSmallLetters(Engine::Format("board_{0}_{1}", hoverboardId, purpose));
}
std::string HoverboardLoader::UpgradeConfigId(std::string_view hoverboardId, std::string_view upgradeId) {
    return InSmallLetters(Engine::Format("upgrade_{0}_{1}", hoverboardId, upgradeId));
}

HoverboardLoader::HoverboardLoader(std::string boardId, BoardPurpose purpose, std::vector<std::string> upgradeIds,
                                   Callback onSuccess, Callback onFailed)
    : _onSuccess(std::move(onSuccess)),
      _onFailed(std::move(onFailed)),
      _boardId(std::move(boardId)),
      _upgradeIds(std::move(upgradeIds)),
      _purpose(purpose) {
    _loader.OnRequestsSuccess.Add({this, &HoverboardLoader::HandleOnSuccess});
    _loader.OnRequestsError.Add({this, &HoverboardLoader::HandleOnFailure});
    Register();
}
void HoverboardLoader::Register() {
    _loader.Register<Engine::SceneObject>(BoardTemplateId(_boardId, _purpose));
    for (const std::string& id : _upgradeIds)
        if (!IsAsItIs(id))
            _loader.Register<BoardUpgradeConfig>(UpgradeConfigId(_boardId, id));
}

void HoverboardLoader::SetCallbacks(Callback onSuccess, Callback onFailed) {
    _onSuccess = std::move(onSuccess);
    _onFailed = std::move(onFailed);
}
void HoverboardLoader::Load() {
    // Set before the group starts, because the handlers drop an event that finds it false.
    _isLoading = true;
    _loader.Load();
}
void HoverboardLoader::Release() {
    _isLoading = false;
    _loader.ReleaseAll();
}

void HoverboardLoader::HandleOnSuccess() {
    if (!std::exchange(_isLoading, false))
        return;  // assets that were there before tell of themselves one by one
    const std::string id = BoardTemplateId(_boardId, _purpose);
    const auto board = _loader.GetAsset<Engine::SceneObject>(id);
    _boardController = board ? board->Find<BoardController>() : Engine::Ref<BoardController>();
    if (!_boardController)
        Engine::LogError("The template \"" + id + "\" has no BoardController on its root.");

    Callback callback = _onFailed;  // a copy: it may release or replace this loader
    if (_boardController) {
        // Starts a new list, so a repeated load doesn't add to the old one. It keeps the order of
        // _upgradeIds but has no entry for ids that stand for the plain board, so indexes may
        // differ.
        _boardUpgradeConfigs.emplace();
        for (const std::string& upgrade : _upgradeIds)
            if (!IsAsItIs(upgrade))
                _boardUpgradeConfigs->push_back(
                    _loader.GetAsset<BoardUpgradeConfig>(UpgradeConfigId(_boardId, upgrade)));
        callback = _onSuccess;
    }
    if (callback)
        callback();
}

void HoverboardLoader::HandleOnFailure() {
    if (!std::exchange(_isLoading, false))
        return;
    // A missing decoration must not keep a run from starting.
    if (_purpose == BoardPurpose::Run && !_upgradeIds.empty() &&
        GetFirstFailed() != BoardTemplateId(_boardId, _purpose)) {
        Engine::LogWarning("The board \"" + _boardId + "\" is shown without upgrades: there is no \"" +
                           GetFirstFailed().value_or("") + "\".");
        // With no upgrades left, Register asks for the template alone and a second failure can't
        // enter this branch again, so there is one retry at most.
        _upgradeIds.clear();
        _loader.ReleaseAll();
        Register();
        return Load();
    }
    Engine::LogError("The board \"" + _boardId + "\" can't be shown: there is no \"" + GetFirstFailed().value_or("") +
                     "\".");
    if (const Callback callback = _onFailed)
        callback();
}

// None before a success, but an empty list when nothing fits. Names are matched by their end,
// without regard to case: "Glow" fits "upgrade_comet_glow". The result follows the order of
// upgradeIds.
std::optional<HoverboardLoader::Configs> HoverboardLoader::GetLoadedUpgradeConfigs(
    const std::vector<std::string>& upgradeIds) const {
    if (!_boardUpgradeConfigs)
        return std::nullopt;
    Configs chosen;
    for (const std::string& id : upgradeIds)
        for (const auto& config : *_boardUpgradeConfigs)
            if (config && InSmallLetters(config->Name()).ends_with(InSmallLetters(id)))
                chosen.push_back(config);
    return chosen;
}
std::string HoverboardLoader::GetIdentifier() const {
    // Gives "Comet_Run_a_b" for upgrades a and b, and "Comet_Run_" for none. The retry in
    // HandleOnFailure empties the list, so the identifier changes with it.
    std::string identifier = Engine::Format("{0}_{1}_", _boardId, _purpose);
    for (std::size_t i = 0; i < _upgradeIds.size(); ++i)
        identifier += (i > 0 ? "_" : "") + _upgradeIds[i];
    return identifier;
}

}  // namespace QARVO::Dunrail
