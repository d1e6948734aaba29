#pragma once

#include "Engine/EnumNames.h"

#include <cstdint>
#include <string>
#include <utility>
#include <variant>
#include <vector>

namespace QARVO::Dunrail::Meta {

/// Something that happened in the game, for those who want to know how it is played. Who sends one often
/// keeps it, and configures it anew each time.
class AnalyticsDataEvent {
public:
    using Value = std::variant<std::int64_t, double, std::string>;
    using Parameter = std::pair<std::string, Value>;

    explicit AnalyticsDataEvent(std::string name) : Name(std::move(name)) {}
    virtual ~AnalyticsDataEvent() = default;

    const std::string Name;

    static std::string NewId();  // 128 random bits in 22 letters, six bits each

    void Clear() { _parameters.clear(); }
    void AddParameter(std::string name, int value) { Add(std::move(name), std::int64_t{value}); }
    void AddParameter(std::string name, std::int64_t value) { Add(std::move(name), value); }
    void AddParameter(std::string name, float value) { Add(std::move(name), double{value}); }
    void AddParameter(std::string name, double value) { Add(std::move(name), value); }
    void AddParameter(std::string name, std::string value) { Add(std::move(name), std::move(value)); }

    template <class E>
        requires std::is_enum_v<E>
    void AddParameter(std::string name, E value) {  // by its name
        Add(std::move(name), Engine::NameOf(Engine::EnumInfoOf<E>(), static_cast<std::int32_t>(value)));
    }
    void AddText(std::string name, bool value) { Add(std::move(name), std::string(value ? "True" : "False")); }

    /// What is sent, with a new id of its own at the end.
    const std::vector<Parameter>& GetParameters();

private:
    void Add(std::string name, Value value) { _parameters.emplace_back(std::move(name), std::move(value)); }

    std::vector<Parameter> _parameters;
};

}  // namespace QARVO::Dunrail::Meta
