#pragma once

#include "Engine/Json/Json.h"
#include "Workshop/Recipe.h"

#include <initializer_list>

namespace Workshop {

// Short ways to build the JSON files that the workshop writes.

std::shared_ptr<Engine::JsonDict> Object(std::initializer_list<std::pair<const char*, Engine::Value>> members = {});
std::shared_ptr<Engine::JsonList> List(std::vector<Engine::Value> elements = {});
std::shared_ptr<Engine::JsonList> Vector(Engine::Vec3 vector);

void WriteJsonFile(const std::filesystem::path& file, const Engine::Value& value);

}  // namespace Workshop
