/*
 * Dresses a board with the parts of its switched-on upgrades. Initialize stores a new set of
 * configs and starts Refresh, which removes the earlier parts, adds model parts and then lets
 * subclasses add theirs. Whatever goes through AddFromUpgrades is recorded in _currentAdditions,
 * from which Clean destroys it on the next refresh.
 */
#include "Presentation/Board/BoardController.h"

#include "Engine/Content/MayBeNone.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Presentation/Board/BoardUpgradeConfig.h"

#include <algorithm>

namespace QARVO::Dunrail {

void BoardController::Initialize(const Configs& newConfigs) {
    if (!NeedsRefresh(newConfigs))
        return;
    _activeConfigs = newConfigs;
    Refresh();
}
/// A board without upgrades still has effects of its own, so no upgrades always count as new.
bool BoardController::NeedsRefresh(const Configs& newConfigs) const {
    return newConfigs.empty() || newConfigs != _activeConfigs;
}

void BoardController::Refresh() {
    // Has to come first: the later steps append to _currentAdditions, so cleaning after them would
    // destroy the new parts too.
    Clean();
    RefreshModel();
    RefreshEffects();
    RefreshLogic();
}
void BoardController::Clean() {
    for (const auto& addition : std::exchange(_currentAdditions, {}))
        Engine::Destroy(addition);
}
void BoardController::RefreshModel() {
    AddFromUpgrades(&BoardUpgradeConfig::ModelAdditions);
    // Set both ways on each refresh, so the base model comes back once the upgrade that hid it is
    // gone.
    if (_optionalBaseModel)
        _optionalBaseModel->SetActive(ShouldDisplayOptionalBaseModel());
}
void BoardController::AddFromUpgrades(Additions additions) {
    for (const auto& config : _activeConfigs)
        if (config)
            for (const BoardAddition& addition : (config.Get()->*additions)())
                AddFromAddition(addition);
}
void BoardController::AddFromAddition(const BoardAddition& addition) {
    if (!addition.Template)
        return;
    Engine::SceneObject& part = Engine::Copy(*addition.Template, _root ? _root.Get() : &GetTransform());
    part.GetTransform().SetLocalPosition(addition.Position);
    part.GetTransform().SetLocalEulerAngles(addition.Rotation);
    _currentAdditions.push_back(part);
}
bool BoardController::ShouldDisplayOptionalBaseModel() const {
    // Without configs this is true; a single upgrade that disables the model hides it.
    return std::none_of(_activeConfigs.begin(), _activeConfigs.end(),
                        [](const auto& config) { return config && config->DisableOptionalBaseModel(); });
}

const BoardUpgradeConfig* BoardController::MostImportant(
    const Configs& configs, const std::function<bool(const BoardUpgradeConfig&)>& bringsIt) {
    const BoardUpgradeConfig* chosen = nullptr;
    // The start at -1 lets priority 0 win, and the strict comparison keeps the first of equals:
    // with 2, 5 and 5 that all bring it, the first 5 is chosen. A config that doesn't bring it
    // leaves the bar where it is.
    for (const auto& config : configs)
        if (config && config->AnimationPriority() > (chosen ? chosen->AnimationPriority() : -1) && bringsIt(*config))
            chosen = config.Get();
    return chosen;
}

const std::vector<MenuModelTransformOffset>& BoardController::Offsets() const {
    // Static, since a reference to it is returned and must outlive the call.
    static const std::vector<MenuModelTransformOffset> none;
    return none;
}
void BoardController::ApplyModelOffsetForScreen(MenuModelPlacement screenPlacement) {
    TryToApplyOffset(*this, screenPlacement, _root ? *_root : GetTransform());
}

void Describe(Engine::TypeBuilder<BoardController>& type) {
    type.Base<Engine::Component>()
        .Field<&BoardController::_optionalBaseModel>(Engine::MayBeNone())
        .Field<&BoardController::_root>();
}
void Describe(Engine::TypeBuilder<ThumbnailBoardController>& type) {
    type.Base<BoardController>().Field<&ThumbnailBoardController::_screenOffsets>();
}
static const Engine::Described<BoardController> boardController;
static const Engine::Described<ThumbnailBoardController> thumbnailBoardController;

}  // namespace QARVO::Dunrail
