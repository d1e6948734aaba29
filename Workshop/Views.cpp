/*
 * Turns view recipes into one JSON list of game objects. Each Read adds to lists shared by the
 * whole object, so several recipes can be read one after another, and Write then joins what they
 * gathered with the library and the back key template. Lines that break the format throw a
 * RecipeError.
 */
#include "Workshop/Views.h"

#include <map>

namespace Workshop {

using Engine::Value;

void Views::Read(const Recipe& recipe) {
    // The view that indented lines belong to. It starts empty with each Read, so an indented line
    // before the first view throws.
    std::shared_ptr<Engine::JsonDict> view;
    recipe.ForEachLine([&](const Line& line) {
        if (line.indent > 0) {
            const std::string rest = line.AfterFirstWord();
            if (view && line.FirstWord() == "for" && line.Words().size() == 3)
                return AddUse(line.Words()[1], line.Words()[2], *view->GetString("name"));
            if (!view || line.FirstWord() != "with" || rest.empty())
                throw RecipeError(
                    "below a view stands \"with\" and the class of a context, or \"for\" and what opens it");
            const std::string type = rest.substr(0, rest.find(' '));
            const std::string fields = Trimmed(std::string_view(rest).substr(type.size()));
            const Engine::JsonReading reading = Engine::ReadJson(fields.empty() ? "{}" : fields);
            if (reading.error)
                throw RecipeError(reading.error->ToText());
            // The view's name keeps contexts of different views apart: 600_Settings gives
            // "600_Settings_TabbedNavigationContext". The view refers to its context by this name
            // alone.
            const std::string name = *view->GetString("name") + "_" + type;
            const auto context = Object({{"type", type}, {"name", name}});
            for (const auto& [field, value] : *reading.value.Dict())
                context->Set(field, value);
            _all->Add(context);
            view->GetOrCreateList("_defaultContexts")->Add(Value(name));
            return;
        }
        const auto words = line.Words();
        if (words.size() < 7)
            throw RecipeError("a view has a name, its slices, and five words more");
        // Counts from the end, 1 being the last word, because the number of slices varies. With
        // the 8 words of 100_Home, word(5) is "None", and words 1 and 2 are left as slices.
        const auto word = [&](std::size_t fromEnd) { return words[words.size() - fromEnd]; };
        const std::string covers = word(5), below = word(4), back = word(1);
        if (below != "hidden" && below != "stays")
            throw RecipeError("what lies below a view is \"hidden\" or \"stays\", not \"" + below + "\"");
        const auto slices = List();
        for (std::size_t i = 1; i + 5 < words.size(); ++i)
            slices->Add(Object({{"_slice", words[i]}}));
        view = Object({{"type", "ViewConfig"},
                       {"name", words[0]},
                       {"_occlusion", covers},
                       {"_hidePrevious", below == "hidden"},
                       {"_showTransitionConfig", word(3)},
                       {"_hideTransitionConfig", word(2)},
                       {"_sliceConfigList", slices}});
        _all->Add(view);
        _names->Add(Value(words[0]));
        if (back != "-")
            _backKeys->Add(Object({{"View", words[0]}, {"Handling", back}}));
    });
}
// Files the view in the library under the list and key for its kind: "popup SingleProduct" below
// 420_Single adds {"PopupType": "SingleProduct", "ViewConfig": "420_Single"} to
// "_popupViewConfigs".
void Views::AddUse(const std::string& kind, const std::string& name, const std::string& view) {
    static const std::map<std::string, std::pair<const char*, const char*>> kinds = {
        {"popup", {"_popupViewConfigs", "PopupType"}},
        {"reward", {"_sliceViewMapping", "RewardType"}},
        {"product", {"_inspectViewMapping", "ProductType"}}};
    const auto known = kinds.find(kind);
    if (known == kinds.end())
        throw RecipeError("a view may be for a popup, a reward or a product, not for a \"" + kind + "\"");
    _library->GetOrCreateList(known->second.first)->Add(Object({{known->second.second, name}, {"ViewConfig", view}}));
}
void Views::Write(const std::filesystem::path& folder) const {
    // A new list takes the library and the template, so _all keeps only views and contexts, and
    // writing again doesn't add them twice.
    const auto all = List();
    for (const Value& each : *_all)
        all->Add(each);
    _library->Set("_allViewConfigs", _names);
    all->Add(_library);
    all->Add(
        Object({{"template", "BackKeys"},
                {"components", Object({{"AndroidBackHandler", Object({{"_backHandlingOverrides", _backKeys}})}})}}));
    WriteJsonFile(folder / "AllViews.json", all);
}

}  // namespace Workshop
