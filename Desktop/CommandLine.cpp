/*
 * Turns the program's arguments into a CommandLine. Read looks each option up in a table that
 * leads to a member, and the overload of Set for that member's type converts the text. After the
 * last argument it settles what depends on several options. An argument that it cannot use ends in
 * a std::runtime_error that quotes the option.
 */
#include "Desktop/CommandLine.h"

#include <algorithm>
#include <charconv>
#include <map>
#include <stdexcept>
#include <variant>

namespace Desktop {

const char* CommandLine::Help() {
    return
#include "Desktop/Help.txt"  // ./play prints it before there is a program
        ;
}

namespace {

// Marks a screenshot without a time; Read finds it again by an exact comparison.
constexpr float atTheEnd = 1e9f;

template <class T>
T ReadNumber(const std::string& option, const std::string& text) {
    T number{};
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // from_chars stops at the first character that does not fit, so the end must be reached, too:
    // "30fps" is refused just like "-1".
    if (error != std::errc() || end != text.data() + text.size() || number < T{})
        throw std::runtime_error(option + " needs a number, not \"" + text + "\"");
    return number;
}

void Set(std::string& to, const std::string& /*option*/, const std::string& text) { to = text; }
template <class T>
void Set(std::optional<T>& to, const std::string& option, const std::string& text) {
    // Zero counts as given: "--seed 0" fills the optional, which otherwise stays empty.
    to = ReadNumber<T>(option, text);
}
void Set(Engine::Vec2& to, const std::string& option, const std::string& text) {
    const std::size_t cross = text.find('x');
    if (cross == text.npos)
        throw std::runtime_error(option + " needs width and height, as in 540x960");
    to = {ReadNumber<float>(option, text.substr(0, cross)), ReadNumber<float>(option, text.substr(cross + 1))};
}
void Set(std::vector<CommandLine::Screenshot>& to, const std::string& option, const std::string& text) {
    const std::size_t at = text.rfind('@');
    to.push_back({text.substr(0, at), at == text.npos ? atTheEnd : ReadNumber<float>(option, text.substr(at + 1))});
}

// A member of a new type needs a place in this variant and an overload of Set.
template <class T>
using In = T CommandLine::*;
using Field =
    std::variant<In<bool>, In<std::string>, In<std::optional<int>>, In<std::optional<float>>,
                 In<std::optional<std::uint32_t>>, In<Engine::Vec2>, In<std::vector<CommandLine::Screenshot>>>;

/// Those for a `bool` stand alone, the others take a value.
const std::map<std::string_view, Field> options = {
    {"--help", &CommandLine::wantsHelp},
    {"--data", &CommandLine::data},
    {"--server", &CommandLine::server},
    {"--offline", &CommandLine::isOffline},
    {"--offscreen", &CommandLine::isOffscreen},
    {"--phone", &CommandLine::isPhone},
    {"--sketch", &CommandLine::wantsSketches},
    {"--chunk", &CommandLine::chunk},
    {"--city", &CommandLine::city},
    {"--view", &CommandLine::view},
    {"--notch", &CommandLine::hasNotch},
    {"--chunks", &CommandLine::wantsChunks},
    {"--tools", &CommandLine::wantsTools},
    {"--animations", &CommandLine::wantsAnimations},
    {"--events", &CommandLine::events},
    {"--sound", &CommandLine::sound},
    {"--scenario", &CommandLine::scenario},
    {"--results", &CommandLine::results},
    {"--clock", &CommandLine::clock},
    {"--language", &CommandLine::language},
    {"--size", &CommandLine::size},
    {"--frames", &CommandLine::frames},
    {"--seconds", &CommandLine::seconds},
    {"--fixed-step", &CommandLine::fixedStep},
    {"--seed", &CommandLine::seed},
    {"--gestures", &CommandLine::gestures},
    {"--screenshot", &CommandLine::screenshots},
    // For ./play alone.
    {"--check-data", &CommandLine::checksData},
    {"--watch", &CommandLine::watched},
};

}  // namespace

CommandLine CommandLine::Read(const std::vector<std::string>& arguments) {
    CommandLine line;
    for (auto next = arguments.begin(); next != arguments.end(); ++next) {
        const std::string& option = *next;
        const auto known = options.find(option);
        if (known == options.end())
            throw std::runtime_error("there is no option \"" + option + "\"; --help lists all");
        if (const auto* isAsked = std::get_if<In<bool>>(&known->second)) {
            line.** isAsked = true;
            continue;
        }
        // An empty value is refused because an empty string in CommandLine stands for an option
        // that was not given.
        if (++next == arguments.end() || next->empty())
            throw std::runtime_error(option + " needs a value; --help says which");
        std::visit(
            [&](auto field) {
                // The visitor is compiled for every type in the variant, and bool has no Set.
                if constexpr (!std::same_as<decltype(field), In<bool>>)
                    Set(line.*field, option, *next);
            },
            known->second);
    }
    // Must follow the loop, as options come in any order. With only "--offscreen --screenshot
    // a.png" the picture falls due at 5 seconds; "--seconds 10" sets an end, and the mark stays.
    line.endsWithPictures = line.isOffscreen && !line.frames && !line.seconds && !line.scenario;
    if (line.endsWithPictures)
        for (Screenshot& shot : line.screenshots)
            shot.seconds = shot.seconds == atTheEnd ? 5.0f : shot.seconds;  // home or a view has come to rest
    // Game divides 1 by this to get the length of a frame, so 0 is raised to 1.
    if (line.fixedStep)
        line.fixedStep = std::max(*line.fixedStep, 1.0f);
    return line;
}

}  // namespace Desktop
