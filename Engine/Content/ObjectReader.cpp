/*
 * Turns parsed JSON into the fields of described objects. Fill matches each member with a field
 * and hands it to Read, which chooses by the field's kind and comes back through ReadNew and Fill
 * for what is nested. References and calls share Resolve, which takes a path, "^" or a plain name,
 * together with a test of what fits. Mistakes are thrown; Fill catches them for each member and
 * ReadCalls for each call, so that the values beside them are still read. Objects found by plain
 * name gather in _referred until TakeReferred empties it.
 */
#include "Engine/Content/ObjectReader.h"

#include "Engine/Curve.h"
#include "Engine/DataObject.h"
#include "Engine/World.h"

namespace Engine {

namespace {

std::string Quoted(std::string_view text) { return "\"" + std::string(text) + "\""; }

/// A number for a flat curve, or its keys: [time, value] with straight lines, or [time, value, slope in,
/// slope out].
Curve ReadCurve(const Value& value) {
    if (value.IsNumber())
        return Curve::Flat(value.As<float>());
    const auto list = value.List();
    if (!list)
        throw ContentError("a curve is a number or a list of [time, value] or [time, value, slope in, slope out]");
    std::vector<Curve::Key> keys;
    bool isStraight = false;
    for (const Value& entry : *list) {
        const auto numbers = entry.List();
        if (!numbers || (numbers->Count() != 2 && numbers->Count() != 4))
            throw ContentError("a key of a curve is [time, value] or [time, value, slope in, slope out]");
        Curve::Key& key = keys.emplace_back();
        key.time = numbers->GetFloat(0);
        key.value = numbers->GetFloat(1);
        isStraight = numbers->Count() == 2;
        if (isStraight)
            continue;
        key.inTangent = numbers->GetFloat(2);
        key.outTangent = numbers->GetFloat(3);
    }
    // A straight line has the same slope at both of its ends: keys [0, 1] and [2, 5] give (5 - 1)
    // / (2 - 0) = 2, leaving the first and entering the second. With one key or none there is no
    // line, and the loop doesn't run.
    for (std::size_t i = 0; isStraight && i + 1 < keys.size(); ++i) {
        const float slope = (keys[i + 1].value - keys[i].value) / (keys[i + 1].time - keys[i].time);
        keys[i].outTangent = keys[i + 1].inTangent = slope;
    }
    return Curve(std::move(keys));
}

// Names parted by commas are joined bit by bit: if A is 1 and B is 2, "A, B" gives 3. Empty text
// gives 0.
std::int32_t ReadEnumeration(const EnumInfo& info, const std::string& text) {
    std::int32_t value = 0;
    std::string_view rest = text;
    while (!rest.empty()) {
        const auto end = std::min(rest.find(','), rest.size());
        std::string_view name = rest.substr(0, end);
        // The last name has no comma behind it, so end + 1 would reach past the text; the smaller
        // number just empties the rest.
        rest.remove_prefix(std::min(end + 1, rest.size()));
        while (name.starts_with(' '))
            name.remove_prefix(1);
        const EnumInfo::Entry* entry = info.Find(name);
        if (!entry) {
            std::vector<std::string_view> names;
            for (const EnumInfo::Entry& each : info.entries)
                names.push_back(each.name);
            throw ContentError("there is no value " + Quoted(name) + Suggestion(name, names));
        }
        value |= entry->value;
    }
    return value;
}

SceneObject* FindChild(const std::vector<Transform*>& siblings, std::string_view name) {
    std::size_t skipped = 0;  // "Name[1]" is the second one of that name
    // In "Name[1]" the bracket is at 4 of 7 characters, so 7 - 4 - 2 = 1 character is read as the
    // number.
    if (const auto bracket = name.find('['); bracket != name.npos) {
        skipped = Value(name.substr(bracket + 1, name.size() - bracket - 2)).As<int>();
        name = name.substr(0, bracket);
    }
    // The count goes down only at siblings of that name, because && stops before it for the
    // others.
    for (const Transform* sibling : siblings)
        if (sibling->Object().Name() == name && skipped-- == 0)
            return &sibling->Object();
    return nullptr;
}

// Gives children as the same kind of list that the roots of a scene come in, so that FindChild can
// search both.
std::vector<Transform*> ChildrenOf(const SceneObject& object) {
    std::vector<Transform*> children;
    for (int i = 0; i < object.GetTransform().ChildCount(); ++i)
        children.push_back(&object.GetTransform().Child(i));
    return children;
}

/// Follows "./Model/Hips", "../Dog" or "/Runner/Model". Above the root of a template is none; what it says of
/// there is meant for its copies inside of other templates.
SceneObject* FollowPath(std::string_view path, const ContentPlace& place) {
    if (!place.object)
        throw ContentError("a data object cannot refer to " + Quoted(path) + ", which lies in a tree of objects");
    SceneObject* at = place.object;
    std::string_view rest = path;
    if (rest.starts_with('/')) {
        rest.remove_prefix(1);
        at = place.root;
        // A scene has no single root, so the first step picks one by name: "Runner/Model" finds
        // Runner among the roots and leaves "Model" for the loop below.
        if (!at) {
            const auto end = std::min(rest.find('/'), rest.size());
            at = FindChild(World::Current().ActiveScene().Roots(), rest.substr(0, end));
            rest.remove_prefix(std::min(end + 1, rest.size()));
        }
    }
    while (at && !rest.empty()) {
        const auto end = std::min(rest.find('/'), rest.size());
        const std::string_view step = rest.substr(0, end);
        rest.remove_prefix(std::min(end + 1, rest.size()));
        // A step above the topmost object returns none without an error, and ReadReference relies
        // on telling that from a wrong name, which throws below.
        if (step == "..") {
            if (!at->GetTransform().Parent())
                return nullptr;
            at = &at->GetTransform().Parent()->Object();
        } else if (step != "." && !step.empty())
            at = FindChild(ChildrenOf(*at), step);
    }
    if (!at)
        throw ContentError("there is no object at " + Quoted(path));
    return at;
}

/// A scene object stands for its transform and its components, too.
EngineObject* FittingPart(EngineObject& object, const std::function<bool(EngineObject&)>& accepts) {
    // The order decides when several parts fit: the object itself, then its transform, then its
    // components in their order. When `accepts` refuses everything, it has seen all of them, which
    // ReadCall makes use of.
    if (accepts(object))
        return &object;
    auto* node = dynamic_cast<SceneObject*>(&object);
    if (!node)
        return nullptr;
    if (accepts(node->GetTransform()))
        return &node->GetTransform();
    for (const auto& component : node->Components())
        if (accepts(*component))
            return component.get();
    return nullptr;
}

// "^" isn't a path; Resolve treats it by itself.
bool IsPath(std::string_view name) { return name.starts_with('.') || name.starts_with('/'); }

/// The name in a reference. {"type": ..., "name": ...} also narrows what fits to that class.
const std::string* NameIn(const Value& reference, const ContentNames& names, const TypeInfo*& wanted,
                          std::function<bool(EngineObject&)>& accepts) {
    const auto full = reference.Dict();
    if (!full)
        return reference.If<std::string>();
    // A class that isn't found leaves `wanted` none, and the test below then refuses every object.
    wanted = names.FindType(full->GetString("type").value_or(""));
    // The former test moves into the new one and still counts, so naming a class can narrow what
    // fits but never widen it.
    accepts = [wanted, fits = std::move(accepts)](EngineObject& object) {
        return fits(object) && wanted && object.Type().DerivesFrom(*wanted);
    };
    return (*full)["name"].If<std::string>();
}

}  // namespace

void ObjectReader::Fill(const TypeInfo& type, void* object, const JsonDict& fields, const ContentPlace& place,
                        bool isForOtherClass) {
    for (const auto& [name, value] : fields) {
        const FieldInfo* field = type.FindField(name);
        // Only asked when the class has no such field, so a class with a field "name" of its own
        // still gets it filled.
        if (!field && (name == "type" || name == "name" || name == "enabled" || name == "copyOf"))
            continue;  // they speak of the object as a whole
        if (!field && isForOtherClass)
            continue;
        if (!field) {
            std::vector<std::string_view> known;
            for (const FieldInfo* each : type.AllFields())
                known.push_back(each->name);
            _names.Error(place.file, fields, name,
                         Quoted(type.ShortName()) + " has no field " + Quoted(name) + Suggestion(name, known));
            continue;
        }
        // Caught for each member, so one bad value costs that field alone. Mistakes inside a
        // nested record are already logged by its own Fill and don't arrive here.
        try {
            Read(*field->type, field->In(object), value, place);
        } catch (const std::exception& error) {
            _names.Error(place.file, fields, name,
                         Quoted(type.ShortName()) + ", field " + Quoted(name) + ": " + error.what());
        }
    }
}

void ObjectReader::Read(const ValueType& type, void* field, const Value& value, const ContentPlace& place) {
    switch (type.kind) {
        case Kind::Plain:
            ReadPlain(type, field, value);
            break;
        case Kind::Enumeration:
            // Text is looked up by name; anything else goes to the setter as it is.
            if (const std::string* text = value.If<std::string>())
                type.set(field, Value(ReadEnumeration(*type.enumeration, *text)));
            else
                type.set(field, value);
            break;
        case Kind::Ref:
            ReadReference(type, field, value, place);
            break;
        case Kind::Event:
            ReadCalls(type.calls(field), value, place);
            break;
        case Kind::List: {
            const auto list = value.List();
            // A single name may stand without brackets only where the elements are references. The
            // form with "type" and "name" is no text and needs its list.
            if (!list && type.element->kind == Kind::Ref && value.If<std::string>()) {  // a list of one
                type.resize(field, 1);
                Read(*type.element, type.at(field, 0), value, place);
                break;
            }
            if (!list)
                throw ContentError("this should be a list, not " + std::string(value.KindName()));
            // All places are made before the first is read, since each element is filled where it
            // lies.
            type.resize(field, list->Count());
            for (int i = 0; i < list->Count(); ++i)
                ReadNew(*type.element, type.at(field, i), (*list)[i], place);
            break;
        }
        case Kind::Map: {
            const auto entries = value.Dict();
            if (!entries)
                throw ContentError("this should be an object with a member for each key, not " +
                                   std::string(value.KindName()));
            // Keys are text in JSON, so each goes through Read as a value of the key's type; a key
            // that is an enumeration may thus be written by name. The map isn't emptied first.
            for (const auto& [name, element] : *entries) {
                const std::shared_ptr<void> key = type.key->make();
                Read(*type.key, key.get(), Value(name), place);
                ReadNew(*type.element, type.valueFor(field, key.get()), element, place);
            }
            break;
        }
        case Kind::Optional:
            if (value.IsNone())
                type.set(field, value);
            else
                ReadNew(*type.element, type.emplace(field), value, place);
            break;
        case Kind::Record:
            // Filled in place, so fields that content doesn't name keep their values.
            // isForOtherClass isn't passed on: unknown members in here are logged even when the
            // outer object was written for another class.
            if (const auto members = value.Dict())
                Fill(*type.record(), field, *members, place);
            else
                throw ContentError("this should be an object with fields, not " + std::string(value.KindName()));
            break;
        case Kind::Pointer:
            ReadPointer(type, field, value, place);
            break;
    }
}

// For values that have just been made. The references of a record are wired first and its content
// is read afterwards, so that what content names has the last word.
void ObjectReader::ReadNew(const ValueType& type, void* value, const Value& content, const ContentPlace& place) {
    if (type.kind == Kind::Record)
        _names.BindFields(*type.record(), value);
    Read(type, value, content, place);
}

void ObjectReader::ReadPlain(const ValueType& type, void* field, const Value& value) {
    const std::string* text = value.If<std::string>();
    // These types need more than the general setter: a curve has several forms, a rotation is
    // written as Euler angles, and a colour or a class may be given as text. Colours in other
    // forms fall through to the setter.
    if (type.id == typeid(Curve)) {
        *static_cast<Curve*>(field) = ReadCurve(value);
    } else if (type.id == typeid(Color) && text) {
        const auto color = ParseHtmlColor(*text);
        if (!color)
            throw ContentError(Quoted(*text) + " is no colour: write it as in \"#FF6F59\"");
        *static_cast<Color*>(field) = *color;
    } else if (type.id == typeid(Quat)) {
        *static_cast<Quat*>(field) = Quat::FromEuler(value.As<Vec3>());
    } else if (type.id == typeid(const TypeInfo*) && text) {
        const TypeInfo* named = _names.FindType(*text);
        if (!named)
            throw ContentError("there is no class " + Quoted(*text));
        *static_cast<const TypeInfo**>(field) = named;
    } else {
        type.set(field, value);
    }
}

// Gives the part that passes `accepts`, or none. Paths may throw instead, from FollowPath, when a
// step names nothing.
EngineObject* ObjectReader::Resolve(const std::string& name, const ContentPlace& place,
                                    const std::function<bool(EngineObject&)>& accepts) {
    if (IsPath(name)) {
        SceneObject* const object = FollowPath(name, place);
        return object ? FittingPart(*object, accepts) : nullptr;
    }
    // The search begins at the object itself, so its own components come before those of its
    // parents. In a data object there is nothing to climb, and "^" is looked up like a plain name.
    if (name == "^" && place.object) {  // the nearest that can, from the object itself upwards
        for (Transform* above = &place.object->GetTransform(); above; above = above->Parent())
            if (EngineObject* part = FittingPart(above->Object(), accepts))
                return part;
        return nullptr;
    }
    // Several objects may share a name; the first with a fitting part is taken, so a mesh and a
    // sound can both be called "Coin".
    for (EngineObject* object : _names.Find(name))
        if (EngineObject* part = FittingPart(*object, accepts)) {
            // Notes the object that has the name, not the part of it that fits. It is entered once
            // for each reference, so duplicates are normal.
            _referred.push_back(object);
            return part;
        }
    return nullptr;
}

void ObjectReader::ReadReference(const ValueType& type, void* field, const Value& value, const ContentPlace& place) {
    // A copy doesn't need what it replaces.
    const Value before = type.get(field);
    // Takes out one entry only: when two fields refer to the same object it stands here twice, and
    // replacing one of them must leave the other's.
    if (const auto* object = before.If<Ref<EngineObject>>(); object && *object)
        if (const auto replaced = std::ranges::find(_referred, object->Get()); replaced != _referred.end())
            _referred.erase(replaced);
    // Stands after the removal above, so that clearing a reference also drops the need for what it
    // named.
    if (value.IsNone()) {
        type.set(field, value);
        return;
    }
    const TypeInfo* wanted = type.record();
    // A copy, because NameIn may narrow it for this one reference while the type's own test must
    // stay as it is.
    std::function<bool(EngineObject&)> accepts = type.accepts;
    const std::string* name = NameIn(value, _names, wanted, accepts);
    if (!name)
        throw ContentError("a reference is a name or a path, not " + std::string(value.KindName()));
    EngineObject* object = Resolve(*name, place, accepts);
    // A wrong step has already thrown in Resolve. What is left is an object without a fitting
    // part, which is an error, or a path that leads above the root, which quietly clears the
    // field.
    if (!object && IsPath(*name)) {
        if (FollowPath(*name, place))
            throw ContentError("the object at " + Quoted(*name) + " has no such component" +
                               (wanted ? " as " + Quoted(wanted->ShortName()) : ""));
        type.set(field, {});
        return;
    }
    if (!object) {
        // Suggests only names that would have fitted here, so that a misspelt mesh isn't answered
        // with a sound.
        const std::vector<std::string_view> names =  // a template is named by one of its components
            _names.NamesFor([&](EngineObject& known) { return FittingPart(known, accepts) != nullptr; });
        throw ContentError("there is no " + (wanted ? std::string(wanted->ShortName()) : "object") + " " +
                           Quoted(*name) + Suggestion(*name, names));
    }
    type.set(field, Value(Ref<EngineObject>(object)));
}

void ObjectReader::ReadCalls(WiredCalls& calls, const Value& value, const ContentPlace& place) {
    const auto list = value.List();
    if (!list)
        throw ContentError("this should be a list of calls, as in [{\"on\": \".\", \"call\": \"Open\"}]");
    // The new list replaces the calls that were there. Being after the check, it leaves them alone
    // when the value is no list.
    calls = {};
    for (const Value& entry : *list)
        if (const auto call = entry.Dict())
            try {
                // A call that fails is logged at its "on", and the next ones are still added. An
                // entry that is no object ends the loop instead, and the calls before it stay.
                ReadCall(calls, *call, place);
            } catch (const std::exception& error) {
                _names.Error(place.file, *call, "on", error.what());
            }
        else
            throw ContentError("a call is an object, as in {\"on\": \".\", \"call\": \"Open\"}");
}
void ObjectReader::ReadCall(WiredCalls& calls, const JsonDict& call, const ContentPlace& place) {
    const std::string operation = call.GetString("call").value_or("");
    // The operation decides which part is meant: for "." and "Open", it is the first part of the
    // object whose class has an operation "Open".
    const auto canDoIt = [&operation](EngineObject& known) { return known.Type().FindOperation(operation) != nullptr; };
    const TypeInfo* wanted = nullptr;
    std::function<bool(EngineObject&)> accepts = canDoIt;
    const std::string* const name = NameIn(call["on"], _names, wanted, accepts);
    const std::string target = name ? *name : "";
    if (EngineObject* const object = Resolve(target, place, accepts))
        return calls.Add(*object, operation, call["with"]);

    std::vector<std::string_view> others;  // what those of that name can do
    // Runs only for what the test sees. It refuses every part, so Resolve goes on through all that
    // the target means, and nothing is entered in _referred. Operations of base classes are
    // gathered, too.
    Resolve(target, place, [&others](EngineObject& known) {
        for (const TypeInfo* type = &known.Type(); type; type = type->base)
            for (const OperationInfo& each : type->operations)
                others.push_back(each.name);
        return false;
    });
    const auto hasPartThatCan = [&](EngineObject& known) { return FittingPart(known, canDoIt) != nullptr; };
    // If the target has parts with operations, the operation is probably misspelt and theirs are
    // suggested; otherwise names of objects that can do it are.
    throw ContentError(
        (target == "^" ? "nothing above" : "nothing called " + Quoted(target)) + " can do " + Quoted(operation) +
        (others.empty() ? Suggestion(target, _names.NamesFor(hasPartThatCan)) : Suggestion(operation, others)));
}

void ObjectReader::ReadPointer(const ValueType& type, void* field, const Value& value, const ContentPlace& place) {
    const auto members = value.Dict();
    if (!members)
        throw ContentError("this should be an object with fields, not " + std::string(value.KindName()));
    const TypeInfo* made = type.record();
    // Without "type" the declared class is made. A named one must derive from it, since the field
    // will point to the object as that class.
    if (const auto name = members->GetString("type")) {
        made = _names.FindType(*name);
        if (!made || !made->DerivesFrom(*type.record()))
            throw ContentError("there is no class " + Quoted(*name) + " that fits here");
    }
    const std::shared_ptr<void> object = made->MakeShared();
    if (!object)
        throw ContentError(Quoted(made->ShortName()) + " cannot be made: name one of its kinds as \"type\"");
    // Wired before it is filled, as in ReadNew, so that content can replace what was wired.
    _names.BindFields(*made, object.get());
    Fill(*made, object.get(), *members, place);
    // The field gets the object only now, so it keeps its former one if anything above throws.
    // Mistakes in single members are logged by Fill and don't prevent this.
    type.point(field, object);
}

}  // namespace Engine
