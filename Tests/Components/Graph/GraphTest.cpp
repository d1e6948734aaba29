/*
 * Checks two graphs: a generic one that owns its nodes and edges, and one that keeps an editor's
 * data beside a state machine schematic. The first test links two nodes and then deletes one. The
 * second attaches values to a schematic's node, writes them to JSON and reads them back through a
 * fresh context, with the read placed between BeginDeserialize and EndDeserialize.
 */
#include "Components/Graph/MetaGraph.h"
#include "Components/VisualStateMachine/Schematic.h"

#include "Engine/World.h"

#include <gtest/gtest.h>

namespace QARVO::Components::GenericGraphEditor {
namespace {

using VisualStateMachine::Schematic::StateMachineSchematic;

struct ForeignNode final : INode {
    const std::string& UniqueID() const override { return id; }
    std::string id = "foreign";
};

TEST(Graphs, KeepTheirEdgesWhenANodeGoes) {
    GenericGraph graph;
    INode& a = *graph.CreateNode();
    INode& b = *graph.CreateNode();
    ForeignNode foreign;
    IEdge* const edge = graph.CreateEdge(a, b);
    EXPECT_FALSE(graph.CreateEdge(a, foreign));
    EXPECT_TRUE(graph.DeleteNode(a));
    EXPECT_FALSE(graph.DeleteNode(a));
    // Deleting a node leaves its edges listed, and From() must still reach the node, so the node
    // object has to outlive its removal.
    EXPECT_EQ(graph.GetEdges(), std::vector{edge});
    EXPECT_EQ(edge->From()->UniqueID(), a.UniqueID());
}

TEST(Graphs, KeepAnEditorsDataBesideThem) {
    const Engine::World world;
    const auto schematic = std::make_shared<StateMachineSchematic>();
    MetaGraph meta(schematic);
    INode& first = *schematic->GetNodes()[0];
    EXPECT_EQ(&meta.AddMetaForNode(first), meta.GetMeta(first));
    meta.GetMeta(first)->data.Set("place", Engine::Vec2{3, 4});
    meta.GetMeta(first)->data.Set("folded", true);

    MetaGraphSerializer<StateMachineSchematic> serializer;
    auto context = StateMachineSchematic::GetFreshJsonContext({});
    const auto json = serializer.Serialize(&meta, context);
    auto fresh = StateMachineSchematic::GetFreshJsonContext({});
    fresh.BeginDeserialize();
    const auto read = std::static_pointer_cast<MetaGraph>(serializer.Deserialize(json.get(), fresh));
    fresh.EndDeserialize();

    const DataStore& data = read->GetMeta(*read->reader->GetNodes()[0])->data;
    EXPECT_EQ(*data.Get<Engine::Vec2>("place"), (Engine::Vec2{3, 4}));
    // Get throws for a value of another type, GetOrDefault falls back to 0, and a key that was
    // never set gives an empty result.
    EXPECT_THROW(data.Get<int>("folded"), Engine::CastException);
    EXPECT_EQ(data.GetOrDefault<int>("folded"), 0);
    EXPECT_FALSE(data.Get<int>("size"));
}

}  // namespace
}  // namespace QARVO::Components::GenericGraphEditor
