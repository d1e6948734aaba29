#pragma once

#include "Presentation/Theme/ThemedAsset.h"
#include "Presentation/Theme/ThemedAssetType.h"

#include <span>
#include <string>
#include <vector>

namespace QARVO::Dunrail {

/// What stands for each kind of thing in one theme. What a theme leaves out it takes from its parent.
class Theme final : public Engine::DataObject {
public:
    using Assets = std::vector<Engine::Ref<ThemedAsset>>;  // templates

    struct Entry {
        Engine::Ref<ThemedAssetType> Type;
        bool InheritParentAssets = true;  // else an entry without templates takes away the parent's
        Assets Templates;
    };
    struct Group {
        std::string Name;
        std::vector<Entry> Entries;
    };
    struct ResolvedEntry {
        Engine::Ref<ThemedAssetType> Type;
        Assets Templates;
    };

    const std::vector<ResolvedEntry>& Entries();

    /// None when the theme has nothing of that kind; an empty list when no kind is given.
    const Assets* RequestAssets(const Engine::Ref<ThemedAssetType>& kind);

    void RefreshCache();

    // For those who edit themes: all that the ancestors have, with what this theme puts in its place.

    std::vector<Group> GetOverridenParentGroups() const;
    void SaveParentOverrideList(const std::vector<Group>& groups);

protected:
    void OnEnabled() override { RefreshCache(); }

private:
    friend void Describe(Engine::TypeBuilder<Theme>& type);
    void LogLoop() const;
    void FillFrom(const Theme& theme, int depth);
    void Resolve(const Entry& entry, const Theme& theme);

    // Set in content.
    Engine::Ref<Theme> _parent;
    std::vector<Entry> _parentOverride;
    std::vector<Group> _groups;

    std::vector<ResolvedEntry> _cache;  // in the order in which the kinds came
};

}  // namespace QARVO::Dunrail
