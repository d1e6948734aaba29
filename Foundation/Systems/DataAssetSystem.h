#pragma once

#include "Engine/Component.h"
#include "Engine/DataObject.h"

#include <typeindex>
#include <unordered_map>
#include <vector>

namespace QARVO::Common {

/// A service of the run or the screens, held as data: designers wire it into whatever uses it.
class DataAssetSystem : public Engine::DataObject {
public:
    virtual void Initialize() {}  // once, by start-up, in the order of its list

protected:
    void OnCreated() override;
};

/// Where code finds the systems by their exact type. The last registry that came counts.
class SystemProvider final : public Engine::Component {
public:
    static SystemProvider& Instance();  // an empty one before the scene's own exists

    template <class T>
    Engine::Ref<T> GetSystem() const {
        const auto found = _systemDictionary.find(typeid(T));
        return found == _systemDictionary.end() ? Engine::Ref<T>()
                                                : Engine::Ref<T>(dynamic_cast<T*>(found->second.Get()));
    }

protected:
    void OnCreated() override;

private:
    friend void Describe(Engine::TypeBuilder<SystemProvider>& type);

    std::vector<Engine::Ref<DataAssetSystem>> _systems;  // set in content
    std::unordered_map<std::type_index, Engine::Ref<DataAssetSystem>> _systemDictionary;
};

}  // namespace QARVO::Common
