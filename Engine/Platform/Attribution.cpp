/*
 * Records calls to the attribution service as lines of text, in the order they came. Current makes
 * this recording service when none is set; SetCurrent with null brings a fresh one, with no calls,
 * at the next use. Init keeps neither the keys nor the receiver.
 */
#include "Engine/Platform/Attribution.h"

#include "Engine/Json/Json.h"
#include "Engine/PerWorld.h"

namespace Engine {

static PerWorld<std::shared_ptr<Attribution>> attribution;

Attribution& Attribution::Current() {
    if (!*attribution)
        *attribution = std::make_shared<Attribution>();
    return **attribution;
}
void Attribution::SetCurrent(std::shared_ptr<Attribution> service) { *attribution = std::move(service); }

void Attribution::SetDebugMode(bool isOn) { _calls.push_back(isOn ? "debug" : "no debug"); }
void Attribution::SetCustomerUserId(const std::string& id) { _calls.push_back("user " + id); }
void Attribution::Init(const std::string&, const std::string&, AttributionReceiver&) { _calls.push_back("init"); }
void Attribution::Start() { _calls.push_back("start"); }
void Attribution::Stop() { _calls.push_back("stop"); }
void Attribution::SendEvent(const std::string& name, const Texts& data) {
    // The map sorts by key: "buy" with b=2 and a=1 gives "event buy a=1 b=2".
    std::string line = "event " + name;
    for (const auto& [key, value] : data)
        line += " " + key + "=" + value;
    _calls.push_back(std::move(line));
}
void Attribution::UpdateUninstallToken(const std::string& token) { _calls.push_back("uninstall token " + token); }

Attribution::Texts Attribution::ParseCallback(const std::string& data) const {
    Texts texts;
    // Anything but an object gives an empty map. Nulls, nested objects and lists are left out, so
    // a missing key may also mean one of these.
    if (const auto object = ReadJson(data).value.Dict())
        for (const auto& [key, value] : *object)
            if (!value.IsNone() && !value.Dict() && !value.List())
                texts[key] = value.As<std::string>();
    return texts;
}

}  // namespace Engine
