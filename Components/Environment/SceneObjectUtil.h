#pragma once

#include "Engine/SceneObject.h"

namespace QARVO::Components::Utilities {

struct SceneObjectUtil {
    /// None without a type or a target. One that had to be added can be hidden from the designers.
    static Engine::Ref<Engine::Component> GetOrAddComponent(const Engine::TypeInfo* type,
                                                            Engine::SceneObject* target,
                                                            bool willForceHideInInspector);
    template <class T>
    static Engine::Ref<T> GetOrAddComponent(Engine::SceneObject* target,
                                            bool willForceHideInInspector = false) {
        if (!target)
            return {};
        if (const Engine::Ref<T> present = target->Find<T>())
            return present;
        T& added = target->AddComponent<T>();
        if (willForceHideInInspector)
            added.SetHideFlags(Engine::HideFlags::HideInInspector);
        return added;
    }
};

namespace Components {

/// Shows or hides its object when the scene begins, whatever designers left it at.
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
