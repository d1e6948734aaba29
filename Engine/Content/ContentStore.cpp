/*
 * Loads content into the world in two rounds and afterwards finds scenes, templates, resources and
 * texts by name. Enter first makes data objects and templates, still empty, so that files can
 * refer to each other in any order; EnterAll then wires, fills and enables them. Assets go through
 * ImportAsset, which may leave one empty until a worker has read it or until Bring asks for it.
 * Scenes and texts are only noted, and are built or read when asked for.
 */
#include "Engine/Content/ContentStore.h"

#include "Engine/Completion.h"
#include "Engine/Content/ContentFiles.h"
#include "Engine/Layers.h"
#include "Engine/World.h"

#include <SDL.h>

#include <ranges>
#include <sstream>
#include <unordered_set>

namespace Engine {

namespace fs = std::filesystem;

static const RegisteredPart<ContentStore> contentStore;

namespace {

std::string WithoutEnding(const std::string& path) {
    // A dot before the last slash belongs to a folder: "v1.2/readme" stays whole, while
    // "Help/en.txt" becomes "Help/en".
    const auto dot = path.rfind('.');
    return dot == path.npos || path.find('/', dot) != path.npos ? path : path.substr(0, dot);
}

}  // namespace

/// One object of a file, from its reading until it is ready.
struct ContentStore::Entry {
    std::string file;
    std::shared_ptr<JsonDict> content;
    DataObject* data = nullptr;  // one of the two
    SceneObject* root = nullptr;
    std::vector<EngineObject*> refers = {};
};

/// An asset that exists, but is still empty.
struct ContentStore::LateFile {
    fs::path file;
    std::string shown;  // in messages
    const LateImport& import;
    Ref<DataObject> made;
};
struct ContentStore::OnDemand {
    LateFile file;
    std::unique_ptr<Completion<void>> read;  // none until somebody asks
    // Calls of Bring that no GiveBack has answered yet.
    int users = 0;
};

// Both are defined here because a unique_ptr needs the whole OnDemand to destroy it.
ContentStore::ContentStore() = default;
ContentStore::~ContentStore() = default;

ContentStore& ContentStore::Current() { return World::Current().Part<ContentStore>(); }

fs::path ContentStore::ShippedFolder() {
    // Null when SDL can't tell; the path is then "Content" below the working folder. The text
    // belongs to the caller, who frees it with SDL_free.
    char* folder = SDL_GetBasePath();
    const fs::path found = fs::path(folder ? folder : "") / "Content";
    SDL_free(folder);
    return found;
}

void ContentStore::Load(const fs::path& folder) {
    ContentFiles content(folder);
    Load(content);
}
void ContentStore::Load(ContentFiles& content) {
    _names.FindLinesIn(content.folder);
    if (content.missing)
        _names.Error(content.folder.string() + ": the game's content is missing: " + content.missing.message());
    std::vector<Entry> entries;
    for (auto& [file, path, json] : content.files) {
        const std::string shown = "Content/" + path;
        try {
            // Only files that a reader thread parses have a valid future. get() waits for it and
            // throws again what the reading threw, so that one bad file costs only itself.
            if (json.valid()) {
                const JsonReading reading = json.get();
                if (reading.error)
                    throw ContentError(reading.error->ToText());
                Enter(shown, reading.value, entries);
            } else if (path.starts_with("Texts/")) {
                _texts.emplace_back(WithoutEnding(path.substr(6)), file);
            } else if (file.filename() == "Mistakes.txt") {  // of recipes; the workshop found them
                std::istringstream mistakes(ReadFile(file));
                for (std::string each; std::getline(mistakes, each);)
                    _names.Error(each);
            } else {
                ImportAsset(file, path);
            }
        } catch (const std::exception& error) {
            _names.Error(shown + ": " + error.what());
        }
    }
    // Only now are the objects of all files there to be referred to.
    EnterAll(entries);
}

void ContentStore::Load(std::string_view text, std::string file) {
    std::vector<Entry> entries;
    const JsonReading reading = ReadJson(text);
    if (reading.error)
        _names.Error(file + ": " + reading.error->ToText());
    else
        Enter(file, reading.value, entries);
    EnterAll(entries);
}

/// A file that nobody knows, such as a licence, is none.
void ContentStore::ImportAsset(const fs::path& file, const std::string& path) {
    const std::string name = file.stem().string(), ending = file.extension().string();
    if (const Import import = FindImporter(ending)) {
        _names.Add(import(name, file));
        return;
    }
    const LateImport* const import = FindLateImporter(ending);
    if (!import)
        return;
    constexpr std::uintmax_t small = 32 * 1024;  // read sooner than handed to a worker
    DataObject& made = import->make(name);
    // Named before it is read, so that others can refer to it while it is still empty.
    _names.Add(made);
    const LateFile late{file, "Content/" + path, *import, made};
    if (!_readsLate)
        import->read(ReadFile(file))(made);
    else if (path.starts_with("OnDemand/"))
        _onDemand.emplace(&made, std::make_unique<OnDemand>(OnDemand{late, nullptr}));
    else if (import->canWait && fs::file_size(file) > small)
        Detach(Read(late));
    else
        import->read(ReadFile(file))(made);
}

// The file comes by value, as the coroutine may outlive the caller's own. The worker only turns
// the bytes into a function; the asset itself is filled after the wait, if it is still there.
// Errors are caught here, so that _reading goes down again after a failure too.
Task<void> ContentStore::Read(LateFile late) {
    ++_reading;
    try {
        const LateImport::Fill fill =
            co_await RunOnPool([file = late.file, read = late.import.read] { return read(ReadFile(file)); });
        if (late.made)
            fill(*late.made);
    } catch (const std::exception& error) {
        _names.Error(late.shown + ": " + error.what());
    }
    --_reading;
}

// Finds the asset itself and what it refers to directly, as Fill noted in _needs; the references
// of those are not followed. The pointers stay good when the map grows, because it holds each
// OnDemand by unique_ptr.
std::vector<ContentStore::OnDemand*> ContentStore::OnDemandOf(const EngineObject* asset) const {
    std::vector<OnDemand*> found;
    const auto add = [&](const EngineObject* each) {
        if (const auto known = _onDemand.find(each); known != _onDemand.end())
            found.push_back(known->second.get());
    };
    add(asset);
    for (auto [need, end] = _needs.equal_range(asset); need != end; ++need)
        add(need->second);
    return found;
}
Task<void> ContentStore::Bring(Ref<EngineObject> asset) {
    const std::vector<OnDemand*> wanted = OnDemandOf(asset.Get());
    // All are counted before the first wait, so that a GiveBack by someone else meanwhile can't
    // empty one that this call still needs.
    for (OnDemand* const each : wanted)
        ++each->users;
    for (OnDemand* const each : wanted) {
        if (!each->read) {
            // Set before the wait: a second caller then finds it and waits below instead of
            // reading the file again.
            each->read = std::make_unique<Completion<void>>();
            co_await Read(each->file);
            each->read->Settle();
        }
        co_await each->read->Wait();
    }
}
void ContentStore::GiveBack(Ref<EngineObject> asset) {
    for (OnDemand* const each : OnDemandOf(asset.Get())) {
        const LateFile& file = each->file;
        // Emptied only when the last user has gone, the importer can do it and the reading is
        // over; until then the Completion must stay, as someone may wait for it.
        if (--each->users > 0 || !file.import.empty || !each->read || !each->read->IsSettled())
            continue;
        each->read.reset();
        if (file.made)
            file.import.empty(*file.made);
    }
}

/// Makes what a file describes, still empty, so that everything can refer to everything.
void ContentStore::Enter(const std::string& file, const Value& content, std::vector<Entry>& entries) {
    if (const auto list = content.List()) {
        for (const Value& each : *list)
            Enter(file, each, entries);
        return;
    }
    const auto object = content.Dict();
    if (!object)
        throw ContentError("a file holds an object or a list of them");

    Entry entry{file, object};
    std::string name;
    if (const auto scene = object->GetString("scene")) {
        if (!_scenes.try_emplace(*scene, TreeReader::Source{file, object}).second)
            _names.Error(file, *object, "scene", "there is another scene \"" + *scene + "\"");
        return;
    }
    if (const auto named = object->GetString("template")) {
        name = *named;
        if (!_templates.try_emplace(name, TreeReader::Source{file, object}).second) {
            _names.Error(file, *object, "template", "there is another template \"" + name + "\"");
            return;
        }
        entry.root = &World::Current().CreateTemplate(name);
        _names.Add(*entry.root);
    } else if (const auto bound = object->GetString("bind")) {
        // Its object may come in a later file, so it waits for EnterAll.
        _bindings.push_back({file, object});
        return;
    } else {
        name = object->GetString("name").value_or("");
        const std::string typeName = object->GetString("type").value_or("");
        const TypeInfo* type = _names.FindType(typeName);
        if (!type || !type->DerivesFrom(Types::Of<DataObject>())) {
            _names.Error(file, *object, "type",
                         "there is no data object class \"" + typeName + "\"" +
                             Suggestion(typeName, _names.ShortNamesOf(Types::Of<DataObject>())));
            return;
        }
        // Names must differ only within one class, as FindData looks for the very class.
        if (_names.FindData(*type, name)) {
            _names.Error(file, *object, "name", "there is another " + typeName + " \"" + name + "\"");
            return;
        }
        entry.data = &World::Current().BeginData(*type, name);
        _names.Add(*entry.data);
    }
    // The path is made of the file's folder and the object's name: "Iron" in
    // "Content/Items/Metals.json" becomes "Items/Iron", and in "Content/Metals.json" just "Iron".
    // The first to take a path keeps it.
    const std::string folder = fs::path(file).lexically_relative("Content").parent_path().generic_string();
    _resources.try_emplace(folder.empty() ? name : folder + "/" + name,
                           entry.data ? static_cast<EngineObject*>(entry.data) : entry.root);
    entries.push_back(std::move(entry));
}

/// What "copyOf" means: an object of the same class, or else of the nearest kin.
static DataObject* FindOriginal(const ContentNames& names, const TypeInfo& type, std::string_view name) {
    if (DataObject* const same = names.FindData(type, name))
        return same;
    // Goes from the nearest base upwards, so that a sibling comes before a more distant relative.
    // DataObject itself is left out, or any data object of that name would do.
    for (const TypeInfo* base = type.base; base && base != &Types::Of<DataObject>(); base = base->base)
        for (EngineObject* const object : names.Find(name))
            if (object->Type().DerivesFrom(*base))
                return dynamic_cast<DataObject*>(object);
    return nullptr;
}

void ContentStore::EnterAll(std::vector<Entry>& entries) {
    // The order matters. Fill uses the wirings, so they come first; layer tables must be ready
    // before the trees are built; the other data is enabled last, when its neighbours hold their
    // values. The exchange keeps the next Load from making the same bindings again.
    for (const auto& [file, binding] : std::exchange(_bindings, {}))
        Bind(file, *binding);

    // Holds pointers into entries, which must not grow from here on.
    EntriesByObject byObject;
    for (Entry& entry : entries)
        if (entry.data)
            byObject[entry.data] = &entry;
    for (Entry& entry : entries)  // trees name layers
        if (dynamic_cast<LayerTable*>(entry.data)) {
            Fill(entry, byObject);
            Enable(entry, byObject);
        }
    TreeReader trees(_names, _templates);
    for (Entry& entry : entries)
        if (entry.root)
            trees.Build(*entry.root, *entry.content, {entry.file, entry.root, entry.root});
    for (Entry& entry : entries)
        if (entry.data)
            Fill(entry, byObject);
    trees.Finish();
    for (Entry& entry : entries)
        if (entry.data)
            Enable(entry, byObject);
}

/// The entry itself, the one that its "copyOf" names, the one that this names, and so on.
std::vector<const ContentStore::Entry*> ContentStore::SourcesOf(const Entry& entry, const EntriesByObject& byObject) {
    // If "Steel" copies "Iron" and that copies "Metal", this gives Steel, Iron, Metal.
    std::vector<const Entry*> sources{&entry};
    while (const auto name = sources.back()->content->GetString("copyOf")) {
        const auto original = byObject.find(FindOriginal(_names, entry.data->Type(), *name));
        // byObject knows only the objects of this load, so an original from an earlier one counts
        // as missing. One that is in the list already would lead round in a circle. Either way the
        // chain ends here, and the sources found so far are used.
        if (original == byObject.end() || std::ranges::find(sources, original->second) != sources.end()) {
            _names.Error(entry.file, *sources.back()->content, "copyOf",
                         "\"" + entry.data->Name() + "\": there is no other " +
                             std::string(entry.data->Type().ShortName()) + " \"" + *name + "\" to copy");
            break;
        }
        sources.push_back(original->second);
    }
    return sources;
}
void ContentStore::Fill(Entry& entry, const EntriesByObject& byObject) {
    const TypeInfo& type = entry.data->Type();
    // The address of the whole object, which can differ from that of its DataObject part.
    void* const object = dynamic_cast<void*>(entry.data);
    _names.BindFields(type, object);
    ObjectReader reader(_names);
    // The farthest original comes first and the object's own content last, so that nearer values
    // overwrite farther ones: Metal, Iron, Steel.
    for (const Entry* const source : SourcesOf(entry, byObject) | std::views::reverse)
        reader.Fill(type, object, *source->content, {source->file}, &source->data->Type() != &type);
    entry.refers = reader.TakeReferred();
    // Bring for this object then also reads the assets that it refers to.
    for (const EngineObject* const other : entry.refers)
        if (_onDemand.contains(other))
            _needs.emplace(entry.data, other);
}
/// After those that it refers to: a theme looks at its parent theme.
void ContentStore::Enable(Entry& entry, const EntriesByObject& byObject) {
    // Taking the list away first ends circles: when A and B refer to each other, the second visit
    // to A finds nothing left to follow. An object may come here several times, through others
    // that refer to it and from EnterAll.
    for (EngineObject* const other : std::exchange(entry.refers, {}))
        if (const auto found = byObject.find(other); found != byObject.end())
            Enable(*found->second, byObject);
    try {
        World::Current().EnableData(*entry.data);
    } catch (const std::exception& error) {
        _names.Error(entry.file, *entry.content, "name",
                     "\"" + entry.data->Name() + "\" failed when it was enabled: " + error.what());
    }
}

void ContentStore::Bind(const std::string& file, const JsonDict& binding) {
    const std::string name = binding.GetString("bind").value_or("");
    const std::string typeName = binding.GetString("type").value_or("");
    const TypeInfo* type = _names.FindType(typeName);
    DataObject* object = type ? _names.FindData(*type, name) : nullptr;
    if (!object) {
        _names.Error(file, binding, "bind", "there is no " + typeName + " \"" + name + "\" to be bound");
        return;
    }
    for (const Value& entry : *binding.GetList("fields")) {
        const std::string field = entry.As<std::string>();
        // "Button.sound" wires the field "sound" of "Button", and "*.sound" goes by the field's
        // name alone. A field that fails is reported and the rest still get wired.
        const auto dot = field.find('.');
        try {
            _names.BindField(field.substr(0, dot), field.substr(dot + 1), *object, file, binding);
        } catch (const ContentError& error) {
            _names.Error(file, binding, "fields", "\"" + name + "\": " + error.what());
        }
    }
}

Scene& ContentStore::LoadScene(std::string_view name) {
    const auto found = _scenes.find(name);
    if (found == _scenes.end())
        throw std::runtime_error("There is no scene \"" + std::string(name) + "\".");
    const auto& [file, tree] = found->second;
    // Built anew from the kept JSON at each call. Entries of "objects" that aren't objects
    // themselves are passed over.
    return World::Current().LoadScene(std::string(name), [&] {
        TreeReader trees(_names, _templates);
        if (const auto objects = tree->GetList("objects"))
            for (const Value& entry : *objects)
                if (const auto root = entry.Dict()) {
                    SceneObject& object = CreateObject(root->GetString("name").value_or("Object"));
                    trees.Build(object, *root, {file, &object, nullptr});
                }
        trees.Finish();
    });
}

SceneObject* ContentStore::FindTemplate(std::string_view name) const {
    // A data object may have the same name; it is passed over.
    for (EngineObject* object : _names.Find(name))
        if (auto* root = dynamic_cast<SceneObject*>(object))
            return root;
    return nullptr;
}

std::vector<SceneObject*> ContentStore::Templates() const {
    std::vector<SceneObject*> templates;
    for (const auto& [name, source] : _templates)
        templates.push_back(FindTemplate(name));
    return templates;
}

std::vector<EngineObject*> ContentStore::FindResources(std::string_view path) const {
    // A full path such as "Items/Iron" gives one object; anything else is taken for a plain name
    // and gives all that have it.
    if (const auto found = _resources.find(path); found != _resources.end())
        return {found->second};
    return _names.Find(path);
}

TextResource ContentStore::FindText(std::string_view path) const {
    // The file is read at each call. For "Texts/Help/en.txt" the path is "Help/en" and the name in
    // the result "en"; an unknown path gives an empty resource.
    for (const auto& [known, file] : _texts)
        if (known == path)
            return {fs::path(known).filename().string(), ReadFile(file)};
    return {};
}

std::vector<TextResource> ContentStore::FindTexts(std::string_view folder) const {
    std::vector<TextResource> texts;
    // The slash must follow at once, so "Help" finds "Help/en" and "Help/more/tips" but not
    // "Helpers/en". The folder comes without a slash at its end; an empty one means all texts.
    for (const auto& [path, file] : _texts)
        if (folder.empty() || (path.starts_with(folder) && path.size() > folder.size() && path[folder.size()] == '/'))
            texts.push_back({fs::path(path).filename().string(), ReadFile(file)});
    return texts;
}

}  // namespace Engine
