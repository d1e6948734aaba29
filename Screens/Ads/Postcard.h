#pragma once

#include "Engine/Component.h"

#include <functional>
#include <string>
#include <vector>

namespace Engine {
class Image;
class TextLabel;
}  // namespace Engine

namespace QARVO::Dunrail {

/// The film that the game shows where no ad network does: a place where the player hasn't run yet.
///
/// It lies over the whole game and takes all fingers and keys. Who closes it early earns nothing.
class Postcard final : public Engine::Component {
public:
    using Ended = std::function<void(bool hasEarnedReward)>;

    static void Show(Ended ended);

protected:
    void OnEnabled() override;
    void OnUpdate() override;

private:
    friend void Describe(Engine::TypeBuilder<Postcard>& type);
    void ShowCity(const std::string& id);
    bool IsClosed() const;  // by the player, in this frame

    // Set in content.
    float _duration = 5.0f;  // real seconds: the game below may stand still
    float _zoom = 0.08f;     // by how much the picture grows meanwhile
    Engine::Ref<Engine::Image> _picture;
    Engine::Ref<Engine::TextLabel> _name;
    Engine::Ref<Engine::TextLabel> _line;
    Engine::Ref<Engine::Image> _timeImage;
    Engine::Ref<Engine::SceneObject> _close;
    Engine::Ref<Engine::SceneObject> _cross;
    Engine::Ref<Engine::SceneObject> _check;  // in its place, once the reward is earned

    Ended _ended;
    float _time = 0.0f;
};

}  // namespace QARVO::Dunrail
