/*
 * Fixes the error's message and stack trace at construction, so both are there whether or not it
 * is ever thrown. The two constructors that take an inner error work its message into their own
 * and hand the error on to the base.
 */
#include "Foundation/CrashReporting/DunrailException.h"

#include "Engine/Platform/CallStack.h"
#include "Engine/Platform/Format.h"

namespace QARVO::Dunrail {
namespace {

constexpr std::string_view CustomMessageFormat = "{0}\n Inner exception:{1}";

std::string TraceOf(const std::exception_ptr& inner, const Engine::CallStack& here) {
    // An inner error that carries no trace gives empty text; then the place where this one was
    // made stands in.
    const std::string trace = Engine::StackTraceOf(inner);
    return trace.empty() ? here.ToText() : trace;
}

}  // namespace

// Each constructor captures the stack itself and is left out of it, so none may be inlined.
[[gnu::noinline]] DunrailException::DunrailException(const std::string& message)
    : Exception(message), _customStackTrace(Engine::CallStack::Capture(1).ToText()) {}

[[gnu::noinline]] DunrailException::DunrailException(const std::string& message, const std::exception_ptr& inner)
    : Exception(Engine::Format(CustomMessageFormat, message, Engine::MessageOf(inner)), inner),
      _customStackTrace(TraceOf(inner, Engine::CallStack::Capture(1))) {}

// With no message of its own, the inner one fills both places: "disk full" becomes "disk full", a
// new line and " Inner exception:disk full".
[[gnu::noinline]] DunrailException::DunrailException(const std::exception_ptr& inner)
    : Exception(Engine::Format(CustomMessageFormat, Engine::MessageOf(inner), Engine::MessageOf(inner)), inner),
      _customStackTrace(TraceOf(inner, Engine::CallStack::Capture(1))) {}

}  // namespace QARVO::Dunrail
