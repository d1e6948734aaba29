/*
 * Turns a stored JSON tree into an object of a given type, after a copy of the tree has been made
 * without its nulls.
 */
#include "Profile/Storage/StoredJson.h"

#include "Components/Json/JsonApi.h"

namespace QARVO::Dunrail::Meta {

using Engine::Value;

static Value WithoutNulls(const Value& tree) {
    if (const auto dict = tree.Dict()) {
        const auto whole = std::make_shared<Engine::JsonDict>(dict->Count());
        for (const auto& [name, member] : *dict)
            if (!member.IsNone())
                whole->Add(name, WithoutNulls(member));
        return whole;
    }
    // The elements close up: [1, null, 2] becomes [1, 2], so a later element may change its index.
    if (const auto list = tree.List()) {
        const auto whole = std::make_shared<Engine::JsonList>(list->Count());
        for (const Value& element : *list)
            if (!element.IsNone())
                whole->Add(WithoutNulls(element));
        return whole;
    }
    return tree;
}

std::shared_ptr<void> ReadStored(const Engine::TypeInfo& type, const Value& tree) {
    // A bare null comes back as it is, has no dictionary and ends as nullptr.
    const auto whole = WithoutNulls(tree).Dict();
    if (!whole)
        return nullptr;
    Components::Json::JsonContext context;
    context.BeginDeserialize();
    auto object = Components::Json::JsonApi::ReflectionDeserializeDomAsType(type, *whole, context);
    context.EndDeserialize();
    return object;
}

}  // namespace QARVO::Dunrail::Meta
