#pragma once

#include "Engine/Types.h"
#include "Foundation/Settings/SettingsReader.h"

#include <map>
#include <mutex>
#include <vector>

namespace QARVO::Core::Settings {

/// Gives a class the name under which its settings file lies: "settings/ID.json".
struct SettingsBaseAttribute : Engine::Marker {
    explicit SettingsBaseAttribute(std::string id) : ID(std::move(id)) {}
    std::string ID;  // empty: the short name of the class
};
struct SettingsAttribute final : SettingsBaseAttribute {
    using SettingsBaseAttribute::SettingsBaseAttribute;
};
/// What editing tools show.
struct SettingsPresentationAttribute final : Engine::Marker {
    SettingsPresentationAttribute(std::string title, std::string description)
        : Title(std::move(title)), Description(std::move(description)) {}
    std::string Title, Description;
};

/// A settings class that takes over what was read in its own way, instead of field by field.
template <class T>
struct ISettingsMergable {
    virtual ~ISettingsMergable() = default;
    virtual void MergeSettings(const T& other) = 0;
};

class SettingsHelper {
public:
    static std::string MakeID(const Engine::TypeInfo& type);
    static std::shared_ptr<void> MakeDefault(const Engine::TypeInfo& type);
    template <class T>
    static std::string MakeID() {
        return MakeID(Engine::Types::Of<T>());
    }
    template <class T>
    static std::shared_ptr<T> MakeDefault() {
        return std::static_pointer_cast<T>(MakeDefault(Engine::Types::Of<T>()));
    }
};

/// Builds one object of each settings class, from its own defaults and what the readers know, and keeps it.
class SettingsManager {
public:
    /// Earlier readers win over later ones.
    explicit SettingsManager(std::vector<std::unique_ptr<ISettingsReader>> readers) : _readers(std::move(readers)) {}

    template <class T>
    std::shared_ptr<T> Fetch(bool fresh = false) {
        Merge merge = nullptr;
        if constexpr (std::derived_from<T, ISettingsMergable<T>>)
            merge = [](void* into, const void* read) {
                static_cast<T*>(into)->MergeSettings(*static_cast<const T*>(read));
            };
        return std::static_pointer_cast<T>(Fetch(typeid(T), merge, fresh));
    }

private:
    using Merge = void (*)(void* into, const void* read);
    std::shared_ptr<void> Fetch(const std::type_info& type, Merge merge, bool fresh);

    std::vector<std::unique_ptr<ISettingsReader>> _readers;
    std::mutex _mutex;  // of the cache; never held while a file is read or a line is logged
    std::map<std::type_index, std::shared_ptr<void>> _cache;
};

/// The settings of the game: what is neither game data nor made by designers.
class Settings {
public:
    /// The same object for everybody, until somebody asks for a fresh one. Never none.
    template <class T>
    static std::shared_ptr<T> Fetch(bool fresh = false) {
        return Manager().Fetch<T>(fresh);
    }
    static std::vector<std::unique_ptr<ISettingsReader>> GetReadersForEnvironment();

private:
    static SettingsManager& Manager();
};

}  // namespace QARVO::Core::Settings
