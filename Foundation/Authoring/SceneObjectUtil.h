#pragma once

#include "Engine/SceneObject.h"
#include "Engine/Types.h"

namespace QARVO::Components::Utilities {

/// Nothing uses it yet.
struct SceneObjectUtil {
    /// None without a type or a target. One that had to be added can be hidden from the designers.
    static Engine::Ref<Engine::Component> GetOrAddComponent(const Engine::TypeInfo* type, Engine::SceneObject* target,
                                                            bool willForceHideInInspector);
    template <class T>
    static Engine::Ref<T> GetOrAddComponent(Engine::SceneObject* target, bool willForceHideInInspector = false) {
        const auto component = GetOrAddComponent(&Engine::Types::Of<T>(), target, willForceHideInInspector);
        return Engine::Ref<T>(static_cast<T*>(component.Get()));
    }
};

namespace Components {

/// Shows or hides its object when the scene begins, whatever designers left it at. Nothing uses it yet.
class SetActiveComponent final : public Engine::Component {
protected:
    void OnCreated() override {
        Object().SetActive(_isActiveOnAwake);
        SetEnabled(_isActiveOnAwake);
    }

private:
    friend void Describe(Engine::TypeBuilder<SetActiveComponent>& type);

    bool _isActiveOnAwake = true;  // set in content
};

}  // namespace Components
}  // namespace QARVO::Components::Utilities
