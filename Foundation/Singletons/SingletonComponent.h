#pragma once

#include "Engine/Application.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"

#include <string>

namespace QARVO::Components::Utilities {

/// Marks a singleton that is made from a template: its path among the resources, without an ending.
struct TemplatePathAttribute : Engine::Marker {
    explicit TemplatePathAttribute(std::string path) : Path(std::move(path)) {}
    std::string Path;
};

/// What all scene singletons have in common, whatever their class.
class SingletonComponentBase : public Engine::Component {
public:
    /// For `CreatedAt`, in the description of every singleton: the scene's own copy must exist before others
    /// ask for one, or they would make another and lose what they told it.
    static constexpr int CreationOrder = -80;

    int ID() const;  // the instance id of its transform
    bool IsDestroyed() const { return _isDestroyed; }
    bool IsInitialized() const { return _isInitialized; }
    virtual Engine::Ref<SingletonComponentBase> GetInstance() const = 0;

    /// Those made on demand are hidden, unless their class overrides this.
    virtual bool IsSavedInHierarchy() const;
    virtual void SetSavedInHierarchy(bool isSaved);

    std::string ToString() const;

    /// None when there is no such template.
    static Engine::SceneObject* InstantiateSceneObjectFromPath(std::string_view path);

protected:
    using Slot = Engine::Ref<SingletonComponentBase>;

    virtual void SubclassInitialize() {}  // once, right after this copy has become the instance or lost to it
    virtual Slot& InstanceSlot() const = 0;

    void OnCreated() override { BaseInitialization(); }
    void OnRemoved() override;

    void BaseInitialization();
    static void Write(Slot& slot, const Slot& value);
    static void Make(Slot& slot, const Engine::TypeInfo& type, Slot (*construct)());

private:
    friend class SingletonComponentManager;
    void TakeSlot();

    bool _isDestroyed = false;
    bool _isInitialized = false;
    bool _isSingletonInitializing = false;
};

/// A scene component of which the game keeps one, beyond the end of scenes. It is made when it is first asked
/// for.
///
/// Of two copies the newer one stays, unless the older one belongs to a scene and the newer one was made on
/// demand.
template <class T>
class SingletonComponent : public SingletonComponentBase {
public:
    /// None when it could not be made, and when the game is quitting and it is gone.
    static Engine::Ref<T> Instance() {
        if (!_instance && !Engine::Application::IsQuitting())
            Make(_instance, Engine::Types::Of<T>(), [] { return Slot(T::Construct()); });
        T* const instance = static_cast<T*>(_instance.Get());
        if (instance)
            static_cast<SingletonComponent*>(instance)->BaseInitialization();
        return instance;
    }
    static Engine::Ref<T> Instantiate() { return Instance(); }
    static bool IsInstantiated() { return static_cast<bool>(_instance); }

    static Engine::Ref<T> InstantiateFromPath(std::string_view path) {
        Engine::SceneObject* const object = InstantiateSceneObjectFromPath(path);
        return object ? object->Find<T>(Engine::Scope::WholeTree) : Engine::Ref<T>();
    }
    static const TemplatePathAttribute* GetTemplatePathAttribute() {
        return Engine::Types::Of<T>().markers.template Find<TemplatePathAttribute>();
    }
    static bool HasTemplatePathAttribute() { return GetTemplatePathAttribute(); }

    /// A class that is made in another way has a `Construct` of its own.
    static T* Construct() {
        return &Engine::CreateObject(std::string(Engine::Types::Of<T>().ShortName())).template AddComponent<T>();
    }

    Engine::Ref<SingletonComponentBase> GetInstance() const override { return Instance(); }

protected:
    static void SetInstance(const Engine::Ref<T>& value) { Write(_instance, value); }

private:
    Slot& InstanceSlot() const override { return _instance; }

    static inline Slot _instance;
};

}  // namespace QARVO::Components::Utilities
