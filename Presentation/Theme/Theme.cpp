/*
 * Resolves which templates a theme offers for a kind of asset, its parents' included. Entries
 * fills the cache on first use: FillFrom climbs to the farthest parent and comes back down, and
 * Resolve lets the nearer theme replace what is there. GetOverridenParentGroups and
 * SaveParentOverrideList turn the overrides into an editable list and back.
 */
#include "Presentation/Theme/Theme.h"

#include "Engine/Content/MayBeNone.h"
#include "Engine/Platform/Format.h"
#include "Engine/Platform/Log.h"
#include "Engine/Types.h"

#include <algorithm>

namespace QARVO::Dunrail {

const std::vector<Theme::ResolvedEntry>& Theme::Entries() {
    if (_cache.empty())
        RefreshCache();
    return _cache;
}

// An empty list for no kind, null for a kind the theme doesn't know. The pointer leads into the
// cache and holds until RefreshCache.
const Theme::Assets* Theme::RequestAssets(const Engine::Ref<ThemedAssetType>& kind) {
    static const Assets nothing;
    if (!kind)
        return &nothing;
    for (const ResolvedEntry& entry : Entries())
        if (Common::AreSame(entry.Type, kind))
            return &entry.Templates;
    return nullptr;
}

constexpr int MostParents = 10;

void Theme::LogLoop() const {
    Engine::LogError(Engine::Format(
        "More than 10 parents in Theme {0}. This is most likely an infinite loop. Breaking out", Name()));
}

void Theme::RefreshCache() {
    _cache.clear();
    FillFrom(*this, 0);
}

void Theme::FillFrom(const Theme& theme, int depth) {
    // This theme has depth 0, so ten parents pass and the eleventh is refused; what the nearer
    // ones hold is still filled in.
    if (depth > MostParents) {
        LogLoop();
        return;
    }
    if (theme._parent)
        FillFrom(*theme._parent, depth + 1);  // first, so that what is nearer wins
    // An override with no templates counts if it doesn't inherit: it empties the parent's list.
    // The theme's own groups follow and win over it.
    for (const Entry& entry : theme._parentOverride)
        if (entry.Type && (!entry.Templates.empty() || !entry.InheritParentAssets))
            Resolve(entry, theme);
    for (const Group& group : theme._groups)
        for (const Entry& entry : group.Entries)
            if (entry.Type && !entry.Templates.empty())
                Resolve(entry, theme);
}

void Theme::Resolve(const Entry& entry, const Theme& theme) {
    auto known = std::find_if(_cache.begin(), _cache.end(),
                              [&](const ResolvedEntry& each) { return Common::AreSame(each.Type, entry.Type); });
    // insert may move the elements, so the iterator is taken anew.
    if (known == _cache.end())
        known = _cache.insert(known, {entry.Type, {}});
    // Replaces the parent's list, doesn't add to it. Nulls are then erased from this copy; the
    // entry keeps them.
    known->Templates = entry.Templates;
    if (std::erase_if(known->Templates, [](const auto& asset) { return !asset; }) > 0)
        Engine::LogError(theme.Name() + ": Null ThemeAsset found for asset type " + entry.Type->Name());
}

std::vector<Theme::Group> Theme::GetOverridenParentGroups() const {
    std::vector<Group> groups;
    int ancestors = 0;
    for (const Theme* theme = _parent.Get(); theme; theme = theme->_parent.Get()) {
        for (const Group& group : theme->_groups) {
            Group& shown = groups.emplace_back(Group{group.Name, {}});
            for (const Entry& entry : group.Entries) {
                const auto own = std::find_if(_parentOverride.begin(), _parentOverride.end(), [&](const Entry& each) {
                    return Common::AreSame(each.Type, entry.Type);
                });
                // Kinds without an override of their own get an empty, inheriting entry, which
                // SaveParentOverrideList drops again.
                shown.Entries.push_back(own == _parentOverride.end() ? Entry{entry.Type, true, {}} : *own);
            }
        }
        if (++ancestors > MostParents) {
            LogLoop();
            break;
        }
    }
    return groups;
}
void Theme::SaveParentOverrideList(const std::vector<Group>& groups) {
    // Starts from nothing, so groups must hold the overrides that are to stay.
    _parentOverride.clear();
    for (const Group& group : groups)
        for (const Entry& entry : group.Entries)
            if (!entry.Templates.empty() || !entry.InheritParentAssets)
                _parentOverride.push_back(entry);
}

static void Describe(Engine::TypeBuilder<Theme::Entry>& type) {
    type.Field<&Theme::Entry::Type>().Field<&Theme::Entry::InheritParentAssets>().Field<&Theme::Entry::Templates>();
}
static const Engine::Described<Theme::Entry> entry;

static void Describe(Engine::TypeBuilder<Theme::Group>& type) {
    type.Field<&Theme::Group::Name>().Field<&Theme::Group::Entries>();
}
static const Engine::Described<Theme::Group> group;

void Describe(Engine::TypeBuilder<Theme>& type) {
    type.Base<Engine::DataObject>()
        .Field<&Theme::_parent>(Engine::MayBeNone())
        .Field<&Theme::_parentOverride>()
        .Field<&Theme::_groups>();
}
static const Engine::Described<Theme> theme;

}  // namespace QARVO::Dunrail
