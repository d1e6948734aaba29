/*
 * Loads the texts and fallback fonts of one language at a time and answers lookups from them.
 * LoadDefault chooses a culture, Load provides the completion that callers wait on, and
 * StartLoading asks an asset group for the files. The group's events lead to HandleAssetsLoaded,
 * which swaps the new language in, or to HandleAssetsFailed, which tries English once before
 * giving up. Until the swap, lookups read the former table. Lookups for plurals also need the rule
 * that StartLoading sets.
 */
#include "App/Texts/LocalizationManager.h"

#include "App/AppCore.h"
#include "App/Texts/PluralRules.h"
#include "Engine/Content/TextAsset.h"
#include "Engine/Platform/Preferences.h"
#include "Engine/Platform/StrictFormat.h"
#include "Engine/Text.h"
#include "Engine/Ui/Font.h"
#include "Foundation/CrashReporting/FirebaseCrashlyticsWrapper.h"
#include "Foundation/Logging/LogChannels.h"
#include "Foundation/Settings/Settings.h"
#include "GameData/Assets/AssetLoaderGroup.h"
#include "GameData/Assets/FontAssetConfiguration.h"

#include <algorithm>

namespace QARVO::Dunrail {

using Engine::Culture;

static const std::string LanguageKey = "QARVO.Components.Localization.LocalizationPrefs.Language";

bool LocalizationPrefs::HasSavedLanguage() { return Engine::Preferences::Has(LanguageKey); }
const Culture& LocalizationPrefs::Language() {
    // A saved name that matches no culture falls back to English, as does a missing one;
    // HasSavedLanguage tells whether something was saved at all.
    const Culture* const saved = Culture::Find(Engine::Preferences::GetText(LanguageKey));
    return saved ? *saved : Culture::English();
}
void LocalizationPrefs::SetLanguage(const Culture& culture) { Engine::Preferences::SetText(LanguageKey, culture.name); }

void Describe(Engine::TypeBuilder<LocalizationSettings>& type) {
    type.Marked(Core::Settings::SettingsAttribute("localization_settings"))
        .Field<&LocalizationSettings::DefaultLanguage>()
        .Field<&LocalizationSettings::PluralizationDelimiter>();
}
static const Engine::Described<LocalizationSettings> localizationSettings;

}  // namespace QARVO::Dunrail

