/*
 * Loads and unloads scenes, and decides when their contents appear. A SceneContext registers
 * itself when it is created and keeps its container inactive until the manager activates it, by
 * scene name or together with all others. LoadAndActivate joins the two steps: it loads a scene
 * beside the others and then activates the contexts that carry its name. A context leaves the list
 * when it is removed.
 */
#include "App/SceneManager.h"

#include "App/AppManagers.h"
#include "Engine/Content/ContentStore.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/World.h"

#include <algorithm>

namespace QARVO::Dunrail {

void SceneContext::OnCreated() { Meta::AppManagers::Scenes().RegisterContext(*this); }
void SceneContext::OnRemoved() { Meta::AppManagers::Scenes().UnregisterContext(*this); }
bool SceneContext::Activate() {
    // The flag is set before the container wakes, so a call made from within that step returns
    // false and doesn't activate it twice.
    if (std::exchange(_activated, true))
        return false;
    _container->SetActive(true);
    return true;
}

void LoadScene::Load() { Engine::Detach(Meta::AppManagers::Scenes().LoadAndActivate(_sceneName)); }

void Describe(Engine::TypeBuilder<SceneContext>& type) {
    type.Base<Engine::Component>().Field<&SceneContext::_container>().Field<&SceneContext::_sceneName>();
}
void Describe(Engine::TypeBuilder<LoadScene>& type) {
    type.Base<Engine::Component>().Field<&LoadScene::_sceneName>().Operation("Load", &LoadScene::Load);
}
static const Engine::Described<SceneContext> sceneContext;
static const Engine::Described<LoadScene> loadScene;

}  // namespace QARVO::Dunrail

namespace QARVO::Dunrail::Meta {

static Engine::Scene& FindLoaded(const std::string& sceneName) {
    for (const auto& scene : Engine::World::Current().Scenes())
        if (scene->Name() == sceneName)
            return *scene;
    throw std::runtime_error("The scene \"" + sceneName + "\" isn't loaded.");
}

// The name is taken by value, because it is still needed after the wait, when the caller's string
// may be gone.
Engine::Task<void> SceneManager::Load(std::string sceneName, LoadSceneMode mode) {
    do  // music that began as an empty clip would end at once
        co_await Engine::NextFrame();
    while (!Engine::ContentStore::Current().IsComplete());
    Engine::World& world = Engine::World::Current();
    // Has to be read before the load, so that the additive case can put it back.
    Engine::Scene& before = world.ActiveScene();
    Engine::Scene& loaded = Engine::ContentStore::Current().LoadScene(sceneName);
    if (mode == LoadSceneMode::Additive)
        world.SetActiveScene(before);  // what is made meanwhile must not end with the new one
    else
        for (std::size_t i = world.Scenes().size(); i-- > 1;)  // the first one holds what survives its scene
            if (world.Scenes()[i].get() != &loaded)
                world.UnloadScene(*world.Scenes()[i]);
}
Engine::Task<void> SceneManager::Unload(std::string sceneName) {
    co_await Engine::NextFrame();
    Engine::World::Current().UnloadScene(FindLoaded(sceneName));
}
Engine::Task<void> SceneManager::LoadAndActivate(std::string sceneName) {
    co_await Load(sceneName, LoadSceneMode::Additive);
    Activate(sceneName);
}

void SceneManager::Activate(const std::string& sceneName) {
    // Goes through a copy, since waking a container can create or remove contexts and so change
    // the list. The name compared is the one stored in the context, so it must be the same as the
    // scene's.
    for (const auto& context : std::vector(_contexts))
        if (context && context->SceneName() == sceneName)
            context->Activate();
}
void SceneManager::ActivateContexts() {
    for (const auto& context : std::vector(_contexts))
        if (context)
            context->Activate();
}
void SceneManager::SetAsActiveScene(const std::string& sceneName) {
    Engine::World::Current().SetActiveScene(FindLoaded(sceneName));
}

void SceneManager::UnregisterContext(SceneContext& context) {
    const auto own = std::ranges::find(_contexts, Engine::Ref<SceneContext>(context));
    // A context that isn't in the list is passed over; erasing keeps the order of the rest.
    if (own != _contexts.end())
        _contexts.erase(own);
}

}  // namespace QARVO::Dunrail::Meta
