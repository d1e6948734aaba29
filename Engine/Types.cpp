/*
 * Keeps one description per C++ type and answers questions about types by name, base, interface
 * and field. Descriptions are first only queued with AddLater; Fill then runs them, checks them,
 * adds the lists and enumerations their fields hold, and builds the sorted list and the name
 * index. From then on the main map is only read, and types it does not know get a bare entry in a
 * second map behind a lock. Types are compared by the address of their description, so no type may
 * have two in use. The record functions at the end copy objects field by field by means of these
 * descriptions.
 */
#include "Engine/Types.h"

#include "Engine/EngineObject.h"
#include "Engine/Json/JsonTree.h"
#include "Engine/Platform/TypeNames.h"
#include "Engine/Text.h"

#include <algorithm>
#include <mutex>
#include <unordered_map>

namespace Engine {
namespace {

using TypeMap = std::unordered_map<std::type_index, std::unique_ptr<TypeInfo>>;

// Descriptions are held by pointer, so references to them stay good while the maps grow. The keys
// of `byName` look into the names of the descriptions, so a name must not change while that index
// is in use.
struct Register {
    TypeMap types;
    std::vector<const TypeInfo*> inOrder;
    std::unordered_map<std::string_view, const TypeInfo*> byName;
    std::vector<void (*)()> waiting;
    std::mutex mutex;  // guards `strangers`: all else is only read once the register is filled
    TypeMap strangers;

