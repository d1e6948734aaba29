#include "Components/VisualStateMachine/State.h"
#include "Engine/Animation/Animator.h"
#include "Engine/Content/ContentStore.h"
#include "Engine/Types.h"
#include "Tests/TestWorld.h"

#include <fstream>
#include <functional>
#include <set>
#include <sstream>
#include <unordered_map>

namespace fs = std::filesystem;

namespace QARVO::Dunrail {
namespace {

/// Stands in the comment of each class that neither content nor other code names: other ways to what the game does
/// already, tools for designers, and what would be unfair. They wait for somebody who needs them, and whoever wants to
/// understand the game can pass them by.
constexpr std::string_view saysSo = "Nothing uses it yet";

void ForWordsOf(const fs::path& file, const std::function<void(const std::string&)>& visit) {
    std::ifstream in(file);
    for (std::string line; std::getline(in, line);) {
        if (file.extension() != ".json")
            line.resize(std::min(line.size(), line.find("//")));  // a comment uses nothing
        std::string word;
        for (const char each : line + ' ')
            if (std::isalnum(static_cast<unsigned char>(each)) || each == '_')
                word += each;
            else if (!word.empty())
                visit(std::exchange(word, {}));
    }
}

/// All words of the game's content, and those of its code that stand in more than the header and source of one class.
/// What a file adds to objects by itself counts, too.
class Named {
public:
    Named() {
        for (const auto& entry : fs::recursive_directory_iterator(Engine::ContentStore::ShippedFolder()))
            if (entry.path().extension() == ".json")
                ForWordsOf(entry.path(), [this](const std::string& word) { _named.insert(word); });
        for (const auto& folder : fs::directory_iterator(SOURCE_FOLDER))
            if (const std::string name = folder.path().filename();
                folder.is_directory() && std::isupper(static_cast<unsigned char>(name[0])) && name != "Tests")
                for (const auto& entry : fs::recursive_directory_iterator(folder))
                    if (entry.path().extension() == ".cpp" || entry.path().extension() == ".h")
                        Read(entry.path());
    }
    bool IsOfGame(const std::string& type) const { return _described.contains(type); }  // tests have others
    bool Has(const std::string& word) const { return _named.contains(word); }
    const std::set<std::string>& Waiting() const { return _waiting; }  // as their comments say

private:
    void Read(const fs::path& source) {
        const std::string home = fs::path(source).replace_extension();
        std::string last, beforeLast;  // "AddComponent<Gate>", or with a namespace between them
        ForWordsOf(source, [&](const std::string& word) {
            const auto follows = [&](const char* call) { return last == call || beforeLast == call; };
            if (_homes.try_emplace(word, home).first->second != home || follows("AddComponent"))
                _named.insert(word);
            if (follows("Described"))
                _described.insert(word);
            beforeLast = std::exchange(last, word);
        });
        ReadComments(source);
    }
    void ReadComments(const fs::path& source) {
        std::ifstream in(source);
        std::string comment;
        for (std::string line; std::getline(in, line);) {
            std::string first, name;
            std::istringstream(line) >> first >> name;
            if (first == "///")
                comment += line.substr(3);
            else if (first != "template") {
                if ((first == "class" || first == "struct") && comment.find(saysSo) != std::string::npos)
                    _waiting.insert(name);
                comment.clear();
            }
        }
    }

    std::set<std::string> _named, _described, _waiting;
    std::unordered_map<std::string, std::string> _homes;  // where a word was met first
};

TEST(Waiting, SaysSoInItsComment) {
    const TestWorld world;
    const Named named;
    std::set<std::string_view> used;
    for (const Engine::TypeInfo* const type : Engine::Types::All())
        if (named.Has(std::string(type->ShortName())))
            for (const Engine::TypeInfo* each = type; each; each = each->base)
                used.insert(each->ShortName());
    const auto isPiece = [](const Engine::TypeInfo& type) {
        using Components::VisualStateMachine::Instance::StateBehaviour;
        return type.IsEngineObject() || type.DerivesFrom(Engine::Types::Of<Engine::AnimatorBehaviour>()) ||
               type.DerivesFrom(Engine::Types::Of<StateBehaviour>());
    };

    for (const Engine::TypeInfo* const type : Engine::Types::All())
        if (const std::string name(type->ShortName()); isPiece(*type) && !used.contains(name) && named.IsOfGame(name))
            EXPECT_TRUE(named.Waiting().contains(name))
                << "nothing uses " << name << ": give it a place in Content/, or write above it: " << saysSo << '.';
    for (const std::string& name : named.Waiting())
        EXPECT_FALSE(used.contains(name) || named.Has(name))
            << "something uses " << name << ", and its comment says: " << saysSo << '.';
}

}  // namespace
}  // namespace QARVO::Dunrail
