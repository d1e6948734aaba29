/*
 * Attaches editor data to the nodes of a graph and carries it to and from JSON as one extra member
 * beside the graph's own. That member holds a list of node entries, and each entry holds an id and
 * a store of fields. In memory an entry is tied to its node by address, in the text by id, so
 * ReadMetaInfo has to match ids before GetMeta can find what was read.
 */
#include "Components/Graph/MetaGraph.h"

#include "Components/Graph/SerializedField.h"
#include "Components/VisualStateMachine/SchematicJson.h"

#include <algorithm>

namespace QARVO::Components::GenericGraphEditor {
namespace {

constexpr const char *InfoMember = "meta_graph_info", *NodesMember = "nodes";

/// The converter for field records: the context's own, which may know engine objects, or a plain one.
Json::JsonCustomSerializer& FieldSerializer(const Json::JsonContext& context) {
    static VisualStateMachine::Schematic::SerializedFieldSerializer plain({});
    const bool hasOwn = context.CustomSerializers && context.CustomSerializers->HasSerializer(typeid(SerializedField));
    return hasOwn ? context.CustomSerializers->Of(typeid(SerializedField)) : plain;
}

}  // namespace

// Walks `reader` and not `setup`, which the move into the other constructor has already emptied.
MetaGraph::MetaGraph(std::shared_ptr<IGraphReader> setup) : MetaGraph(std::move(setup), {}) {
    for (INode* node : reader->GetNodes())
        AddMetaForNode(*node);
}
// `writer` is cast from `reader`, so `reader` must stay declared before it in the class. For a
// graph that can only be read, `writer` is null.
MetaGraph::MetaGraph(std::shared_ptr<IGraphReader> graph, std::vector<std::shared_ptr<MetaNode>> entries)
    : reader(std::move(graph)), writer(dynamic_cast<IGraphWriter*>(reader.get())), nodes(std::move(entries)) {}

// Entries are held by `shared_ptr`, so the returned reference stays good when the list grows.
MetaNode& MetaGraph::AddMetaForNode(INode& node) {
    if (MetaNode* known = GetMeta(node))
        return *known;
    nodes.push_back(std::make_shared<MetaNode>());
    nodes.back()->node = &node;
    return *nodes.back();
}
void MetaGraph::DeleteMetaForNode(const INode& node) {
    std::erase_if(nodes, [&](const auto& entry) { return entry->node == &node; });
}
MetaNode* MetaGraph::GetMeta(const INode& node) const {
    const auto found =
        std::find_if(nodes.begin(), nodes.end(), [&](const auto& entry) { return entry->node == &node; });
    return found == nodes.end() ? nullptr : found->get();
}

std::shared_ptr<void> DataStoreSerializer::Deserialize(const Json::JsonDict* json, Json::JsonContext& context) {
    auto store = std::make_shared<DataStore>();
    if (json)
        for (const auto& [key, member] : *json) {
            const auto field = std::static_pointer_cast<SerializedField>(
                FieldSerializer(context).Deserialize(member.Dict().get(), context));
            // A member that yields no type or no value is left out of the store; the others are
            // still read.
            if (field && field->type && field->value)
                store->Set(key, {field->type, field->value});
        }
    // Never null, even for null input: MetaNodeSerializer relies on that when it copies the store.
    return store;
}
std::shared_ptr<Json::JsonDict> DataStoreSerializer::Serialize(const void* object, Json::JsonContext& context) {
    auto json = std::make_shared<Json::JsonDict>();
    for (const auto& [key, entry] : *static_cast<const DataStore*>(object)) {
        SerializedField field;
        field.id = key;
        field.type = entry.type;
        field.value = entry.value;
        json->Set(key, FieldSerializer(context).Serialize(&field, context));
    }
    return json;
}

std::shared_ptr<void> MetaNodeSerializer::Deserialize(const Json::JsonDict* json, Json::JsonContext& context) {
    if (!json)
        return nullptr;
    auto node = std::make_shared<MetaNode>();
    // `node` stays null here; ReadMetaInfo, which has the graph, fills it in.
    node->nodeId = json->GetString("id").value_or("");
    const auto data = json->GetDict("data");
    node->data = *std::static_pointer_cast<DataStore>(DataStoreSerializer().Deserialize(data.get(), context));
    return node;
}
std::shared_ptr<Json::JsonDict> MetaNodeSerializer::Serialize(const void* object, Json::JsonContext& context) {
    const auto& node = *static_cast<const MetaNode*>(object);
    auto json = std::make_shared<Json::JsonDict>();
    // An entry without a node is written with the id it was read with, so its data outlasts a read
    // and a write.
    json->Set("id", node.node ? node.node->UniqueID() : node.nodeId);
    json->Set("data", DataStoreSerializer().Serialize(&node.data, context));
    return json;
}

std::shared_ptr<MetaGraph> ReadMetaInfo(std::shared_ptr<IGraphReader> graph, const Json::JsonDict& json,
                                        Json::JsonContext& context) {
    const auto info = json.GetDict(InfoMember);
    if (info->Count() == 0)
        return std::make_shared<MetaGraph>(std::move(graph));
    std::vector<std::shared_ptr<MetaNode>> entries;
    const auto stored = info->GetList(NodesMember);
    for (const Engine::Value& entry : *stored)
        if (auto read =
                std::static_pointer_cast<MetaNode>(MetaNodeSerializer().Deserialize(entry.Dict().get(), context)))
            entries.push_back(std::move(read));

    auto meta = std::make_shared<MetaGraph>(std::move(graph), std::move(entries));
    // Stored ids a and b and graph nodes b and c give three entries: b's is tied to its node, c
    // gets an empty one, and a keeps its data without a node. The ids must be matched before
    // AddMetaForNode is called, or it would not find b's entry and would add a second one.
    for (INode* node : meta->reader->GetNodes()) {
        for (const auto& entry : meta->nodes)
            if (entry->nodeId == node->UniqueID())
                entry->node = node;
        meta->AddMetaForNode(*node);  // for nodes that came later than the data
    }
    return meta;
}
void WriteMetaInfo(const MetaGraph& meta, Json::JsonDict& json, Json::JsonContext& context) {
    auto nodes = std::make_shared<Json::JsonList>();
    for (const auto& entry : meta.nodes)
        nodes->Add(MetaNodeSerializer().Serialize(entry.get(), context));
    json.GetOrCreateDict(InfoMember)->Set(NodesMember, nodes);
}

}  // namespace QARVO::Components::GenericGraphEditor
