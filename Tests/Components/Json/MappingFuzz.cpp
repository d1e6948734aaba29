// Feeds any bytes to the mapper and to the builder of state machines. To search, from the root of the tree, after
// ./test --asan:
//   clang++-19 -std=c++20 -O1 -g -I. -fsanitize=fuzzer,address,undefined -fno-sanitize-recover=all -fwrapv -DFUZZ \
//     Tests/Components/Json/MappingFuzz.cpp Components/Json/*.cpp \
//     $(find build/asan/CMakeFiles/{engine,dunrail}.dir -name '*.o' -not -name 'Components_Json_[0-9]*') \
//     -lSDL2 -lGLESv2 -lcrypto -lpng -lcurl -o /tmp/fuzz
//   mkdir -p /tmp/corpus && /tmp/fuzz -close_fd_mask=3 -max_total_time=300 /tmp/corpus
// It is no part of the tests: both fuzzers have the same entry point.
#ifdef FUZZ

#include "Components/Json/JsonApi.h"
#include "Components/VisualStateMachine/Schematic.h"

#include "Engine/Guid.h"
#include "Engine/Platform/DateTime.h"
#include "Engine/World.h"

#include <cstdlib>

namespace QARVO::Components {
namespace {

enum class Mood : std::int32_t { Calm, Wild = 7 };
struct Friend {
    std::string name;
    std::vector<Friend*> others;
};
struct Everything {
    std::uint8_t small = 1;
    std::optional<float> number;
    bool flag = true;
    std::string text;
    std::vector<std::vector<int>> lists;
    std::array<int, 3> three{};
    Engine::OrderedMap<Mood, std::string> map;
    std::shared_ptr<Json::JsonDict> tree;
    Engine::Guid id;
    Engine::Vec3 place;
    Engine::DateTime date;
    std::vector<std::shared_ptr<Friend>> friends;
    std::shared_ptr<Everything> inner;
};
void Describe(Engine::TypeBuilder<Friend>& type) {
    type.Field<&Friend::name>(Json::JsonKeyAttribute()).Field<&Friend::others>(Json::JsonSerializeKeyOnlyAttribute());
}
void Describe(Engine::TypeBuilder<Everything>& type) {
    type.Field<&Everything::small>()
        .Field<&Everything::number>()
        .Field<&Everything::flag>()
        .Field<&Everything::text>(Json::SerializedSizeLimitAttribute(4))
        .Field<&Everything::lists>()
        .Field<&Everything::three>()
        .Field<&Everything::map>()
        .Field<&Everything::tree>()
        .Field<&Everything::id>()
        .Field<&Everything::place>()
        .Field<&Everything::date>()
        .Field<&Everything::friends>()
        .Field<&Everything::inner>();
}
const Engine::Described<Friend> friendType;
const Engine::Described<Everything> everything;

template <class F>
void Try(F attempt) {
    try {
        attempt();
    } catch (const std::exception&) {  // an error is an answer, too
    }
}

}  // namespace
}  // namespace QARVO::Components

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* bytes, std::size_t size) {
    using namespace QARVO::Components;
    static Engine::World world;
    const std::string_view text(reinterpret_cast<const char*>(bytes), size);
    Try([&] {
        const auto read = Json::JsonApi::Deserialize<Everything>(text);
        if (!read)
            return;
        const std::string written = Json::JsonApi::Serialize(*read).value();
        if (Json::JsonApi::Serialize(*Json::JsonApi::Deserialize<Everything>(written)) != written)
            std::abort();
    });
    Try([&] {
        const auto schematic = VisualStateMachine::Schematic::StateMachineSchematic::Deserialize(text, {});
        if (!schematic)
            return;
        const auto machine = schematic->Construct();
        machine->SetEnabled(true);
        machine->Evaluate();
        machine->Update();
    });
    return 0;
}

#endif
