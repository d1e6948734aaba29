#include "Foundation/Systems/LastingSingletons.h"
#include "Foundation/Systems/Session.h"
#include "Tests/TestWorld.h"

namespace QARVO::Dunrail {
namespace {

struct Fact {
    virtual ~Fact() = default;
};
struct Weather : Fact {};

TEST(Context, RemembersThatThereIsNone) {
    Common::Context<Fact> context;
    std::shared_ptr<Weather> weather;
    EXPECT_FALSE(context.TryGet(weather));

    EXPECT_FALSE(context.GetOrDefault<Weather>());

    EXPECT_TRUE(context.TryGet(weather));
    EXPECT_FALSE(context.GetOrCreate<Weather>([] { return std::make_shared<Weather>(); }));
}

TEST(SingletonInScenes, OfTwoCopiesTheFirstStays) {
    TestWorld world;
    const Engine::Ref first = world.Spawn<Common::SingletonInScenes>("First").Object();
    const Engine::Ref second = world.Spawn<Common::SingletonInScenes>("Second").Object();
    EXPECT_TRUE(first);
    EXPECT_FALSE(second);
}

}  // namespace
}  // namespace QARVO::Dunrail
