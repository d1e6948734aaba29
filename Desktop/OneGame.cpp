#include "Desktop/OneGame.h"

#include "App/Texts/DesktopLocale.h"
#include "Engine/Content/ContentStore.h"
#include "Engine/Json/Json.h"
#include "Engine/Platform/Device.h"
#include "Engine/Platform/Exception.h"
#include "Engine/Platform/Files.h"
#include "Engine/Platform/SystemServices.h"
#include "Engine/Text.h"
#include "Engine/World.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>
#include <cerrno>
#include <thread>

namespace Desktop {

OneGame::OneGame(const std::string& folder) {
    try {
        Engine::Files::MakeFolders(folder);
    } catch (const Engine::FileException&) {  // the player hears in the game that nothing is kept
    }
    const std::string path = folder + "/lock";
    _file = open(path.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0644);
    if (_file < 0)  // somebody else's can be locked, too
        _file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
    for (int wait = 0; wait < 20 && IsAnotherRunning(); ++wait)  // one that was closed just now still saves
        std::this_thread::sleep_for(std::chrono::milliseconds(50));
}
OneGame::~OneGame() { close(_file); }

/// Where files can't be locked, nobody is kept from playing.
bool OneGame::IsAnotherRunning() const { return flock(_file, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK; }

/// What the player has chosen lies in the folder that is in use, so the desktop's language has to do.
static std::shared_ptr<Engine::JsonDict> TextsOfTheDesktop() {
    const Engine::World world;  // without one there is no device
    QARVO::Dunrail::SetLocale(QARVO::Dunrail::FindDesktopLocale());
    const std::string language = Engine::Device::Current().languageId.value_or("");
    const std::string folder = Engine::ContentStore::ShippedFolder() / "Languages/localization_data_";
    std::string file = folder + Engine::Replaced(Engine::InSmallLetters(language), "_", "-") + ".txt";
    if (!Engine::Files::Exists(file))
        file = folder + "en.txt";
    return Engine::ReadJson(Engine::Files::ReadText(file)).value.Dict();
}
void OneGame::TellOfTheOther(bool hasDisplay) {
    const auto texts = TextsOfTheDesktop();
    const std::string text = texts->GetString("ui.start.isRunning").value();
    std::fprintf(stderr, "%s\n", text.c_str());
    if (hasDisplay)
        Engine::SystemServices::OfDesktop()->Show({"Dunrail", text, texts->GetString("ui.common.ok").value()}, [] {});
}

}  // namespace Desktop
