#pragma once

#include "Engine/Component.h"
#include "Engine/Event.h"
#include "Foundation/DeviceRating/DeviceQualityConfig.h"

namespace QARVO::Common::DeviceRating {

class DeviceRatingSystem;

/// Switches something on or off by what the device may do for its looks.
class DeviceQualityFeatureController : public Engine::Component {
public:
    static Engine::Signal<>& OnRefreshState();
    static void RaiseRefreshEvent() { OnRefreshState().Raise(); }

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnReady() override;

    virtual void EnableFeature() = 0;
    virtual void DisableFeature() = 0;

private:
    friend void Describe(Engine::TypeBuilder<DeviceQualityFeatureController>& type);
    void FetchAndUpdate();
    void Update();

    Features _toCheck = Features::None;  // set in content: any one of them is enough
    Engine::Ref<DeviceRatingSystem> _deviceRatingSystem;
};

/// The same for several features, each of which is on or off by itself.
class DeviceQualityMultiFeatureController : public Engine::Component {
protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnReady() override;

    virtual void EnableFeatures(const std::vector<Features>& features) = 0;
    virtual void DisableFeatures(const std::vector<Features>& features) = 0;

private:
    friend void Describe(Engine::TypeBuilder<DeviceQualityMultiFeatureController>& type);
    void FetchAndUpdate();
    void Update();

    std::vector<Features> _toCheck;  // set in content
    Engine::Ref<DeviceRatingSystem> _deviceRatingSystem;
};

/// Shows its object only where a feature is available.
class QualitySceneObjectToggler final : public DeviceQualityFeatureController {
protected:
    void EnableFeature() override;
    void DisableFeature() override;
};

/// Shows one set of objects where a feature is available, and another where it isn't.
class AdvancedQualitySceneObjectToggler final : public DeviceQualityFeatureController {
protected:
    void EnableFeature() override;
    void DisableFeature() override;

private:
    friend void Describe(Engine::TypeBuilder<AdvancedQualitySceneObjectToggler>& type);

    // Set in content.
    std::vector<Engine::Ref<Engine::SceneObject>> _activeObjectsWhenEnabled;
    std::vector<Engine::Ref<Engine::SceneObject>> _activeObjectsWhenDisabled;
};

}  // namespace QARVO::Common::DeviceRating
