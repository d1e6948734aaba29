#pragma once

#include "Engine/SceneObject.h"
#include "Foundation/Systems/NamedDataAsset.h"
#include "GameData/Assets/AssetLoader.h"

#include <string>

namespace Engine {
class CanvasGroup;
class ClipPlayer;
class Routine;
class TextLabel;
}  // namespace Engine

namespace QARVO::Dunrail {

namespace Meta {
class SeasonHunt;
}
class RenderImage;

/// What one collects in a season: its model in runs, and a finer one for menus.
class SeasonTokenConfiguration final : public Common::KeyDataAsset {
public:
    static constexpr const char* MenuName = "Season Token Configuration";

    const Engine::Ref<Engine::SceneObject>& GameToken() const { return _gameToken; }
    const Engine::Ref<Engine::SceneObject>& MenuToken() const { return _menuToken; }
    static std::string AddressOf(const std::string& tokenId) { return "hunt_token_" + tokenId; }

private:
    friend void Describe(Engine::TypeBuilder<SeasonTokenConfiguration>& type);
    Engine::Ref<Engine::SceneObject> _gameToken;
    Engine::Ref<Engine::SceneObject> _menuToken;
};

/// Puts the token of the present season below its own object.
class SeasonHuntTokenLoader final : public AbstractAssetLoaderBehavior<SeasonTokenConfiguration> {
public:
    Engine::Signal<> OnTokenLoaded;
    void LoadToken();  // anew, in place of the last one

protected:
    void OnInnerEnabled() override;
    void OnRequestStarted() override {}
    void OnRequestStopped() override {}
    void OnRequestSuccess(const Engine::Ref<SeasonTokenConfiguration>& asset) override;
    void OnRequestError() override {}

private:
    friend void Describe(Engine::TypeBuilder<SeasonHuntTokenLoader>& type);

    // Set in content.
    Engine::Vec3 _desiredScale{1.0f, 1.0f, 1.0f};
    bool _useMenuToken = false;
    bool _loadOnEnable = true;

    Engine::Ref<Engine::SceneObject> _currentSeasonToken;
};

/// Shows the token of the present season as a still picture, by the image loader beside it.
class SeasonTokenPicture final : public Engine::Component {
protected:
    void OnEnabled() override;
};

/// Counts the season's tokens in a run, up to the next reward. A count that is full slides out, and the next
/// one comes in.
class SeasonTokenDisplayWidget final : public AbstractAssetLoaderBehavior<SeasonTokenConfiguration> {
public:
    static constexpr char TokenSeparator = '/';
    static constexpr const char* SlideOutAnimation = "TokenSlideOut";
    static constexpr const char* SlideInAnimation = "TokenSlideIn";

    void UpdateSeasonHuntDisplay(bool isPickup);  // at the start of a run, and with each token
    void UpdateToken(const std::string& tokenId);

protected:
    void OnInnerEnabled() override;
    void OnRequestStarted() override {}
    void OnRequestStopped() override {}
    void OnRequestSuccess(const Engine::Ref<SeasonTokenConfiguration>& asset) override;
    void OnRequestError() override;

private:
    friend void Describe(Engine::TypeBuilder<SeasonTokenDisplayWidget>& type);
    void UpdateText(const Meta::SeasonHunt& hunt, bool isPickup, bool afterAnimation, bool timeGated);
    void AnimateDisplay(bool timeGated);
    static Engine::Routine AnimateInOut(Engine::Ref<SeasonTokenDisplayWidget> self, bool timeGated);
    void SetTimeGated(bool gated) const;

    // Set in content. The first two may be none: a still picture stands there then.
    Engine::Ref<Engine::Transform> _seasonHuntTokenParent;
    Engine::Ref<RenderImage> _seasonHuntImage;
    Engine::Ref<Engine::SceneObject> _seasonHuntGroup;  // all of it
    Engine::Ref<Engine::TextLabel> _seasonHuntText;
    Engine::Ref<Engine::CanvasGroup> _progressTextGroup;
    Engine::Ref<Engine::CanvasGroup> _timeGatedGroup;
    Engine::Ref<Engine::ClipPlayer> _animation;
    Engine::Ref<Engine::ClipPlayer> _rotationGlowAnimation;  // may be none
    float _slideOutDelay = 1.0f;                             // seconds
    bool _debug = false;                                     // writes the numbers into the log

    Engine::Ref<Engine::SceneObject> _token;
    std::string _scoreStringBuilder;  // kept, so that tokens make no new texts
};

}  // namespace QARVO::Dunrail