    // Built at the first call, so that static objects of other files can queue descriptions before
    // the statics of this one are set up.
    static Register& The() {
        static Register all;
        return all;
    }
};
// Decides in Types::Of whether an unknown type may still go into the main map. It has no lock, so
// Fill must not run while other threads look types up.
bool isFilled = false;

// Finds the entry or makes a bare one, which carries a name but does not count as described.
TypeInfo& Enter(TypeMap& types, std::type_index id) {
    auto& type = types[id];
    if (!type) {
        type = std::make_unique<TypeInfo>();
        type->id = id;
        type->name = FullNameOf(id);
    }
    return *type;
}

template <class T>
void AddPlain(std::string name) {
    TypeInfo& type = Enter(Register::The().types, typeid(T));
    type.name = std::move(name);
    type.size = sizeof(T);
    type.value = &ValueTypeOf<T>();
    type.isDescribed = true;
}

/// Lists and enumerations have no description of their own: those that some field holds are entered by
/// themselves.
void AddSeen(const ValueType& value) {
    // From the inside out: a list of lists enters the inner list first.
    if (value.element)
        AddSeen(*value.element);
    const bool isList = value.kind == Kind::List && value.make;
    if (!isList && value.kind != Kind::Enumeration)
        return;
    TypeInfo& type = Enter(Register::The().types, value.id);
    // Already entered, by another field or an earlier Fill.
    if (type.value)
        return;
    if (isList) {
        // All lists share this name and differ only in their arguments, which is why the name
        // index leaves them out.
        type.name = "List";
        type.arguments = {&Types::Of(*value.element)};
    } else {
        Types::Add(value.id, value.enumeration->prettyName);
    }
    type.value = &value;
    type.isDescribed = true;
}

// Looks through lists to the innermost element. It can only judge once all descriptions have run,
// since they come in no certain order.
void CheckRecord(const TypeInfo& type, const FieldInfo& field) {
    const ValueType* value = field.type;
    while (value->element)
        value = value->element;
    if (value->kind == Kind::Record && !value->record()->isDescribed)
        FailDescription(type, "has a field \"" + std::string(field.name) + "\" of the class " + value->record()->name +
                                  ", which has neither Described nor IsWhole");
}

// "A.B.C" gives "A.B". A name with one dot or none comes back whole.
std::string FirstParts(const std::string& name) {
    const std::size_t first = name.find('.');
    const std::size_t second = first == std::string::npos ? first : name.find('.', first + 1);
    return name.substr(0, second == std::string::npos ? first : second);
}

}  // namespace

void Types::AddLater(void (*describe)()) { Register::The().waiting.push_back(describe); }
// May be called again when more descriptions have been queued: earlier entries stay, and the list
// and the index are made anew. Throws std::logic_error on a description that breaks a rule;
// `isFilled` then stays false, and the next call goes through everything again.
void Types::Fill() {
    Register& all = Register::The();
    if (all.waiting.empty() && isFilled)
        return;
    isFilled = false;
    AddPlain<bool>("bool");
    AddPlain<int>("int");
    AddPlain<std::int64_t>("long");
    AddPlain<float>("float");
    AddPlain<double>("double");
    AddPlain<std::string>("string");
    AddPlain<Vec2>("Vector2");
    AddPlain<Vec3>("Vector3");
    AddPlain<Vec4>("Vector4");
    AddPlain<Quat>("Quaternion");
    AddPlain<Color>("Color");
    // Empties the queue before running it, so each description runs once, and one that queues
    // another does not disturb the loop.
    for (void (*describe)() : std::exchange(all.waiting, {}))
        describe();

    // Gathered beforehand, because the checks below may enter new types, and a growing map must
    // not be walked at the same time.
    std::vector<const TypeInfo*> described;
    for (const auto& [id, type] : all.types)
        if (type->isDescribed)
            described.push_back(type.get());
    for (const TypeInfo* type : described)
        for (const FieldInfo& field : type->fields) {
            CheckRecord(*type, field);
            AddSeen(*field.type);
        }

    all.inOrder.clear();
    all.byName.clear();
    for (const auto& [id, type] : all.types) {
        type->module = FirstParts(type->name);
        if (!type->isDescribed)
            continue;
        all.inOrder.push_back(type.get());
        if (type->arguments.empty() && !all.byName.emplace(type->name, type.get()).second)
            FailDescription(*type, "is the name of two classes");
    }
    // The map has no order of its own. Lists are told apart by the addresses of their element
    // types, so their order among themselves may differ from run to run.
    std::sort(all.inOrder.begin(), all.inOrder.end(), [](const TypeInfo* a, const TypeInfo* b) {
        return std::tie(a->module, a->name, a->arguments) < std::tie(b->module, b->name, b->arguments);
    });
    isFilled = true;
}
// Never fails: an unknown type gets a bare entry, and the same one each time.
const TypeInfo& Types::Of(std::type_index id) {
    Register& all = Register::The();
    if (!isFilled)
        return Enter(all.types, id);
    // Needs no lock, as nothing is added to this map after Fill.
    const auto known = all.types.find(id);
    if (known != all.types.end())
        return *known->second;
    const std::scoped_lock lock(all.mutex);
    return Enter(all.strangers, id);
}
const TypeInfo& Types::Of(const ValueType& value) { return value.record ? *value.record() : Of(value.id); }
// Finds described types by their full name with dots; null for lists, for undescribed types and
// before the first Fill.
const TypeInfo* Types::Find(std::string_view fullName) {
    const auto& byName = Register::The().byName;
    const auto known = byName.find(fullName);
    return known == byName.end() ? nullptr : known->second;
}
std::span<const TypeInfo* const> Types::All() { return Register::The().inOrder; }
// In the order of All, and with the ancestor itself if it is described.
std::vector<const TypeInfo*> Types::DerivedFrom(const TypeInfo& ancestor) {
    std::vector<const TypeInfo*> derived;
    for (const TypeInfo* type : All())
        if (type->DerivesFrom(ancestor))
            derived.push_back(type);
    return derived;
}
// Null unless some described field holds such a list, as only those are entered.
const TypeInfo* Types::ListOf(const TypeInfo& element) {
    for (const TypeInfo* type : All())
        if (type->arguments.size() == 1 && type->arguments[0] == &element)
            return type;
    return nullptr;
}
TypeInfo& Types::Add(std::type_index id, const char* prettyName) {
    TypeInfo& type = Enter(Register::The().types, id);
    std::string name(prettyName);  // "... [T = QARVO::Dunrail::Gate]"
    // Takes what follows the last "T = " up to a bracket or semicolon: "[T = A::B]" becomes "A.B".
    name = name.substr(name.rfind("T = ") + 4);
    name = name.substr(0, name.find_first_of("];"));
    type.name = Replaced(name, "::", ".");
    return type;
}

void FailDescription(const TypeInfo& type, const std::string& what) { throw std::logic_error(type.name + " " + what); }

// Offsets must rise strictly within one class: after 8 and 16, a field at 12 or again at 16
// throws. The returned reference holds until the next field is added.
FieldInfo& AddField(TypeInfo& type, FieldInfo field) {
    if (!type.fields.empty() && field.offset <= type.fields.back().offset)
        FailDescription(type, "describes \"" + std::string(field.name) + "\" after \"" +
                                  std::string(type.fields.back().name) +
                                  "\": describe fields in the order in which the class declares them");
    return type.fields.emplace_back(std::move(field));
}

std::string_view TypeInfo::ShortName() const {
    return std::string_view(name).substr(name.rfind('.') + 1);  // npos + 1 is 0
}
bool TypeInfo::IsEngineObject() const { return DerivesFrom(Types::Of<EngineObject>()) || createObject; }
// True for the type itself, too. Interfaces are followed at every level, along with what they
// derive from.
bool TypeInfo::DerivesFrom(const TypeInfo& ancestor) const {
    for (const TypeInfo* type = this; type; type = type->base) {
        if (type == &ancestor)
            return true;
        for (const InterfaceInfo& interface : type->interfaces)
            if (interface.type->DerivesFrom(ancestor))
                return true;
    }
    return false;
}
// The nearest class wins: a field hides one of the same name in a base.
const FieldInfo* TypeInfo::FindField(std::string_view field) const {
    for (const TypeInfo* type = this; type; type = type->base)
        for (const FieldInfo& info : type->fields)
            if (info.name == field)
                return &info;
    return nullptr;
}
const OperationInfo* TypeInfo::FindOperation(std::string_view operation) const {
    for (const TypeInfo* type = this; type; type = type->base)
        for (const OperationInfo& info : type->operations)
            if (info.name == operation)
                return &info;
    return nullptr;
}
// Fields of the bases come first, those of the type itself last.
std::vector<const FieldInfo*> TypeInfo::AllFields() const {
    std::vector<const FieldInfo*> all = base ? base->AllFields() : std::vector<const FieldInfo*>();
    for (const FieldInfo& field : fields)
        all.push_back(&field);
    return all;
}

// Wants exactly this interface. One that merely derives from it is not accepted, so null is
// possible although DerivesFrom says true.
void* TypeInfo::FindInterface(void* object, std::type_index wanted) const {
    for (const TypeInfo* type = this; type; type = type->base)
        for (const InterfaceInfo& interface : type->interfaces)
            if (interface.type->id == wanted)
                return interface.of(object);
    return nullptr;
}

const TypeInfo* RecordOf(std::type_index id) { return &Types::Of(id); }
// Writes into an object that already exists, bases first. The same two addresses serve the base,
// and fields without a description are not touched.
void CopyRecord(const TypeInfo& type, void* to, const void* from, const CopyMap& copies) {
    if (type.base)
        CopyRecord(*type.base, to, from, copies);
    for (const FieldInfo& field : type.fields)
        field.type->copy(field.In(to), field.In(from), copies);
}
// Fields without a description keep what the constructor gave them.
std::shared_ptr<void> CopyOfRecord(const TypeInfo& type, const void* from, const CopyMap& copies) {
    std::shared_ptr<void> copy = type.MakeShared();
    if (!copy)
        FailDescription(type, "cannot be copied: it has no constructor without parameters");
    CopyRecord(type, copy.get(), from, copies);
    return copy;
}

}  // namespace Engine
