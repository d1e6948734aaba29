/*
 * Holds one chunk or one section to try out, each in a manager component that is found in the
 * scenes or created on first use. RouteGenerationSystem fetches both managers and reads their
 * assets while it builds a track. A null asset means that there is no trial.
 */
#pragma once

#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "RunnerCore/Track/Sections/SectionConfig.h"

namespace QARVO::Dunrail {

/// Lets one try out what one builds: the run then consists of nothing but this.
class QuickPlayManager : public Engine::Component {
public:
    virtual bool TryAssignFromObject(const Engine::Ref<Engine::EngineObject>& asset) = 0;
    virtual bool IsAssignaleFromObject(const Engine::Ref<Engine::EngineObject>& asset) const = 0;

protected:
    // The choice has to outlast a change of scene, or the next run would no longer find it.
    void OnCreated() override { Object().SurviveSceneLoads(); }
};

template <class T, class TSelf>
class QuickPlayManagerOf : public QuickPlayManager {
public:
    const Engine::Ref<T>& QuickPlayAsset() const { return _asset; }

    /// The asset itself, or the object that carries it. An object that carries none ends the trial.
    bool TryAssignFromObject(const Engine::Ref<Engine::EngineObject>& asset) override {
        const Engine::Ref<T> wanted = Read(asset);
        const bool mayCarry =
            std::is_base_of_v<Engine::Component, T> && dynamic_cast<const Engine::SceneObject*>(asset.Get());
        // True means that the asset changed. The same asset again, or something unsuitable that is
        // no scene object, leaves the trial as it is.
        if (wanted == _asset || (!wanted && !mayCarry))
            return false;
        _asset = wanted;
        return true;
    }
    bool IsAssignaleFromObject(const Engine::Ref<Engine::EngineObject>& asset) const override {
        return static_cast<bool>(Read(asset));
    }

    // Searches before it creates, so repeated calls share one manager for each asset type.
    static TSelf& GetOrCreateInstance() {
        if (const auto found = Engine::FindInScenes<TSelf>())
            return *found;
        return Engine::CreateObject("QuickPlay_" + std::string(GetAssetType().ShortName()))
            .template AddComponent<TSelf>();
    }
    static void CreateInstance() { GetOrCreateInstance(); }
    static const Engine::TypeInfo& GetAssetType() { return Engine::Types::Of<T>(); }
    // Replaces the asset without the checks of TryAssignFromObject, so null ends the trial.
    static void SetAsset(const Engine::Ref<T>& asset) { GetOrCreateInstance()._asset = asset; }

private:
    static Engine::Ref<T> Read(const Engine::Ref<Engine::EngineObject>& asset) {
        if (const auto* object = dynamic_cast<const Engine::SceneObject*>(asset.Get()))
            return object->Find<T>();
        return dynamic_cast<T*>(asset.Get());
    }

    Engine::Ref<T> _asset;
};

class QuickPlayChunkManager final : public QuickPlayManagerOf<Chunk, QuickPlayChunkManager> {};
class QuickPlaySectionConfigManager final : public QuickPlayManagerOf<SectionConfig, QuickPlaySectionConfigManager> {};

}  // namespace QARVO::Dunrail
