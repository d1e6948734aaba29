#include "Desktop/CommandLine.h"

#include <charconv>
#include <stdexcept>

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
  --gestures FILE play them: one a line, "2.5 swipe left", "3 tap", "4 doubletap", "5 key Return"
  --screenshot FILE.png[@S]  after S seconds, or at the end; may be given several times
)";
}

template <class T>
static T ReadNumber(const std::string& option, const std::string& text) {
    T number{};
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error != std::errc() || end != text.data() + text.size() || number < T{})
        throw std::runtime_error(option + " needs a number, not \"" + text + "\"");
    return number;
}

CommandLine CommandLine::Read(const std::vector<std::string>& arguments) {
    CommandLine line;
    for (std::size_t i = 0; i < arguments.size(); ++i) {
        const std::string& option = arguments[i];
        if (option == "--help") {
            line.wantsHelp = true;
            continue;
        }
        if (option == "--offscreen") {
            line.isOffscreen = true;
            continue;
        }
        if (option == "--check-data") {
            line.checksData = true;
            continue;
        }
        if (option == "--phone") {
            line.isPhone = true;
            continue;
        }
        if (option == "--sketch") {
            line.wantsSketches = true;
            continue;
        }
        if (option == "--offline") {
            line.isOffline = true;
            continue;
        }
        if (option == "--chunks") {
            line.wantsChunks = true;
            continue;
        }
        if (option == "--animations") {
            line.wantsAnimations = true;
            continue;
        }
        if (option == "--tools") {
            line.wantsTools = true;
            continue;
        }
        if (option == "--notch") {
            line.hasNotch = true;
            continue;
        }
        const std::string value = i + 1 < arguments.size() ? arguments[i + 1] : "";
        if (option == "--size") {
            const std::size_t cross = value.find('x');
            if (cross == std::string::npos)
                throw std::runtime_error("--size needs width and height, as in 540x960");
            line.size = {ReadNumber<float>(option, value.substr(0, cross)),
                         ReadNumber<float>(option, value.substr(cross + 1))};
        } else if (option == "--view") {
            line.view = value;
        } else if (option == "--watch") {
            line.watched = value;
        } else if (option == "--frames") {
            line.frames = ReadNumber<int>(option, value);
        } else if (option == "--seconds") {
            line.seconds = ReadNumber<float>(option, value);
        } else if (option == "--fixed-step") {
            line.fixedStep = std::max(ReadNumber<float>(option, value), 1.0f);
        } else if (option == "--seed") {
            line.seed = ReadNumber<std::uint32_t>(option, value);
        } else if (option == "--gestures") {
            line.gestures = value;
        } else if (option == "--chunk") {
            line.chunk = value;
        } else if (option == "--city") {
            line.city = value;
        } else if (option == "--clock") {
            line.clock = value;
        } else if (option == "--language") {
            line.language = value;
        } else if (option == "--server") {
            line.server = value;
        } else if (option == "--events") {
            line.events = value;
        } else if (option == "--scenario") {
            line.scenario = ReadNumber<int>(option, value);
        } else if (option == "--results") {
            line.results = value;
        } else if (option == "--data") {
            line.data = value;
        } else if (option == "--screenshot") {
            const std::size_t at = value.rfind('@');
            line.screenshots.push_back(
                {value.substr(0, at),
                 at == std::string::npos ? 1e9f : ReadNumber<float>(option, value.substr(at + 1))});
        } else {
            throw std::runtime_error("there is no option \"" + option + "\"; --help lists all");
        }
        if (value.empty())
            throw std::runtime_error(option + " needs a value; --help says which");
        ++i;
    }
    return line;
}

}  // namespace Desktop
