#pragma once

#include "UI/Navigation/Slice.h"

namespace QARVO::Common {
class GameVersion;
}
namespace Engine {
class TextLabel;
}

namespace QARVO::Dunrail {

class BaseLocalized;
class ProgressBar;
struct BootstrapItemStateInfoAsync;

/// What is seen while the game starts: how far it is, and a tip. Before a language is there it speaks English.
class LoadingScreen final : public Slice {
public:
    static constexpr const char* LoadingKey = "ui.common.loading";

    void PrepareShow() override;
    void PrepareHide() override;

private:
    friend void Describe(Engine::TypeBuilder<LoadingScreen>& type);
    void OnLocalizationLoaded();
    void HandleOnBootstrapItemChanged();
    void DrawTip();

    // Set in content.
    std::vector<Engine::Ref<Engine::SceneObject>> _localizedItems;  // hidden until a language is there
    Engine::Ref<BaseLocalized> _playerTipText;
    Engine::Ref<BaseLocalized> _playerTipName;  // who gives it
    Engine::Ref<BaseLocalized> _loadingText;
    Engine::Ref<ProgressBar> _progressBar;

    std::string _tip, _giver;
    std::shared_ptr<BootstrapItemStateInfoAsync> _bootstrapItemStateInfo;
    std::vector<Engine::Subscription> _subscriptions;
};

/// Shows which version of the game this is.
class GameVersionLabel final : public Engine::Component {
protected:
    void OnReady() override;

private:
    friend void Describe(Engine::TypeBuilder<GameVersionLabel>& type);

    // Set in content.
    Engine::Ref<Engine::TextLabel> _versionText;
    Engine::Ref<Common::GameVersion> _gameVersion;
};

}  // namespace QARVO::Dunrail
