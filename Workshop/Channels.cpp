/*
 * Turns an indented list into JSON. A line at the margin sets the type for the indented ones below
 * it; each of those yields an object and, where fields follow, an entry that binds it to them.
 */
#include "Workshop/Channels.h"

#include "Workshop/Json.h"

namespace Workshop {

void WriteChannels(const Recipe& recipe, const std::filesystem::path& folder) {
    const auto objects = List();
    std::string type;
    recipe.ForEachLine([&](const Line& line) {
        if (line.indent == 0) {
            type = line.text;
            return;
        }
        const std::vector<std::string> words = line.Words();
        const std::string name = words[0];
        const auto object = Object({{"type", type}, {"name", name}});
        std::size_t next = 1;
        // In "IsAlive = true _isAlive" the value is word 2, so the fields start at word 3.
        if (words.size() > 2 && words[1] == "=") {
            const Engine::JsonReading value = Engine::ReadJson(words[2]);
            if (value.error)
                throw RecipeError("\"" + words[2] + "\" is no value to start with");
            object->Set("_value", value.value);
            next = 3;
        }
        objects->Add(object);

        const auto fields = List();
        // "_isAlive" becomes "*._isAlive", while "HoverboardSystem._alive" stays as it is.
        for (; next < words.size(); ++next)
            fields->Add(words[next].find('.') == std::string::npos ? "*." + words[next] : words[next]);
        if (fields->Count() > 0)
            objects->Add(Object({{"bind", name}, {"type", type}, {"fields", fields}}));
    });
    WriteJsonFile(folder / (recipe.file.stem().string() + ".json"), objects);
}

}  // namespace Workshop
