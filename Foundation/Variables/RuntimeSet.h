#pragma once

#include "Engine/Component.h"
#include "Engine/DataObject.h"
#include "Foundation/Collections/ListExtensions.h"

#include <algorithm>
#include <vector>

namespace QARVO::Common {

/// Collects the living things of one kind, in the order in which they came.
template <class T>
class RuntimeSet : public Engine::DataObject {
public:
    int Count() const { return static_cast<int>(_elements.size()); }
    const std::vector<T>& Elements() const { return _elements; }  // the live list
    void Add(T element) { AddOnce(_elements, std::move(element)); }
    void Remove(const T& element) {
        if (const auto found = std::find(_elements.begin(), _elements.end(), element); found != _elements.end())
            _elements.erase(found);
    }

private:
    std::vector<T> _elements;
};
/// Collects objects of scenes. Nothing uses it yet.
class SceneObjectRuntimeSet final : public RuntimeSet<Engine::Ref<Engine::SceneObject>> {};

/// Keeps its object in a set while it is enabled. Nothing uses it yet.
class SceneObjectRuntimeSetElement final : public Engine::Component {
protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend void Describe(Engine::TypeBuilder<SceneObjectRuntimeSetElement>& type);

    Engine::Ref<SceneObjectRuntimeSet> _runtimeSet;  // set in content
};

}  // namespace QARVO::Common
