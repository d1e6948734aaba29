#include "Engine/Platform/Preferences.h"

#include "Engine/Application.h"
#include "Engine/Json/Json.h"
#include "Engine/PerWorld.h"
#include "Engine/Platform/Exception.h"
#include "Engine/Platform/Files.h"
#include "Engine/Platform/Log.h"

#include <algorithm>
#include <climits>

namespace Engine {
namespace {

class Store {
public:
    Store() : _folder(Folders::Persistent()) {
        Read();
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
        if (!_isChanged || _file == State::Unread)
            return;
        try {
            if (_file == State::Damaged)
                Files::Rename(Path(), Path() + ".damaged");
            _file = State::Known;
            Files::MakeFolders(_folder);
            Files::WriteText(Path(), *WriteJson(*_values, JsonLayout::Indented));
            _isChanged = false;
        } catch (const std::exception& failure) {
            LogError(std::string("What the player has reached isn't kept: ") + failure.what());
        }
    }

private:
    enum class State : std::uint8_t {
        Known,    // read, or there was none
        Damaged,  // somebody may still mend it, so it is put aside before the first save
        Unread,   // it is there, and may well be whole: nothing may take its place
    };

    std::string Path() const { return _folder + "/preferences.json"; }
    void Read() {
        try {
            const JsonReading reading = ReadJson(Files::ReadText(Path()));
            const auto values = reading.value.Dict();
            if (!values) {
                _file = State::Damaged;
                LogWarning(Path() + " is damaged. It is kept as preferences.json.damaged.");
            } else if (values->Count() > 0) {  // "{}" is one for all
                _values = values;
            }
        } catch (const FileNotFoundException&) {  // the first start
        } catch (const std::exception& failure) {
            _file = State::Unread;
            LogError("Nothing is remembered until the next start, for " + Path() + " can't be read: " + failure.what());
        }
    }

    std::string _folder;
    std::shared_ptr<JsonDict> _values = std::make_shared<JsonDict>();
    State _file = State::Known;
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
    // A later version may have stored more than fits.
    const std::int64_t value = TheStore().Values().GetInt64(key, defaultValue);
    return static_cast<int>(std::clamp<std::int64_t>(value, INT_MIN, INT_MAX));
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
