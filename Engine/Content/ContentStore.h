#pragma once

#include "Engine/Content/Importer.h"
#include "Engine/Content/ObjectReader.h"
#include "Engine/DataObject.h"
#include "Engine/FramePart.h"
#include "Engine/Scene.h"
#include "Engine/Task.h"

#include <filesystem>
#include <map>
#include <unordered_map>

namespace Engine {

class ContentFiles;

/// A text among the resources; both are empty when there is none.
struct TextResource {
    std::string name, text;
};

/// All that designers made, as the running world has it: data objects, assets, templates, scenes, texts.
///
/// A file holds one object or a list of them. What is wrong in it costs one log line each, and the value or
/// object that it is about; the rest is loaded.
class ContentStore final : public FramePart {
public:
    ContentStore();
    ~ContentStore() override;
    static ContentStore& Current();
    static std::filesystem::path ShippedFolder();  // beside the running program

    void Load(const std::filesystem::path& folder);
    void Load(ContentFiles& content);

    /// Before Load, for a game that somebody plays: workers read large files while frames pass, so that the
    /// first picture is there at once. Whatever must repeat itself has everything when Load returns.
    void ReadLate() { _readsLate = true; }
    bool IsComplete() const { return _reading == 0; }

    /// What lies in the folder OnDemand is only read for those who ask: for the asset itself, or for a data
    /// object that refers to it.
    Task<void> Bring(Ref<EngineObject> asset);
    void GiveBack(Ref<EngineObject> asset);  // once for each Bring

    /// For texts in tests and tools; `file` stands in messages only.
    void Load(std::string_view text, std::string file);

    /// Lets content refer to an object that code has made.
    void Add(DataObject& object) { _names.Add(object); }

    Scene& LoadScene(std::string_view name);  // throws when there is none
    SceneObject* FindTemplate(std::string_view name) const;
    std::vector<SceneObject*> Templates() const;  // by name

    /// What the path means: one object, or all that have a plain name.
    std::vector<EngineObject*> FindResources(std::string_view path) const;
    TextResource FindText(std::string_view path) const;
    std::vector<TextResource> FindTexts(std::string_view folder) const;

    /// Wires the references of an object that is made at run time, as those of loaded ones.
    void BindFields(const TypeInfo& type, void* object) { _names.BindFields(type, object); }

    int ErrorCount() const { return _names.ErrorCount(); }

    void Run(Phase) override {}

private:
    struct Entry;
    using EntriesByObject = std::unordered_map<const EngineObject*, Entry*>;
    void Enter(const std::string& file, const Value& content, std::vector<Entry>& entries);
    void EnterAll(std::vector<Entry>& entries);
    std::vector<const Entry*> SourcesOf(const Entry& entry, const EntriesByObject& byObject);
    void Fill(Entry& entry, const EntriesByObject& byObject);
    void Enable(Entry& entry, const EntriesByObject& byObject);
    void Bind(const std::string& file, const JsonDict& binding);
    void ImportAsset(const std::filesystem::path& file, const std::string& path);
    struct LateFile;
    struct OnDemand;
    Task<void> Read(LateFile file);
    std::vector<OnDemand*> OnDemandOf(const EngineObject* asset) const;  // it, and what it refers to

    ContentNames _names;
    TreeReader::Sources _templates;
    TreeReader::Sources _scenes;
    std::vector<TreeReader::Source> _bindings;                     // still to be done
    std::map<std::string, EngineObject*, std::less<>> _resources;  // by path
    std::vector<std::pair<std::string, std::filesystem::path>> _texts;

    bool _readsLate = false;
    int _reading = 0;  // files that workers have
    std::unordered_map<const EngineObject*, std::unique_ptr<OnDemand>> _onDemand;
    std::unordered_multimap<const EngineObject*, const EngineObject*> _needs;  // who refers to which of them
};

/// A data object, an asset or a template, by its path without the file's ending, or by its plain name. None
/// when it is missing or of another class.
template <class T>
Ref<T> LoadResource(std::string_view path) {
    for (EngineObject* found : ContentStore::Current().FindResources(path)) {
        if (T* wanted = dynamic_cast<T*>(found))
            return Ref<T>(wanted);
        if constexpr (!std::same_as<T, SceneObject>)
            if (auto* root = dynamic_cast<SceneObject*>(found))
                if (const Ref<T> part = root->template Find<T>())
                    return part;
    }
    return {};
}

}  // namespace Engine
