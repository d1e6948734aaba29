#pragma once

#include "Engine/Json/Json.h"
#include "Workshop/Recipe.h"

#include <initializer_list>

namespace Workshop {

// Short ways to build the JSON files that the workshop writes. Each object remembers the line of the recipe that it was
// made of, so that the game can name it when something is wrong there.

std::shared_ptr<Engine::JsonDict> Object(std::initializer_list<std::pair<const char*, Engine::Value>> members = {});
std::shared_ptr<Engine::JsonDict> EmptyLike(const Engine::JsonDict& other);                // made of the same lines
void SetFromHere(Engine::JsonDict& object, const std::string& name, Engine::Value value);  // another line than the rest
void AtMember(const Engine::JsonDict& object, const std::string& name, const std::function<void()>& work);  // its line
std::shared_ptr<Engine::JsonList> List(std::vector<Engine::Value> elements = {});
std::shared_ptr<Engine::JsonList> Vector(Engine::Vec3 vector);

/// The file "Origins" beside it tells which line of a recipe each of its lines comes from.
void WriteJsonFile(const std::filesystem::path& file, const Engine::Value& value);

}  // namespace Workshop
