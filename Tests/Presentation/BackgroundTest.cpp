/*
 * Checks how a layer of the background fills the horizon with pieces, moves them and brings them
 * round again. Piece makes a template of a known width, and Layer hands such pieces to the
 * controller and prepares it for a horizon from -300 to 300. The tests then read the positions and
 * the activity of the objects made from them.
 */
#include "Presentation/Theme/Background.h"

#include "Engine/Rendering/Material.h"
#include "Engine/Rendering/Mesh.h"
#include "Engine/Rendering/MeshRenderer.h"
#include "Engine/SceneObject.h"
#include "Tests/TestWorld.h"

namespace QARVO::Dunrail {
namespace {

class BackgroundTest : public testing::Test {
protected:
    Engine::Ref<BackgroundLayerObject> Piece(const std::string& name, float width) {
        Engine::MeshData data;
        // Two corners are enough, because only the bounds matter: the first stays at the origin,
        // the second sets the width.
        data.vertices.resize(2);
        data.vertices[1].position = {width, 1, 1};
        auto& mesh = Engine::Mesh::Create(name);
        mesh.SetData(std::move(data));
        Engine::SceneObject& object = world.CreateTemplate(name);
        object.AddComponent<Engine::MeshFilter>().SetMesh(mesh);
        auto& renderer = object.AddComponent<Engine::MeshRenderer>();
        auto& piece = object.AddComponent<BackgroundLayerObject>();
        TestWorld::Fill(piece, {{"_renderer", Engine::Ref<Engine::Renderer>(renderer)}});
        return piece;
    }
    std::unique_ptr<BackgroundLayerController> Layer(BgLayerStyle style, float speed,
                                                     std::vector<Engine::Ref<BackgroundLayerObject>> pieces) {
        auto made = BackgroundLayerController::CreateLayerController(
            backdrop, {std::move(pieces), style, speed, {}, {}}, material);
        // No controller is made for a layer without pieces, so the result may be null, which a
        // test below relies on.
        if (made)
            made->Prepare({-300, 300});
        return made;
    }

    // Declared first, since the two members below are created while this world exists.
    TestWorld world;
    Engine::Transform& backdrop = Engine::CreateObject("Backdrop").GetTransform();
    Engine::Material& material = world.CreateData<Engine::Material>("Flat");
};

TEST_F(BackgroundTest, FillsTheHorizonFromEdgeToEdgeAndGoesRound) {
    const auto layer = Layer(BgLayerStyle::FillSequential, 1.0f, {Piece("A", 100), Piece("B", 100), Piece("C", 100)});
    std::string order;
    for (const auto& object : layer->Objects())
        order += object->Name();
    // The horizon is 600 wide and the three pieces take 300, so the row is laid twice. The middles
    // start at -300 + 50 = -250.
    EXPECT_EQ(order, "ABCABC");
    const auto x = [&](std::size_t i) { return layer->Objects()[i]->GetTransform().LocalPosition().x; };
    EXPECT_EQ(x(0), -250.0f);
    EXPECT_EQ(x(5), 250.0f);

    layer->Update(60.0f);
    // All move by 60. The last would be at 310, beyond the edge, and comes back 600 further left
    // at -290.
    EXPECT_EQ(x(0), -190.0f);
    EXPECT_EQ(x(5), -290.0f);
}

TEST_F(BackgroundTest, APieceWithoutWidthIsLeftOut) {
    // Three hills of 200 fill the 600. The piece without width would never fill anything, and if
    // it is the only one the layer exists but stays empty.
    EXPECT_EQ(Layer(BgLayerStyle::FillRandom, 0.0f, {Piece("Nothing", 0), Piece("Hill", 200)})->Objects().size(), 3u);
    EXPECT_TRUE(Layer(BgLayerStyle::FillRandom, 0.0f, {Piece("None", 0)})->Objects().empty());
    EXPECT_FALSE(Layer(BgLayerStyle::SingleSequential, 0.0f, {}));
}

TEST_F(BackgroundTest, ShowsOneAtATime) {
    const auto layer = Layer(BgLayerStyle::SingleRandom, 1.0f, {Piece("Ship", 10), Piece("Balloon", 10)});
    const auto shown = [&] {
        int count = 0;
        for (const auto& object : layer->Objects())
            count += object->Object().IsActive();
        return count;
    };
    EXPECT_EQ(shown(), 1);
    // The layer has moved 350 units by now, and still exactly one of its objects is active.
    layer->Update(350.0f);
    EXPECT_EQ(shown(), 1);
}

}  // namespace
}  // namespace QARVO::Dunrail
