#pragma once

#include <memory>
#include <string>
#include <vector>

/// Any graph of nodes and edges, as an editor sees it.
namespace QARVO::Components::GenericGraphEditor {

struct INode {
    virtual ~INode() = default;
    virtual const std::string& UniqueID() const = 0;
};
struct IEdge {
    virtual ~IEdge() = default;
    virtual const std::string& UniqueID() const = 0;
    virtual INode* From() const = 0;
    virtual INode* To() const = 0;
};
struct IGraphReader {
    virtual ~IGraphReader() = default;
    virtual std::vector<INode*> GetNodes() const = 0;
    virtual std::vector<IEdge*> GetEdges() const = 0;
};
struct IGraphWriter {
    virtual ~IGraphWriter() = default;
    virtual INode* CreateNode() = 0;  // none when the graph refuses
    virtual bool DeleteNode(INode& node) = 0;
    virtual IEdge* CreateEdge(INode& from, INode& to) = 0;
    virtual bool DeleteEdge(IEdge& edge) = 0;
};
struct IRestrictedGraphWriter {
    virtual ~IRestrictedGraphWriter() = default;
    virtual bool CanCreateNode() const = 0;
    virtual bool CanCreateEdge(const INode& from, const INode& to) const = 0;
    virtual bool CanDeleteNode(const INode& node) const = 0;
    virtual bool CanDeleteEdge(const IEdge& edge) const = 0;
};

/// An id that is made when somebody first asks for it.
class LazyId {
public:
    const std::string& Get() const;

private:
    mutable std::string _id;
};

class GraphNode final : public INode {
public:
    const std::string& UniqueID() const override { return _uniqueId.Get(); }

private:
    LazyId _uniqueId;
};

class GraphEdge final : public IEdge {
public:
    GraphEdge(GraphNode& from, GraphNode& to) : _from(&from), _to(&to) {}
    const std::string& UniqueID() const override { return _uniqueId.Get(); }
    INode* From() const override { return _from; }
    INode* To() const override { return _to; }

private:
    LazyId _uniqueId;
    GraphNode* _from;
    GraphNode* _to;
};

/// A graph that is nothing but its nodes and edges. Edges of a deleted node stay, and so does the node's
/// place.
class GenericGraph final : public IGraphReader, public IGraphWriter {
public:
    std::vector<INode*> GetNodes() const override;
    std::vector<IEdge*> GetEdges() const override;
    INode* CreateNode() override;
    bool DeleteNode(INode& node) override;
    IEdge* CreateEdge(INode& from, INode& to) override;  // none unless both are nodes of this kind
    bool DeleteEdge(IEdge& edge) override;

private:
    std::vector<std::unique_ptr<GraphNode>> _nodes;
    std::vector<std::unique_ptr<GraphNode>> _deletedNodes;  // edges may still name them
    std::vector<std::unique_ptr<GraphEdge>> _edges;
};

}  // namespace QARVO::Components::GenericGraphEditor
