#include "Engine/Event.h"

#include "Engine/Application.h"
#include "Engine/Platform/Log.h"
#include "Engine/Types.h"

#include <stdexcept>

namespace Engine {

void WiredCalls::Add(EngineObject& target, std::string_view operation, Value constant) {
    const OperationInfo* info = target.Type().FindOperation(operation);
    if (!info)
        throw std::runtime_error(target.Type().name + " has no operation \"" + std::string(operation) + "\"");
    auto calls =
        _calls ? std::make_shared<std::vector<Call>>(*_calls) : std::make_shared<std::vector<Call>>();
    calls->push_back({Ref<EngineObject>(target), info, std::move(constant)});
    _calls = std::move(calls);
}
void WiredCalls::Run(const Value& argument) const {
    if (!_calls)
        return;
    for (const Call& call : *_calls) {
        EngineObject* target = call.target.Get();
        if (!target)
            continue;
        try {
            call.operation->call(dynamic_cast<void*>(target), *call.operation,
                                 call.constant.IsNone() ? argument : call.constant);
        } catch (...) {
            LogFailure("a wired call");
        }
    }
}
WiredCalls WiredCalls::CopiedWith(const CopyMap& copies) const {
    WiredCalls result;
    if (!_calls)
        return result;
    auto calls = std::make_shared<std::vector<Call>>(*_calls);
    for (Call& call : *calls)
        if (EngineObject* copy = copies.CopyOf(call.target.Handle()))
            call.target = Ref<EngineObject>(copy);
    result._calls = std::move(calls);
    return result;
}
bool Owner::CanTellWhoLives() { return Application::IsMainThread(); }

void LogFailure(const char* where) noexcept { LogException(std::current_exception(), where); }

}  // namespace Engine
