/*
 * Checks a lookup that also remembers a miss, and components of which only one may live.
 */
#include "Foundation/Systems/LastingSingletons.h"
#include "Foundation/Systems/Session.h"
#include "Tests/TestWorld.h"

namespace QARVO::Dunrail {
namespace {

struct Fact {
    virtual ~Fact() = default;
};
struct Weather : Fact {};

class Mayor final : public Singletons::SingletonComponent<Mayor> {
public:
    void Initialize() override { ++Inaugurations; }
    // Nothing sets this back, so the expected count of 1 holds while no other test adds a Mayor.
    static inline int Inaugurations = 0;
};
void Describe(Engine::TypeBuilder<Mayor>& type) { type.Base<Engine::Component>(); }
const Engine::Described<Mayor> mayor;

TEST(Context, RemembersThatThereIsNone) {
    Common::Context<Fact> context;
    std::shared_ptr<Weather> weather;
    EXPECT_FALSE(context.TryGet(weather));

    // Finding nothing here stores the absence: afterwards TryGet succeeds with an empty pointer,
    // and GetOrCreate gives back nothing instead of a new Weather.
    EXPECT_FALSE(context.GetOrDefault<Weather>());

    EXPECT_TRUE(context.TryGet(weather));
    EXPECT_FALSE(context.GetOrCreate<Weather>([] { return std::make_shared<Weather>(); }));
}

TEST(SingletonInScenes, OfTwoCopiesTheFirstStays) {
    TestWorld world;
    // A Ref to a destroyed object tests false, which is how the test sees which copy had to go.
    const Engine::Ref first = world.Spawn<Common::SingletonInScenes>("First").Object();
    const Engine::Ref second = world.Spawn<Common::SingletonInScenes>("Second").Object();
    EXPECT_TRUE(first);
    EXPECT_FALSE(second);
}

TEST(SingletonComponent, OnlyTheOneThatStaysIsInitialized) {
    TestWorld world;
    Engine::SceneObject& town = world.CreateObject("Town");
    const Engine::Ref first = town.AddComponent<Mayor>();
    const Engine::Ref second = town.AddComponent<Mayor>();
    EXPECT_FALSE(second);
    EXPECT_EQ(Mayor::Instance(), first);
    EXPECT_EQ(Mayor::Inaugurations, 1);
}

}  // namespace
}  // namespace QARVO::Dunrail
