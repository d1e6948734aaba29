/*
 * Keeps the objects of the content by name and works out what a reference field gets when content
 * says nothing of it. BindField notes the wirings, WiringOf turns them into a list of fields and
 * targets for one class, and BindFields writes these into an object. The lists are kept per class
 * until Add or BindField clears them, since either can change the targets. Error logs each message
 * once.
 */
#include "Engine/Content/ContentNames.h"

#include "Engine/Content/MayBeNone.h"
#include "Engine/Content/Origin.h"
#include "Engine/DataObject.h"
#include "Engine/Json/JsonTree.h"
#include "Engine/Platform/Log.h"
#include "Engine/Text.h"

#include <algorithm>
#include <numeric>

namespace Engine {

namespace {

/// How many letters must be added, dropped, changed or swapped with the next one to make one name of the other. Case
/// costs nothing.
std::size_t Distance(std::string_view a, std::string_view b) {
    const auto isSame = [&](std::size_t i, std::size_t j) { return InSmallLetters(a[i]) == InSmallLetters(b[j]); };
    std::vector<std::size_t> before, row(b.size() + 1);
    std::iota(row.begin(), row.end(), 0);
    for (std::size_t i = 0; i < a.size(); ++i) {
        std::vector<std::size_t> next{i + 1};
        for (std::size_t j = 0; j < b.size(); ++j) {
            // row[j] is the cost of turning the first i letters of a into the first j of b. The
            // three ways here are to change a letter (free when it is the same), to drop one of a
            // and to add one of b.
            next.push_back(std::min({row[j] + !isSame(i, j), row[j + 1] + 1, next[j] + 1}));
            // Two swapped letters cost one step from the row before the last, so "form" is 1 from
            // "from", not 2. At i = 0 that row is still empty.
            if (i > 0 && j > 0 && isSame(i, j - 1) && isSame(i - 1, j))
                next.back() = std::min(next.back(), before[j - 1] + 1);
        }
        before = std::exchange(row, std::move(next));
    }
    return row.back();
}

}  // namespace

std::string NearestName(std::string_view wrong, const std::vector<std::string_view>& names) {
    std::string_view nearest;
    // A name must stay below this limit: a wrong name of 10 letters starts at 5, so 4 mistakes
    // still pass. As it only falls, the first of equally near names wins.
    std::size_t least = std::max<std::size_t>(2, wrong.size() / 2);
    for (const std::string_view name : names) {
        std::size_t distance = Distance(wrong, name);
        const bool isPart = name.find(wrong) != name.npos || wrong.find(name) != wrong.npos;
        if (isPart && std::min(name.size(), wrong.size()) > 2)  // "a" is a part of most
            distance = std::min<std::size_t>(distance, 2);      // a part of it is near, however long the rest
        if (distance < least) {
            least = distance;
            nearest = name;
        }
    }
    return std::string(nearest);
}

std::string Suggestion(std::string_view wrong, const std::vector<std::string_view>& names) {
    const std::string nearest = NearestName(wrong, names);
    return nearest.empty() ? "" : " (did you mean \"" + nearest + "\"?)";
}

void ContentNames::Add(EngineObject& object) {
    _objects[object.Name()].push_back(&object);
    // The new object may be the second that fits a field, which then has no single one any more.
    _wirings.clear();
}

const std::vector<EngineObject*>& ContentNames::Find(std::string_view name) const {
    static const std::vector<EngineObject*> none;
    const auto found = _objects.find(std::string(name));
    return found == _objects.end() ? none : found->second;
}

DataObject* ContentNames::FindData(const TypeInfo& type, std::string_view name) const {
    // Only the very class counts, not one derived from it; the cast passes over the roots of
    // templates.
    for (EngineObject* object : Find(name))
        if (auto* data = dynamic_cast<DataObject*>(object); data && &data->Type() == &type)
            return data;
    return nullptr;
}

// The views point at the keys of _objects, so they hold as long as these names stay in it.
std::vector<std::string_view> ContentNames::NamesFor(const std::function<bool(EngineObject&)>& accepts) const {
    std::vector<std::string_view> names;
    for (const auto& [name, objects] : _objects)
        if (std::any_of(objects.begin(), objects.end(), [&](EngineObject* object) { return accepts(*object); }))
            names.push_back(name);
    std::sort(names.begin(), names.end());
    return names;
}

std::vector<std::string_view> ContentNames::ShortNamesOf(const TypeInfo& base) const {
    std::vector<std::string_view> names;
    for (const TypeInfo* type : Types::All())
        if (type->isDescribed && type->DerivesFrom(base))
            names.push_back(type->ShortName());
    return names;
}

const TypeInfo* ContentNames::FindType(std::string_view name) const {
    if (_types.empty())
        for (const TypeInfo* type : Types::All()) {
            if (!type->isDescribed)
                continue;
            _types.emplace(type->name, type);
            // Where the short name is also the full name, the entry is there already but holds
            // this same type, so it isn't taken for a clash.
            const auto [entry, isNew] = _types.emplace(type->ShortName(), type);
            if (!isNew && entry->second != type)
                entry->second = nullptr;  // several classes have it: the full name is needed
        }
    const auto found = _types.find(std::string(name));
    return found == _types.end() ? nullptr : found->second;
}

void ContentNames::BindField(std::string_view type, std::string_view field, EngineObject& object,
                             const std::string& file, const JsonDict& binding) {
    const auto bind = [&](auto& bound, const auto& key, const FieldInfo& info) {
        // The first binding leaves its file and place in the target, so that the error for a
        // second one can tell where the field was taken.
        Target& target = bound.try_emplace(key, Target{{}, file, binding.Start()}).first->second;
        if (!target.objects.empty() && info.type->kind != Kind::List)
            throw ContentError("\"" + std::string(field) + "\" is wired to \"" + target.objects[0]->Name() +
                               "\" already, in " + OriginOf(_content, target.file, target.start));
        target.objects.push_back(&object);
    };
    _wirings.clear();
    if (type == "*") {
        // The first class with such a field only tells whether it is a list; the target is kept
        // under the field's name, not for that class.
        for (const TypeInfo* each : Types::All())
            if (const auto info = std::ranges::find(each->fields, field, &FieldInfo::name); info != each->fields.end())
                return bind(_boundNames, std::string(field), *info);
        std::vector<std::string_view> names;
        for (const TypeInfo* each : Types::All())
            std::ranges::transform(each->fields, std::back_inserter(names), &FieldInfo::name);
        throw ContentError("no class has a field \"" + std::string(field) + "\"" + Suggestion(field, names));
    }
    const TypeInfo* owner = FindType(type);
    if (!owner)
        throw ContentError("there is no class \"" + std::string(type) + "\"");
    const FieldInfo* info = owner->FindField(field);
    if (!info)
        throw ContentError("\"" + std::string(type) + "\" has no field \"" + std::string(field) + "\"");
    bind(_boundFields, info, *info);
}

EngineObject* ContentNames::OnlyObjectFor(const FieldInfo& field) const {
    EngineObject* only = nullptr;
    for (const auto& [name, objects] : _objects)
        for (EngineObject* object : objects)
            if (dynamic_cast<DataObject*>(object) && field.type->accepts(*object)) {
                if (only)
                    return nullptr;
                only = object;
            }
    return only;
}

std::vector<EngineObject*> ContentNames::TargetsOf(const FieldInfo& field) const {
    // A wiring of this very field goes before one made for its name by "*".
    if (const auto bound = _boundFields.find(&field); bound != _boundFields.end())
        return bound->second.objects;
    if (const auto named = _boundNames.find(std::string(field.name)); named != _boundNames.end())
        return named->second.objects;
    if (field.markers.Find<MayBeNone>())
        return {};
    // Without a wiring, only a single reference such as "soundSystem" is filled, and only if
    // exactly one data object fits it.
    const bool isSystem = field.type->kind == Kind::Ref && field.name.ends_with("System");
    EngineObject* const only = isSystem ? OnlyObjectFor(field) : nullptr;
    return only ? std::vector{only} : std::vector<EngineObject*>();
}

const ContentNames::Wiring& ContentNames::WiringOf(const TypeInfo& type) {
    // BindFields holds the result while it calls itself for records, which may add more classes
    // here. References into an unordered_map outlast that, though not a clear().
    const auto [entry, isNew] = _wirings.try_emplace(&type);
    Wiring& wiring = entry->second;
    if (!isNew)
        return wiring;
    for (const FieldInfo* field : type.AllFields()) {
        if (field->type->kind == Kind::Record)
            wiring.records.push_back(field);
        const ValueType& reference = field->type->kind == Kind::List ? *field->type->element : *field->type;
        if (reference.kind != Kind::Ref)
            continue;
        std::vector<EngineObject*> objects = TargetsOf(*field);
        // A wiring by "*" goes by name alone, so a field of that name may be of a type that the
        // object doesn't fit.
        std::erase_if(objects, [&](EngineObject* object) { return !reference.accepts(*object); });
        if (!objects.empty())
            wiring.references.emplace_back(field, std::move(objects));
    }
    return wiring;
}

void ContentNames::BindFields(const TypeInfo& type, void* object) {
    const Wiring& wiring = WiringOf(type);
    for (const auto& [field, targets] : wiring.references) {
        const ValueType& fieldType = *field->type;
        void* const value = field->In(object);
        // A field that already has a value keeps it, as does a list that isn't empty. A single
        // reference takes the first target only.
        if (fieldType.kind == Kind::Ref && fieldType.isEmpty(value)) {
            fieldType.set(value, Value(Ref<EngineObject>(targets[0])));
        } else if (fieldType.kind == Kind::List && fieldType.count(value) == 0) {
            fieldType.resize(value, static_cast<int>(targets.size()));
            int at = 0;
            for (EngineObject* const target : targets)
                fieldType.element->set(fieldType.at(value, at++), Value(Ref<EngineObject>(target)));
        }
    }
    // A record lies inside the object, so the fields of its own type are wired at its address
    // there.
    for (const FieldInfo* record : wiring.records)
        BindFields(*record->type->record(), record->In(object));
}

void ContentNames::Error(const std::string& file, const JsonDict& object, std::string_view member,
                         const std::string& message) {
    Error(OriginOf(_content, file, object.Start(), member) + ": " + message);
}
void ContentNames::Error(const std::string& message) {
    if (_errors.insert(message).second)
        LogError(message);
}

}  // namespace Engine