namespace QARVO::Dunrail::Meta {

using Core::Logging::LogChannels;
using Core::Logging::LogLevel;

// Asset names and the lists of languages use small letters: "pt-BR" gives "pt-br" and the asset
// "localization_data_pt-br".
static std::string CodeOf(const Culture& culture) { return Engine::InSmallLetters(culture.name); }
static std::string TextsOf(const Culture& culture) { return "localization_data_" + CodeOf(culture); }

/// The fonts that a language needs besides the main one; empty when there are none.
static std::string FallbackFontOf(const Culture& culture) {
    static constexpr std::pair<std::string_view, const char*> fonts[] = {{"id", "font_indonesian"},
                                                                         {"ru", "font_ru"},
                                                                         {"tr", "font_indonesian"},
                                                                         {"ja", "font_jp"},
                                                                         {"ko", "font_korean"},
                                                                         {"zh-cn", "font_simplifiedchinese"},
                                                                         {"zh-hk", "font_traditionalchinese"}};
    // Compares the whole code, so "zh-cn" and "zh-hk" get different fonts and a bare "zh" gets
    // none.
    const auto font = std::ranges::find(fonts, CodeOf(culture), &std::pair<std::string_view, const char*>::first);
    return font == std::end(fonts) ? "" : font->second;
}

LocalizationManager::LocalizationManager()
    : _logger(LogChannels::Engine("LocalizationManager", LogLevel::Error | LogLevel::Warning)) {
    const std::string& delimiter = Core::Settings::Settings::Fetch<LocalizationSettings>()->PluralizationDelimiter;
    // Only the first character of the setting counts; an empty setting means a comma.
    _pluralDelimiter = delimiter.empty() ? ',' : delimiter.front();
    _keyBuilder.reserve(200);
    if (const auto font = Engine::Fonts::Default())
        for (const char32_t blank : {0xFF, 0xA0})  // numbers are grouped by the latter
            if (!font->Find(blank))
                font->AddBlank(blank);
}
LocalizationManager::~LocalizationManager() = default;

// Loading

Engine::Task<bool> LocalizationManager::LoadDefault() {
    // A saved choice goes before the device's language, and English stands in when the result is
    // not among the available ones.
    const Culture* culture = LocalizationPrefs::HasSavedLanguage() ? &LocalizationPrefs::Language()
                                                                   : &AppCore::Instance().Language.DeviceCultureInfo();
    if (std::ranges::find(AvailableLanguages, CodeOf(*culture)) == AvailableLanguages.end())
        culture = &Culture::English();
    // Saved even when it came from the device, so later starts find it as a saved choice and no
    // longer ask the device.
    LocalizationPrefs::SetLanguage(*culture);
    return Load(*culture);
}

Engine::Task<bool> LocalizationManager::Load(const Culture& culture) {
    // A call during a running load joins its completion, so both callers get one shared outcome. A
    // new completion is made only for the first load or once the last one has settled.
    if (!_pendingLoad || _pendingLoad->IsSettled())
        _pendingLoad = std::make_unique<Engine::Completion<bool>>();
    StartLoading(culture);
    return _pendingLoad->Wait();
}

void LocalizationManager::StartLoading(const Culture& culture) {
    FirebaseCrashlyticsWrapper::SetLanguage(CodeOf(culture));
    // The address is kept and read again when the load ends, so the culture has to outlive this
    // call.
    _culture = &culture;
    _pluralRule = &CreatePluralRule(culture);

    // The former group is set aside and not released yet, because its fonts may still be in use.
    // Groups gather here, failed ones too, until a load succeeds.
    if (_nextLoader)
        _previousLoaders.push_back(std::move(_nextLoader));
    _nextLoader = std::make_unique<Group>();
    // Subscribed before Load is called, so that an end reported at once isn't missed. The
    // assignment also replaces the subscriptions to the group before.
    _loading = {_nextLoader->OnRequestsSuccess.Subscribe({this, &LocalizationManager::HandleAssetsLoaded}),
                _nextLoader->OnRequestsError.Subscribe({this, &LocalizationManager::HandleAssetsFailed})};
    _nextLoader->Register<Engine::TextAsset>(TextsOf(culture));
    if (const std::string font = FallbackFontOf(culture); !font.empty())
        _nextLoader->Register<FontAssetConfiguration>(font);
    _nextLoader->Load();
}

void LocalizationManager::HandleAssetsLoaded() {
    LocalizedTexts texts;
    try {
        // Parsed into a local table first: if this throws, the current texts stay as they are and
        // the load counts as failed, just like a missing asset.
        texts = LocalizationJson::Deserialize(_nextLoader->GetAsset<Engine::TextAsset>(TextsOf(*_culture))->Bytes());
    } catch (const std::exception& failure) {
        _logger.Exception(failure);
        return HandleAssetsFailed();
    }
    _loading = {};  // a group tells of its end more than once
    TakeFallbackFont(FallbackFontOf(*_culture));
    for (const auto& loader : std::exchange(_previousLoaders, {}))
        loader->ReleaseAll();
    // Texts and flag are set before the event, so listeners already read the new language; whoever
    // waits on the load is told last.
    _locales = std::move(texts);
    _isLoaded = true;
    OnLocalizationLoaded.Raise();
    _pendingLoad->Settle(true);
}

/// Before the former language is given back: two languages may share a font.
void LocalizationManager::TakeFallbackFont(const std::string& font) {
    // The exchange leaves no current font, which is the right state for a language that needs none
    // and returns below.
    if (const auto before = std::exchange(_currentFallbackFont, {}))
        for (const auto& each : before->TextFontAssets)
            Engine::Fonts::RemoveFallback(each);
    if (font.empty())
        return;
    _currentFallbackFont = _nextLoader->GetAsset<FontAssetConfiguration>(font);
    for (const auto& each : _currentFallbackFont->TextFontAssets)
        Engine::Fonts::AddFallback(each);
}

void LocalizationManager::HandleAssetsFailed() {
    _loading = {};
    _logger.Error("Failed to load assets - Fallback to english");
    // Remembered before the event, so that the check below judges the language that failed even if
    // a listener changes _culture.
    const Culture* const failed = _culture;
    OnLocalizationFailed.Raise(failed);
    // Ends the chain: without this, a failure of English would start English again without end.
    if (failed == &Culture::English()) {
        _pendingLoad->Settle(false);  // the game goes on without texts
        return;
    }
    // Replaces the saved choice, so the next start won't try the failed language first.
    // StartLoading is called directly to keep the same completion: whoever waits gets true if
    // English loads.
    LocalizationPrefs::SetLanguage(Culture::English());
    StartLoading(Culture::English());
}

// Reading

std::string LocalizationManager::GetString(std::string_view key) const {
    if (const std::string* const text = _locales.Find(key))
        return *text;
    // Before the first load every key would be missing, so nothing is reported until then. After
    // that each key is logged once, since emplace succeeds only the first time; an empty key is
    // never logged.
    if (_isLoaded && !key.empty() && _askedInVain.emplace(key).second)
        _logger.Error("There is no text \"" + std::string(key) + "\".");
    return {};
}
std::string LocalizationManager::GetString(std::string_view area, std::string_view entry,
                                           std::string_view field) const {
    // Reuses one buffer to spare an allocation for each lookup: "boards", "x" and "name" give
    // "boards.x.name". The result is a copy of the text, so the next call may overwrite the
    // buffer.
    _keyBuilder.assign(area).append(".").append(entry).append(".").append(field);
    return GetString(_keyBuilder);
}

std::string LocalizationManager::GetOrDefault(std::string_view key, std::string defaultValue) const {
    const std::string* const text = _locales.Find(key);
    // A text that exists but is empty still wins over the default.
    return text ? *text : defaultValue;
}

std::string LocalizationManager::FormatList(std::string_view key,
                                            const std::vector<Engine::FormatArgument>& arguments) const {
    const std::string text = GetString(key);
    // When text and arguments don't fit together, the complaint is logged and also returned as the
    // text, so the mistake shows where the text would have stood.
    if (auto filled = Engine::FormatStrictly(text, arguments))
        return *std::move(filled);
    const std::string complaint =
        Engine::Format("Invalid format for key: {0} - {1} with {2} arguments.", key, text, arguments.size());
    _logger.Error(complaint);
    return complaint;
}

std::string LocalizationManager::GetPluralForm(std::string_view key, int number) const {
    if (!_pluralRule)
        return {};
    const std::string text = GetString(key);
    std::vector<std::string_view> forms;
    // "coin,coins" gives two forms, an empty text gives one empty form, so front() below has
    // something to return. The forms are views into text, which has to stay alive and unchanged
    // until one is copied out.
    for (std::string_view rest = text;;) {
        const std::size_t end = rest.find(_pluralDelimiter);
        forms.push_back(rest.substr(0, end));
        if (end == rest.npos)
            break;
        rest.remove_prefix(end + 1);
    }
    // The rule's index is valid only for as many forms as it expects, so with another count it
    // isn't asked.
    if (std::ssize(forms) != _pluralRule->PluralForms) {
        _logger.ErrorFormat("Wrong amount of pluralizations. Expected {0}. Got {1}. Returning first pluralization",
                            _pluralRule->PluralForms, forms.size());
        return std::string(forms.front());
    }
    // Widened first, because the magnitude of the smallest int doesn't fit an int: -2147483648
    // becomes 2147483648 and is then capped at 2147483647. Otherwise -3 takes the same form as 3.
    const std::int64_t magnitude = std::abs(static_cast<std::int64_t>(number));
    const int form = _pluralRule->GetPluralFormIndex(static_cast<int>(std::min<std::int64_t>(magnitude, INT32_MAX)));
    return std::string(forms[form]);
}

}  // namespace QARVO::Dunrail::Meta
