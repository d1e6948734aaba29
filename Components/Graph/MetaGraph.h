#pragma once

#include "Components/Graph/Graph.h"
#include "Components/Json/JsonReflectionParser.h"

#include "Engine/Types.h"

namespace QARVO::Components::GenericGraphEditor {

/// Values of any described type under names, in the order in which they came.
class DataStore {
public:
    struct Entry {
        const Engine::TypeInfo* type = nullptr;
        std::shared_ptr<void> value;
    };

    template <class T>
    void Set(const std::string& key, T value) {
        _store.Set(key, {&Engine::Types::Of<T>(), std::make_shared<T>(std::move(value))});
    }
    void Set(const std::string& key, Entry entry) { _store.Set(key, std::move(entry)); }

    /// None when the key is absent; a value of another type is an error.
    template <class T>
    const T* Get(const std::string& key) const {
        const Entry* entry = _store.Find(key);
        if (entry && entry->type != &Engine::Types::Of<T>())
            throw Engine::CastException("\"" + key + "\" is a " + entry->type->name);
        return entry ? static_cast<const T*>(entry->value.get()) : nullptr;
    }
    template <class T>
    T GetOrDefault(const std::string& key) const {
        const Entry* entry = _store.Find(key);
        return entry && entry->type == &Engine::Types::Of<T>() ? *static_cast<const T*>(entry->value.get()) : T();
    }
    bool Contains(const std::string& key) const { return _store.Contains(key); }
    auto begin() const { return _store.begin(); }
    auto end() const { return _store.end(); }

private:
    Engine::OrderedMap<std::string, Entry> _store;
};

/// What an editor remembers of one node.
struct MetaNode {
    INode* node = nullptr;
    DataStore data;
    std::string nodeId;  // as read; the node is found again by it
};

/// Keeps an editor's data beside a graph, without touching the graph.
class MetaGraph {
public:
    explicit MetaGraph(std::shared_ptr<IGraphReader> setup);  // with an empty entry for each node
    MetaGraph(std::shared_ptr<IGraphReader> graph, std::vector<std::shared_ptr<MetaNode>> entries);

    MetaNode& AddMetaForNode(INode& node);  // the one there is, or a new one
    void DeleteMetaForNode(const INode& node);
    MetaNode* GetMeta(const INode& node) const;

    std::shared_ptr<IGraphReader> reader;
    IGraphWriter* writer = nullptr;  // the same graph, when it can be written
    std::vector<std::shared_ptr<MetaNode>> nodes;
};

/// A store as one member for each key, a field record each.
class DataStoreSerializer final : public Json::JsonCustomSerializer {
public:
    std::shared_ptr<void> Deserialize(const Json::JsonDict* json, Json::JsonContext& context) override;
    std::shared_ptr<Json::JsonDict> Serialize(const void* store, Json::JsonContext& context) override;
};
class MetaNodeSerializer final : public Json::JsonCustomSerializer {
public:
    std::shared_ptr<void> Deserialize(const Json::JsonDict* json, Json::JsonContext& context) override;
    std::shared_ptr<Json::JsonDict> Serialize(const void* node, Json::JsonContext& context) override;
};

std::shared_ptr<MetaGraph> ReadMetaInfo(std::shared_ptr<IGraphReader> graph, const Json::JsonDict& json,
                                        Json::JsonContext& context);
void WriteMetaInfo(const MetaGraph& meta, Json::JsonDict& json, Json::JsonContext& context);

/// A meta graph as the JSON of its graph, which is a `T`, with the editor's data in one more member.
template <class T>
class MetaGraphSerializer final : public Json::JsonCustomSerializer {
public:
    std::shared_ptr<void> Deserialize(const Json::JsonDict* json, Json::JsonContext& context) override {
        if (!json)
            return nullptr;
        using Parser = Json::Internal::JsonReflectionParser;
        auto graph = std::static_pointer_cast<T>(Parser::ReflectionDeserialize(Engine::Types::Of<T>(), *json, context));
        return ReadMetaInfo(graph, *json, context);
    }
    std::shared_ptr<Json::JsonDict> Serialize(const void* object, Json::JsonContext& context) override {
        const auto& meta = *static_cast<const MetaGraph*>(object);
        const T& graph = dynamic_cast<const T&>(*meta.reader);
        using Parser = Json::Internal::JsonReflectionParser;
        auto json = Parser::ReflectionSerialize(Engine::Types::Of<T>(), &graph, context);
        WriteMetaInfo(meta, *json, context);
        return json;
    }
};

}  // namespace QARVO::Components::GenericGraphEditor
