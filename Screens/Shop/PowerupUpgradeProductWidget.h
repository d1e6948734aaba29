#pragma once

#include "Screens/Shop/ProductWidget.h"

namespace QARVO::Dunrail {

class UpgradeSystem;

/// One step in the row of levels that a power may reach: owned, next or of one that has reached them all.
class PowerupUpgradeLevelWidget final : public Engine::Component {
public:
    void ShowOwnedLevel() { Show(_ownedLevelVisuals); }
    void ShowNextLevel(int duration);        // seconds
    void ShowMaxLevelVisuals(int duration);  // none below 1

private:
    friend void Describe(Engine::TypeBuilder<PowerupUpgradeLevelWidget>& type);
    using Visuals = Engine::Ref<Engine::SceneObject>;
    void Show(const Visuals& shown);
    std::string DurationText(int duration) const;

    // Set in content.
    Visuals _ownedLevelVisuals;
    Visuals _nextLevelVisuals;
    Visuals _maxLevelVisuals;
    std::string _durationFormat = "ui.store.upgradeDurationFormat";
};

/// A power's next level, and how far it has come.
class PowerupUpgradeProductWidget final : public ProductWidget {
public:
    void SetUpgradeData(int currentLevel, int maxLevel);

protected:
    void SetProductItemVisuals(const Product& product) override;

private:
    friend void Describe(Engine::TypeBuilder<PowerupUpgradeProductWidget>& type);

    // Set in content.
    Engine::Ref<Engine::SceneObject> _upgradeCompletedBanner;
    std::vector<Engine::Ref<PowerupUpgradeLevelWidget>> _levelWidgets;
    Engine::Ref<UpgradeSystem> _upgradeSystem;

    std::string _upgradeId;
};

}  // namespace QARVO::Dunrail
