/*
 * Builds the texts that failures tell of themselves. An Exception keeps its call stack and the
 * error that led to it, and turns both into text when asked. The free functions take other
 * failures too: those given an exception_ptr go through Ask to reach the object inside.
 */
#include "Engine/Platform/Exception.h"

#include "Engine/Platform/CallStack.h"
#include "Engine/Platform/TypeNames.h"

namespace Engine {
namespace {

// An exception_ptr can't be looked into, so the failure is thrown again and caught here. A null
// one gives an empty text.
template <class F>
std::string Ask(const std::exception_ptr& failure, F question) {
    if (!failure)
        return {};
    try {
        std::rethrow_exception(failure);
    } catch (const std::exception& exception) {
        return question(exception);
    } catch (...) {
        return "something that is no exception";
    }
}

}  // namespace

Exception::Exception(const std::string& message, std::exception_ptr inner)
    : std::runtime_error(message),
      _inner(std::move(inner)),
      _madeAt(std::make_shared<const CallStack>(CallStack::Capture(1))) {}

std::string Exception::StackTrace() const { return _madeAt->ToText(); }

std::string Exception::ToString() const {
    std::string text = TypeAndMessage(*this);
    if (_inner)
        text += "\n ---> " + Engine::ToString(_inner) + "\n --- end of the inner exception";
    return text + "\n" + StackTrace();
}

std::string MessageOf(const std::exception_ptr& failure) {
    return Ask(failure, [](const std::exception& exception) { return std::string(exception.what()); });
}
std::string StackTraceOf(const std::exception_ptr& failure) {
    const auto trace = [](const std::exception& exception) {
        const auto* ours = dynamic_cast<const Exception*>(&exception);
        return ours ? ours->StackTrace() : std::string();
    };
    return Ask(failure, trace);
}
std::string TypeAndMessage(const std::exception& failure) {
    return FullNameOf(typeid(failure)) + ": " + failure.what();
}
std::string ToString(const std::exception& failure) {
    const auto* ours = dynamic_cast<const Exception*>(&failure);
    return ours ? ours->ToString() : TypeAndMessage(failure);
}
std::string ToString(const std::exception_ptr& failure) {
    return Ask(failure, [](const std::exception& exception) { return ToString(exception); });
}

}  // namespace Engine
