/*
 * Answers which layers stop or notice each other. Enabling a layer table turns its lists of names
 * into one 32-bit word a layer, kept per world, and the questions by name or number read only that
 * copy.
 */
#include "Engine/Layers.h"

#include "Engine/PerWorld.h"
#include "Engine/Platform/Log.h"

#include <array>

namespace Engine {

namespace {

/// The table as bits: physics asks it for every pair of colliders that come near.
struct LayerBits {
    std::vector<std::string> names;
    std::array<std::uint32_t, 32> solid{};
    std::array<std::uint32_t, 32> triggers{};
};
PerWorld<LayerBits> bits;

// An unknown name is logged and adds no bit, so the rest of the table still counts.
std::uint32_t BitOf(std::string_view name) {
    const int index = LayerIndex(name);
    if (index < 0)
        LogError("The layer table names a layer \"" + std::string(name) + "\" that it doesn't have.");
    return index < 0 ? 0u : 1u << index;
}

}  // namespace

void LayerTable::OnEnabled() {
    *bits = {};
    // All names go in first, because BitOf() searches them and a layer may name one that comes
    // later.
    for (const Layer& layer : layers)
        bits->names.push_back(layer.name);
    for (std::size_t i = 0; i < std::min<std::size_t>(layers.size(), 32); ++i) {
        for (const std::string& other : layers[i].solid)
            bits->solid[i] |= BitOf(other);
        // Noticing is made mutual: if layer 1 lists layer 3, word 1 gets bit 3 and word 3 gets bit
        // 1. Solidity above stays one-way.
        for (const std::string& other : layers[i].triggers) {
            bits->triggers[i] |= BitOf(other);
            if (const int index = LayerIndex(other); index >= 0)
                bits->triggers[index] |= 1u << i;
        }
    }
}

int LayerIndex(std::string_view name) {
    const auto& names = bits->names;
    const auto found = std::find(names.begin(), names.end(), name);
    return found == names.end() ? -1 : static_cast<int>(found - names.begin());
}

// Layers 0 and 2 give 5. Unknown names are left out without a message.
int LayerMask(std::initializer_list<std::string_view> names) {
    std::uint32_t mask = 0;
    for (const std::string_view name : names)
        if (const int index = LayerIndex(name); index >= 0)
            mask |= 1u << (index & 31);
    return mask;
}

// The order of the arguments matters here. Masking with 31 keeps the index inside the array, so 33
// reads as 1.
bool IsSolidFor(int capsuleLayer, int otherLayer) { return bits->solid[capsuleLayer & 31] >> (otherLayer & 31) & 1u; }

bool NoticeEachOther(int layer, int otherLayer) { return bits->triggers[layer & 31] >> (otherLayer & 31) & 1u; }

static void Describe(TypeBuilder<Layer>& type) {
    type.Field<&Layer::name>().Field<&Layer::solid>().Field<&Layer::triggers>();
}
static const Described<Layer> layer;

void Describe(TypeBuilder<LayerTable>& type) { type.Base<DataObject>().Field<&LayerTable::layers>(); }
static const Described<LayerTable> layerTable;

}  // namespace Engine
