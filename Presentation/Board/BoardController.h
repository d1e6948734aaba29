#pragma once

#include "Engine/Component.h"
#include "Engine/Math.h"
#include "Presentation/Character/MenuModelOffset.h"

#include <functional>
#include <vector>

namespace QARVO::Dunrail {

class BoardUpgradeConfig;
struct BoardAddition;

/// Builds a copy of a board's template up from the upgrades that are switched on.
class BoardController : public Engine::Component, public IModelOffsetProvider {
public:
    using Configs = std::vector<Engine::Ref<BoardUpgradeConfig>>;

    void Initialize(const Configs& newConfigs);  // the same ones again change nothing
    bool NeedsRefresh(const Configs& newConfigs) const;
    void Refresh();

    const std::vector<MenuModelTransformOffset>& Offsets() const override;
    void ApplyModelOffsetForScreen(MenuModelPlacement screenPlacement);

protected:
    virtual void RefreshEffects() {}
    virtual void RefreshLogic() {}

    using Additions = const std::vector<BoardAddition>& (BoardUpgradeConfig::*)() const;

    const Configs& ActiveConfigs() const { return _activeConfigs; }
    void AddFromUpgrades(Additions additions);  // those that are switched on

    /// Of several upgrades that bring something, the one that counts. None when nobody brings it.
    static const BoardUpgradeConfig* MostImportant(const Configs& configs,
                                                   const std::function<bool(const BoardUpgradeConfig&)>& bringsIt);

private:
    friend void Describe(Engine::TypeBuilder<BoardController>& type);
    void Clean();
    void RefreshModel();
    void AddFromAddition(const BoardAddition& addition);
    bool ShouldDisplayOptionalBaseModel() const;

    // Set in content.
    Engine::Ref<Engine::SceneObject> _optionalBaseModel;  // an upgrade may hide it
    Engine::Ref<Engine::Transform> _root;                 // below it all parts are added

    Configs _activeConfigs;
    std::vector<Engine::Ref<Engine::SceneObject>> _currentAdditions;
};

/// A board in a grid of them.
class ThumbnailBoardController final : public BoardController {
public:
    const std::vector<MenuModelTransformOffset>& Offsets() const override { return _screenOffsets; }

private:
    friend void Describe(Engine::TypeBuilder<ThumbnailBoardController>& type);
    std::vector<MenuModelTransformOffset> _screenOffsets;  // set in content
};

}  // namespace QARVO::Dunrail
