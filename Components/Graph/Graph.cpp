/*
 * Owns the nodes and edges of a plain graph and hands out raw pointers to them as interfaces.
 * Deleting matches an object by its address. A deleted node is set aside rather than destroyed,
 * since edges keep raw pointers to their ends; a deleted edge is destroyed at once.
 */
#include "Components/Graph/Graph.h"

#include "Engine/Guid.h"

#include <algorithm>

namespace QARVO::Components::GenericGraphEditor {
namespace {

template <class Wanted, class Owned>
std::vector<Wanted*> AllOf(const std::vector<std::unique_ptr<Owned>>& owned) {
    std::vector<Wanted*> all;
    for (const auto& one : owned)
        all.push_back(one.get());
    return all;
}
template <class Owned, class Wanted>
std::unique_ptr<Owned> TakeOut(std::vector<std::unique_ptr<Owned>>& owned, const Wanted& wanted) {
    const auto found = std::find_if(owned.begin(), owned.end(), [&](const auto& one) { return one.get() == &wanted; });
    if (found == owned.end())
        return nullptr;
    // Ownership has to leave the slot before `erase`, which would otherwise destroy the object.
    std::unique_ptr<Owned> taken = std::move(*found);
    owned.erase(found);
    return taken;
}

}  // namespace

const std::string& LazyId::Get() const {
    if (_id.empty())
        _id = Engine::Guid::New().ToText();
    return _id;
}

std::vector<INode*> GenericGraph::GetNodes() const { return AllOf<INode>(_nodes); }
std::vector<IEdge*> GenericGraph::GetEdges() const { return AllOf<IEdge>(_edges); }
INode* GenericGraph::CreateNode() { return _nodes.emplace_back(std::make_unique<GraphNode>()).get(); }
// False for a node that this graph does not hold, which includes one that was deleted before.
bool GenericGraph::DeleteNode(INode& node) {
    auto taken = TakeOut(_nodes, node);
    if (!taken)
        return false;
    _deletedNodes.push_back(std::move(taken));
    return true;
}
IEdge* GenericGraph::CreateEdge(INode& from, INode& to) {
    auto* const start = dynamic_cast<GraphNode*>(&from);
    auto* const end = dynamic_cast<GraphNode*>(&to);
    return start && end ? _edges.emplace_back(std::make_unique<GraphEdge>(*start, *end)).get() : nullptr;
}
bool GenericGraph::DeleteEdge(IEdge& edge) { return TakeOut(_edges, edge) != nullptr; }

}  // namespace QARVO::Components::GenericGraphEditor
