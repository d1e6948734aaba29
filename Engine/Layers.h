#pragma once

#include "Engine/DataObject.h"

#include <initializer_list>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

template <class T>
class TypeBuilder;

/// One kind of scene object, as physics and cameras tell them apart.
struct Layer {
    std::string name;
    std::vector<std::string> solid;     // layers that stop a capsule on this one
    std::vector<std::string> triggers;  // layers whose volumes notice this one, and are noticed by it
};

/// The layers of the game, in the order of their numbers. Content has one such object.
class LayerTable final : public DataObject {
public:
    std::vector<Layer> layers;

protected:
    void OnEnabled() override;

private:
    friend void Describe(TypeBuilder<LayerTable>& type);
};

int LayerIndex(std::string_view name);  // -1 when there is none
int LayerMask(std::initializer_list<std::string_view> names);
bool IsSolidFor(int capsuleLayer, int otherLayer);
bool NoticeEachOther(int layer, int otherLayer);

}  // namespace Engine
