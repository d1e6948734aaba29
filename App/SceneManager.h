#pragma once

#include "Engine/Component.h"
#include "Engine/Task.h"

#include <string>
#include <vector>

namespace QARVO::Dunrail {

/// Holds the contents of a scene back until it is their turn, so that a scene can load behind the current
/// screen.
class SceneContext final : public Engine::Component {
public:
    const std::string& SceneName() const { return _sceneName; }
    bool Activate();  // true the first time

protected:
    void OnCreated() override;
    void OnRemoved() override;

private:
    friend void Describe(Engine::TypeBuilder<SceneContext>& type);

    // Set in content.
    Engine::Ref<Engine::SceneObject> _container;  // stored inactive
    std::string _sceneName;

    bool _activated = false;
};

/// Loads a scene and shows it, for buttons and events.
class LoadScene final : public Engine::Component {
public:
    void Load();

private:
    friend void Describe(Engine::TypeBuilder<LoadScene>& type);

    std::string _sceneName;  // set in content
};

}  // namespace QARVO::Dunrail

namespace QARVO::Dunrail::Meta {

enum class LoadSceneMode { Single, Additive };  // instead of all others, or beside them

/// The scenes that are loaded beside the first one, and when their contents appear. Takes names of scenes; a
/// task fails when there is none of that name.
class SceneManager {
public:
    Engine::Task<void> Load(std::string sceneName, LoadSceneMode mode);
    Engine::Task<void> Unload(std::string sceneName);
    Engine::Task<void> LoadAndActivate(std::string sceneName);
    void Activate(const std::string& sceneName);
    void ActivateContexts();                              // of all loaded scenes
    void SetAsActiveScene(const std::string& sceneName);  // in which new objects appear

    void RegisterContext(SceneContext& context) { _contexts.emplace_back(context); }
    void UnregisterContext(SceneContext& context);

private:
    std::vector<Engine::Ref<SceneContext>> _contexts;  // in the order in which their scenes came
};

}  // namespace QARVO::Dunrail::Meta
