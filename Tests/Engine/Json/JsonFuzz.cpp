// Feeds any bytes to the JSON reader. To search for new cases, from the root of the tree, after ./test --asan:
//   clang++-19 -std=c++20 -O1 -g -I. -fsanitize=fuzzer,address,undefined -fno-sanitize-recover=all -fwrapv \
//     Tests/Engine/Json/JsonFuzz.cpp Engine/Json/*.cpp \
//     $(find build/asan/CMakeFiles/engine.dir -name '*.o' -not -name 'Engine_Json_*') \
//     -lSDL2 -lGLESv2 -lcrypto -lpng -lcurl -o /tmp/fuzz
//   mkdir -p /tmp/corpus && /tmp/fuzz -max_total_time=300 -max_len=512 /tmp/corpus
// What it finds becomes a line in JsonTest.cpp.
#include "Engine/Json/Json.h"

#include <nlohmann/json.hpp>

#include <cstdio>
#include <cstdlib>

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* bytes, std::size_t size);

namespace {

void Expect(bool isTrue, const char* rule) {
    if (isTrue)
        return;
    std::fprintf(stderr, "broken rule: %s\n", rule);
    std::abort();
}

}  // namespace

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* bytes, std::size_t size) {
    using namespace Engine;
    const std::string_view text(reinterpret_cast<const char*>(bytes), size);

    const JsonReading lenient = ReadJson(text, JsonRules::Lenient);
    if (!lenient.error) {
        const std::string written = WriteJson(lenient.value).value();
        const JsonReading again = ReadJson(written, JsonRules::Lenient);
        Expect(!again.error && WriteJson(again.value) == written, "what we write reads back the same");
    }

    const JsonReading strict = ReadJson(text);
    if (text.find('\0') != std::string_view::npos)
        return 0;  // the judge takes it for the end
    const auto judged = nlohmann::json::parse(text, nullptr, false);
    if (strict.error) {
        const bool isOurOwnRule = strict.error->message.find("twice") != std::string::npos ||
                                  strict.error->message.find("levels") != std::string::npos;
        Expect(judged.is_discarded() || isOurOwnRule, "refuses only what the standard refuses");
    } else {
        Expect(!judged.is_discarded(), "accepts only what the standard accepts");
        Expect(nlohmann::json::parse(WriteJson(strict.value).value()) == judged, "reads what the text says");
    }
    return 0;
}
