#include "Desktop/CommandLine.h"

#include <algorithm>
#include <charconv>
#include <map>
#include <stdexcept>
#include <variant>

namespace Desktop {

const char* CommandLine::Help() {
    return R"(Dunrail: run, and don't get caught.

  play            opens a window. Swipe with the mouse or use the arrow keys; Space is a double tap.
  --data DIR      keep the player's progress there
  --server URL    use that back end. At first the program is its own, and nothing leaves the computer
  --offline       use none
  --help          this text

For development:
  --offscreen     draw without a display, and with --screenshot only what is kept
  --phone         tell what fingers do, not keys
  --sketch        draw lines around all that the runner can run into
  --chunk NAME    a run that is nothing but this chunk or section
  --city NAME     run in that city, such as lisbon
  --view NAME     a screen by itself, such as 220_Pause; the arrow keys lead to the next. A change in Content/ shows at
                  once. "--view all --screenshot views.png" makes one sheet of all, and tells what can't be read or hit
  --notch         as on a phone whose camera looks through the screen
  --chunks        all chunks on one sheet, for --size 2000x1500 or larger
  --tools         frame rate and chunk on the screen, and buttons for coins, keys and cities. Without --data
                  for a player of its own
  --animations    dress a runner, play his movements, and take pictures of them
  --events FILE   write there what the game tells of runs, purchases and screens
  --scenario N    run an automatic test from Content/settings/com.qarvo.build.testlab.json, then end
  --results FILE  where it writes what it measured
  --clock "24/12/26 08:00:00"  start on another day
  --language de   speak another language, and keep it
  --size WxH      size of the picture in pixels
  --frames N      end after N frames, or
  --seconds S     after S seconds; tells how long the frames took
  --fixed-step F  let the game see F even frames a second, however long they take
  --seed N        fix all that is left to chance, and the game's clock
  --gestures FILE play them: one a line, "2.5 swipe left", "3 tap", "4 doubletap", "5 key Return". "3 tap 0.1 -0.4"
                  taps there: shares of the height, from the middle to the right and up
  --screenshot FILE.png[@S]  after S seconds, or at the end; may be given several times
  --sound FILE.wav  write there what is heard
)";
}

namespace {

template <class T>
T ReadNumber(const std::string& option, const std::string& text) {
    T number{};
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error != std::errc() || end != text.data() + text.size() || number < T{})
        throw std::runtime_error(option + " needs a number, not \"" + text + "\"");
    return number;
}

void Set(std::string& to, const std::string& /*option*/, const std::string& text) { to = text; }
template <class T>
void Set(std::optional<T>& to, const std::string& option, const std::string& text) {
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
    to.push_back({text.substr(0, at), at == text.npos ? 1e9f : ReadNumber<float>(option, text.substr(at + 1))});
}

template <class T>
using In = T CommandLine::*;
using Field = std::variant<In<bool>, In<std::string>, In<std::optional<int>>, In<std::optional<float>>,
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
            line.**isAsked = true;
            continue;
        }
        if (++next == arguments.end() || next->empty())
            throw std::runtime_error(option + " needs a value; --help says which");
        std::visit(
            [&](auto field) {
                if constexpr (!std::same_as<decltype(field), In<bool>>)
                    Set(line.*field, option, *next);
            },
            known->second);
    }
    if (line.fixedStep)
        line.fixedStep = std::max(*line.fixedStep, 1.0f);
    return line;
}

}  // namespace Desktop
