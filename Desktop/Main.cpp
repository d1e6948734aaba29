#include "Components/VisualStateMachine/StateMachineSchematicContainer.h"
#include "Desktop/Game.h"
#include "Desktop/OneGame.h"
#include "Desktop/OwnServer.h"
#include "Engine/Content/ContentStore.h"
#include "Engine/Platform/Files.h"
#include "Engine/Platform/Reports.h"
#include "Engine/World.h"
#include "GameData/GameDataCheck.h"
#include "RunnerCore/Powers/PowerConfig.h"
#include "Server/EventLog.h"

#include <algorithm>
#include <csignal>
#include <fstream>

namespace Desktop {
namespace {

using QARVO::Components::VisualStateMachine::Instance::StateMachineSchematicContainer;

/// A game that shall repeat itself can't depend on what the player owns, and one that is only looked at may run beside
/// his own.
class PassingFolder {
public:
    PassingFolder() {
        std::string pattern = std::filesystem::temp_directory_path() / "dunrail-XXXXXX";
        if (!mkdtemp(pattern.data()))
            throw std::runtime_error("no folder for this game in " + pattern);
        Engine::Folders::SetPersistent(_path = pattern);
    }
    PassingFolder(const PassingFolder&) = delete;
    ~PassingFolder() {
        std::error_code error;
        std::filesystem::remove_all(_path, error);
    }

private:
    std::filesystem::path _path;
};

/// Who closes the terminal wants to find his game again; with `nohup` he wants it to go on.
void EndWithTheTerminal() {
    if (std::signal(SIGHUP, SIG_IGN) != SIG_IGN)
        std::signal(SIGHUP, [](int) { std::raise(SIGTERM); });
}

/// Tells what is wrong with the data that people edit.
bool IsDataRight() {
    const Engine::World world;  // without one no type is known
    std::vector<std::string> mistakes;
    const auto add = [&mistakes](const std::string& mistake) {  // several runs of the workshop meet the same
        if (std::ranges::find(mistakes, mistake) == mistakes.end())
            mistakes.push_back(mistake);
    };
    const auto content = Engine::ContentStore::ShippedFolder();
    for (const char* folder : {"", "DrawnModels", "SoundsAndFonts"}) {
        std::ifstream found(content / folder / "Mistakes.txt");
        for (std::string mistake; std::getline(found, mistake);)
            add(mistake);
    }
    if (mistakes.empty()) {  // what they left out would be missed everywhere
        const auto gameData = QARVO::Dunrail::Meta::ReadShippedGameData();
        for (const auto& mistake : QARVO::Dunrail::Meta::CheckGameData(gameData))
            add("Content/GameData/" + mistake.what);
        Engine::ContentStore::Current().Load(content);
        if (mistakes.empty())
            for (const std::string& missing : QARVO::Dunrail::Meta::FindMissingContent(gameData))
                add("Content/GameData/" + missing);
        for (const auto& data : world.Data()) {
            if (const auto* power = dynamic_cast<const QARVO::Dunrail::PowerConfigSet*>(data.get());
                power && !power->ShowsMoreAtEachLevel())
                add("Content/Run/PowerConfigs.json: " + power->Name() +
                    ": each level should last at least a whole second longer than the one before, or who pays "
                    "for it sees no gain");
            if (auto* machine = dynamic_cast<StateMachineSchematicContainer*>(data.get()))
                try {
                    machine->DeserializeSchematic();
                } catch (const std::exception& error) {  // the game would load for ever
                    add("Content/Run/" + machine->Name() + ".machine: " + error.what());
                }
        }
    }
    for (const std::string& mistake : mistakes)
        std::fprintf(stderr, "%s\n", mistake.c_str());
    return mistakes.empty() && Engine::ContentStore::Current().ErrorCount() == 0;  // it has told of each
}

}  // namespace
}  // namespace Desktop

int main(int count, char** arguments) {
    try {
        const auto line = Desktop::CommandLine::Read({arguments + 1, arguments + count});
        if (line.wantsHelp) {
            std::fputs(Desktop::CommandLine::Help(), stdout);
            return 0;
        }
        std::optional<Desktop::PassingFolder> folder;
        if (line.checksData)
            return Desktop::IsDataRight() ? 0 : 1;
        if (!line.data.empty())
            Engine::Folders::SetPersistent(line.data);
        else if (line.seed || line.wantsTools || line.isOffscreen || !line.view.empty())
            folder.emplace();
        const Desktop::OneGame game(Engine::Folders::Persistent());
        if (game.IsAnotherRunning()) {
            Desktop::OneGame::TellOfTheOther(!line.isOffscreen);
            return 1;
        }
        std::signal(SIGPIPE, SIG_IGN);  // whoever reads the log may leave
        Desktop::EndWithTheTerminal();
        using Way = Desktop::OwnServer::Way;
        const Way way = line.isOffline ? Way::Nobody : line.server.empty() ? Way::Here : Way::Elsewhere;
        const Desktop::OwnServer server(way, line.server);
        if (!line.events.empty())
            Engine::Analytics::SetCurrent(std::make_shared<Server::EventLog>(line.events));
        constexpr int startAgain = 3;  // ./play builds the game, and does it
        return Desktop::Play(line) ? startAgain : 0;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
