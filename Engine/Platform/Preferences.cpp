#include "Engine/Platform/Preferences.h"

#include "Engine/Application.h"
#include "Engine/Json/Json.h"
#include "Engine/PerWorld.h"
#include "Engine/Platform/Files.h"
#include "Engine/Platform/Log.h"

namespace Engine {
namespace {

class Store {
public:
    Store() : _folder(Folders::Persistent()), _values(Read(Path())) {
        Application::OnFocus().Add({this, [this](bool hasFocus) {
                                        if (!hasFocus)
                                            Save();
                                    }});
        Application::OnQuit().Add({this, [this] { Save(); }});
    }
    Store(const Store&) = delete;

    const JsonDict& Values() const { return *_values; }
    JsonDict& Changed() {
        _isChanged = true;
        return *_values;
    }
    /// A full disk or a folder that nobody may write to costs the progress, never the game.
    void Save() {
        if (!_isChanged)
            return;
        try {
            Files::MakeFolders(_folder);
            Files::WriteText(Path(), *WriteJson(*_values, JsonLayout::Indented));
            _isChanged = false;
        } catch (const std::exception& failure) {
            LogError(std::string("What the player has reached isn't kept: ") + failure.what());
        }
    }

private:
    std::string Path() const { return _folder + "/preferences.json"; }
    static std::shared_ptr<JsonDict> Read(const std::string& path) {
        try {
            if (!Files::Exists(path))
                return std::make_shared<JsonDict>();
            const JsonReading reading = ReadJson(Files::ReadText(path));
            if (const auto values = reading.value.Dict())
                return values->Count() > 0 ? values : std::make_shared<JsonDict>();  // "{}" is one for all
            LogWarning(path + " is damaged and is written anew.");
        } catch (const std::exception& failure) {
            LogError(path + " can't be read: " + failure.what());
        }
        return std::make_shared<JsonDict>();
    }

    std::string _folder;
    std::shared_ptr<JsonDict> _values;
    bool _isChanged = false;
};

PerWorld<std::unique_ptr<Store>> store;

Store& TheStore() {
    if (!*store)
        *store = std::make_unique<Store>();
    return **store;
}

}  // namespace

bool Preferences::Has(std::string_view key) { return TheStore().Values().Contains(key); }
int Preferences::GetInt(std::string_view key, int defaultValue) {
    return TheStore().Values().GetInt(key, defaultValue);
}
std::string Preferences::GetText(std::string_view key, std::string defaultValue) {
    return TheStore().Values().GetString(key).value_or(std::move(defaultValue));
}
void Preferences::SetInt(std::string key, int value) { TheStore().Changed().Set(std::move(key), value); }
void Preferences::SetText(std::string key, std::string value) {
    TheStore().Changed().Set(std::move(key), std::move(value));
}
void Preferences::Delete(std::string_view key) { TheStore().Changed().Remove(key); }
void Preferences::Save() { TheStore().Save(); }

}  // namespace Engine
