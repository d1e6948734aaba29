#pragma once

#include "App/Texts/LocalizationJson.h"
#include "Engine/Completion.h"
#include "Engine/Event.h"
#include "Engine/Platform/Culture.h"
#include "Engine/Platform/Format.h"
#include "Engine/Task.h"
#include "Foundation/Logging/Log.h"

#include <array>
#include <set>

namespace Engine {
template <class T>
class TypeBuilder;
}

namespace QARVO::Dunrail {

class AbstractAssetLoaderGroup;
class FontAssetConfiguration;
struct IPluralRule;

/// The player's language, kept on this device.
struct LocalizationPrefs {
    static bool HasSavedLanguage();
    static const Engine::Culture& Language();  // English when none is saved
    static void SetLanguage(const Engine::Culture& culture);
};

/// How texts are written.
struct LocalizationSettings {
    std::string DefaultLanguage = "en";
    std::string PluralizationDelimiter = ";";  // between the forms of a word; its first character counts
};
void Describe(Engine::TypeBuilder<LocalizationSettings>& type);

}  // namespace QARVO::Dunrail

namespace QARVO::Dunrail::Meta {

/// All texts of the language that the player reads. A text that is missing reads as an empty one.
class LocalizationManager {
public:
    static constexpr std::array AvailableLanguages{"en", "es", "es-mx", "pt-br", "pt-pt", "fr", "de",    "it",
                                                   "nl", "id", "ru",    "tr",    "ja",    "ko", "zh-cn", "zh-hk"};

    Engine::Event<> OnLocalizationLoaded;                        // labels read their texts anew
    Engine::Event<const Engine::Culture*> OnLocalizationFailed;  // English comes in its place

    LocalizationManager();
    ~LocalizationManager();

    /// The saved language, else that of the device, else English.
    Engine::Task<bool> LoadDefault();
    /// Ends with true when texts are there: of this language, or English ones in their place.
    Engine::Task<bool> Load(const Engine::Culture& culture);
    bool IsLoaded() const { return _isLoaded; }

    /// The language asked for last. Numbers are written in it at once, texts when they have been loaded.
    const Engine::Culture& CurrentCulture() const { return *_culture; }
    const LocalizedTexts& Locales() const { return _locales; }

    std::string GetString(std::string_view key) const;  // empty when it is missing, which the log tells once
    std::string GetString(std::string_view area, std::string_view entry, std::string_view field) const;
    std::string GetOrDefault(std::string_view key, std::string defaultValue) const;
    bool HasKey(std::string_view key) const { return _locales.Contains(key); }

    /// The text with its placeholders filled; one that doesn't fit them says so.
    template <class... A>
    std::string FormatString(std::string_view key, const A&... arguments) const {
        return FormatList(key, {Engine::FormatArgument(arguments)...});
    }
    std::string FormatList(std::string_view key, const std::vector<Engine::FormatArgument>& arguments) const;

    /// The word that stands beside this number: "3 days". Its text holds all forms of the language.
    std::string GetPluralForm(std::string_view key, int number) const;

    std::string FormatNumber(std::integral auto number) const {
        return Engine::FormatWhole(static_cast<std::int64_t>(number), *_culture);
    }
    std::string FormatNumber(double number) const { return Engine::FormatWhole(number, *_culture); }

private:
    using Group = AbstractAssetLoaderGroup;

    void StartLoading(const Engine::Culture& culture);
    void HandleAssetsLoaded();
    void HandleAssetsFailed();
    void TakeFallbackFont(const std::string& font);

    Core::Logging::Log _logger;
    char _pluralDelimiter;
    const Engine::Culture* _culture = &Engine::Culture::English();
    const IPluralRule* _pluralRule = nullptr;  // none before the first load
    LocalizedTexts _locales;
    bool _isLoaded = false;
    Engine::Ref<FontAssetConfiguration> _currentFallbackFont;

    std::unique_ptr<Group> _nextLoader;                    // of the load in progress or last done
    std::vector<std::unique_ptr<Group>> _previousLoaders;  // given back once newer texts are there
    std::array<Engine::Subscription, 2> _loading;
    std::unique_ptr<Engine::Completion<bool>> _pendingLoad;  // whoever waits gets the newest result

    mutable std::string _keyBuilder;
    mutable std::set<std::string, std::less<>> _askedInVain;  // keys
};

}  // namespace QARVO::Dunrail::Meta
