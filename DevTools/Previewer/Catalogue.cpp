/*
 * Scans the content folders for characters and boards, loads configs and animation clips for the
 * characters found, and answers the previewer's lookups from the results. The previews are built
 * on top of the character scan, so asking for a config, a clip or the animation names runs the
 * scan too if it hasn't run yet. Results are kept per world after the first request, so folders
 * added later don't show up in that world. The list of animation names is shared and can be
 * reordered by the call that returns it.
 */
#include "DevTools/Previewer/Catalogue.h"

#include "App/AppCore.h"
#include "DevTools/DebugContentInjector.h"
#include "Engine/Animation/AnimatorController.h"
#include "Engine/OrderedMap.h"
#include "Engine/PerWorld.h"
#include "Engine/Text.h"
#include "Foundation/Logging/AppLegacyLoggers.h"
#include "Presentation/Character/OutfitConfigs.h"

#include <algorithm>
#include <filesystem>
#include <map>
#include <optional>

namespace QARVO::Dunrail {

namespace fs = std::filesystem;
using Injector = DebugContentInjector;
using Ids = std::vector<std::string>;
using Clips = std::vector<Engine::Ref<Engine::AnimationClip>>;
/// By id, in the order of the folders.
using IdLists = std::vector<std::pair<std::string, Ids>>;

// Made on first request, one for each world. Callers share the object itself, so a field changed
// through one pointer is seen through the others.
const std::shared_ptr<AnimPreviewerSelection>& AnimPreviewerSelection::Default() {
    static Engine::PerWorld<std::shared_ptr<AnimPreviewerSelection>> selection;
    if (!*selection)
        *selection = std::make_shared<AnimPreviewerSelection>();
    return *selection;
}

static std::vector<std::string> FoldersOf(const char* kind) {
    const std::string path = AppCore::DataPath() + "/" + kind;
    if (!fs::is_directory(path))
        throw std::runtime_error("There is no folder " + path);
    return Injector::GetContentFolders(path);
}
static Ids IdsOf(const IdLists& lists) {
    Ids ids;
    for (const auto& [id, list] : lists)
        ids.push_back(id);
    return ids;
}
// Returns a copy. An unknown id gives an empty list, just like a known one that has nothing in its
// list.
static Ids ListOf(const IdLists& lists, const std::string& id) {
    const auto found = std::ranges::find(lists, id, &IdLists::value_type::first);
    return found == lists.end() ? Ids() : found->second;
}

static const IdLists& Characters() {
    static Engine::PerWorld<std::optional<IdLists>> characters;
    if (*characters)
        return **characters;
    IdLists found;
    for (const std::string& folder : FoldersOf(Injector::BaseCharactersContentPath)) {
        const std::string outfits = folder + "/" + Injector::OutfitsFolder;
        // A character without an outfits folder is left out with a warning; one whose folder
        // yields no id is left out silently. Neither stops the scan.
        if (!fs::is_directory(outfits))
            AppLegacyLoggers::Instance().Validation.WarningFormat(
                " Outfits directory doesn't exist for in the character folder {0}",
                fs::path(folder).filename().string());
        else if (const std::string id = Injector::GetCharacterIdFromFile(outfits); !id.empty())
            found.emplace_back(id, Injector::GetCharacterOutfitsFromDirectory(outfits));
    }
    // Stored only once the scan is complete. If something throws before this, the cache stays
    // empty and the next call scans again.
    return characters->emplace(std::move(found));
}
static const IdLists& Boards() {
    static Engine::PerWorld<std::optional<IdLists>> boards;
    if (*boards)
        return **boards;
    IdLists found;
    for (const std::string& folder : FoldersOf(Injector::BaseHoveboardsContentPath))
        if (const std::string id =
                Injector::ExtractBoardIdFromPath(folder + "/" + Injector::ModelsFolder, Injector::BoardPrefix);
            !id.empty())
            found.emplace_back(id, Injector::GetBoarVariantsFromDirectory(folder + "/" + Injector::VariantsFolder));
    return boards->emplace(std::move(found));
}

Ids AnimPreviewerSelectorHelper::GetCharactersList() { return IdsOf(Characters()); }
Ids AnimPreviewerSelectorHelper::GetCharacterOutfits(const std::string& id) { return ListOf(Characters(), id); }
std::vector<Ids> AnimPreviewerSelectorHelper::GetOutfitsList() {
    std::vector<Ids> outfits;
    // Same order as GetCharactersList, so the outfits at index 2 belong to the character at index
    // 2.
    for (const auto& [id, list] : Characters())
        outfits.push_back(list);
    return outfits;
}
Ids AnimPreviewerSelectorHelper::GetBoardsList() { return IdsOf(Boards()); }
Ids AnimPreviewerSelectorHelper::GetBoardUpgrades(const std::string& id) { return ListOf(Boards(), id); }

// Movements

namespace {
struct Previews {
    std::map<std::string, CharacterPreviewData> characters;
    Clips clips;  // of all, each once
    std::optional<std::vector<std::string>> names;
};
}  // namespace

template <class T>
static Engine::Ref<T> Look(const std::string& character, const std::string& outfit, const char* purpose) {
    // Data is found by name: character "torvin", outfit "default" and purpose "run" give
    // "torvin_default_run".
    return Engine::World::Current().FindData<T>(character + "_" + outfit + "_" + purpose);
}
static void AddClips(Clips& clips, const Engine::Ref<Engine::RuntimeAnimatorController>& animator) {
    if (!animator)
        return;
    // Goes through the base clips but collects what ClipFor returns for them. Missing clips and
    // those already collected are skipped, and the order of first appearance is kept.
    for (const auto& original : animator->Base().Clips())
        if (const auto& clip = animator->ClipFor(original); clip && std::ranges::find(clips, clip) == clips.end())
            clips.push_back(clip);
}
/// His outfits, and all that their animators play.
static CharacterPreviewData LoadPreview(const std::string& id) {
    CharacterPreviewData preview;
    preview.FolderName = id;
    auto& config = Engine::World::Current().CreateData<CharacterConfig>(id + "_Config.preview");
    config.CharacterId = id;
    for (const std::string& outfit : AnimPreviewerSelectorHelper::GetCharacterOutfits(id)) {
        config.Outfits.push_back(
            {outfit, Look<OutfitBaseConfig>(id, outfit, "run"), Look<OutfitIdleConfig>(id, outfit, "idle"),
             Look<OutfitMenuConfig>(id, outfit, "menu"), Look<OutfitMenuConfig>(id, outfit, "thumbnail")});
        if (const auto& menu = config.Outfits.back().Menu)
            AddClips(preview.Clips, menu->PoseAnimator());
    }
    // Looked up for every character, so their clip lists can overlap. The common lists of clips
    // and names have to drop duplicates for this reason.
    AddClips(preview.Clips, Engine::World::Current().FindData<Engine::RuntimeAnimatorController>("TorvinRun"));
    if (const auto first =
            Engine::World::Current().FindData<Engine::AnimationClip>(AnimPreviewerSelection::DefaultAnimation))
        preview.Clips.push_back(first);  // no animator plays it
    preview.Config = config;
    // Runs after the last clip is added, so that a name and its clip have the same index.
    for (const auto& clip : preview.Clips)
        preview.AnimationNames.push_back(clip->Name());
    return preview;
}
static Previews& AllPreviews() {
    // Cached like the scans. Once stored, this also keeps LoadPreview from creating the same
    // config data again in one world.
    static Engine::PerWorld<std::optional<Previews>> previews;
    if (*previews)
        return **previews;
    Previews loaded;
    for (const std::string& id : AnimPreviewerSelectorHelper::GetCharactersList()) {
        const auto& made = loaded.characters[id] = LoadPreview(id);
        for (const auto& clip : made.Clips)
            if (std::ranges::find(loaded.clips, clip) == loaded.clips.end())
                loaded.clips.push_back(clip);
    }
    return previews->emplace(std::move(loaded));
}

Engine::Ref<CharacterConfig> AnimPreviewerSelectorHelper::GetCharacterConfig(const std::string& id) {
    const auto found = AllPreviews().characters.find(id);
    return found == AllPreviews().characters.end() ? Engine::Ref<CharacterConfig>() : found->second.Config;
}
// Returns the shared list, not a copy. A later call for another character may change its order
// under the reference, so copy it when indexes must stay valid.
const std::vector<std::string>& AnimPreviewerSelectorHelper::CharacterAnimationsList(const std::string& characterID) {
    Previews& previews = AllPreviews();
    if (!previews.names) {
        previews.names.emplace();
        for (const auto& [id, preview] : previews.characters)
            for (const std::string& name : preview.AnimationNames)
                if (std::ranges::find(*previews.names, name) == previews.names->end())  // they share their clips
                    previews.names->push_back(name);
    }
    auto& names = *previews.names;
    // Letter case is ignored and the id may stand anywhere in the name: "torvin" matches
    // "FestiveTorvin_Breathe".
    const auto own = std::ranges::find_if(names, [&](const std::string& name) {
        return Engine::InSmallLetters(name).find(Engine::InSmallLetters(characterID)) != name.npos;
    });
    // Moves one name to the front and shifts those before it back by one: Idle, Run, TorvinJump,
    // Wave becomes TorvinJump, Idle, Run, Wave.
    if (!characterID.empty() && own != names.end())
        std::rotate(names.begin(), own, own + 1);
    return names;
}
static Engine::Ref<Engine::AnimationClip> Named(const Clips& clips, std::string_view name) {
    // An exact match, letter case included. When two clips share a name, the first in the list
    // wins.
    const auto found = std::ranges::find_if(clips, [&](const auto& clip) { return clip->Name() == name; });
    return found == clips.end() ? Engine::Ref<Engine::AnimationClip>() : *found;
}
Engine::Ref<Engine::AnimationClip> AnimPreviewerSelectorHelper::GetCharacterAnimationClip(std::string_view clipName) {
    return Named(AllPreviews().clips, clipName);
}
Engine::Ref<Engine::AnimationClip> AnimPreviewerSelectorHelper::GetCharacterAnimationClip(const std::string& charID,
                                                                                          std::string_view clipName) {
    const auto found = AllPreviews().characters.find(charID);
    return found == AllPreviews().characters.end() ? Engine::Ref<Engine::AnimationClip>()
                                                   : Named(found->second.Clips, clipName);
}

}  // namespace QARVO::Dunrail
