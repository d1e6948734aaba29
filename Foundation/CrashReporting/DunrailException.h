#pragma once

#include "Engine/Platform/Exception.h"

namespace QARVO::Dunrail {

/// The game's own error. It tells its inner error in its message, and knows where it was made even when it is
/// never thrown: many are made only to be reported.
class DunrailException : public Engine::Exception {
public:
    explicit DunrailException(const std::string& message);
    DunrailException(const std::string& message, const std::exception_ptr& inner);
    explicit DunrailException(const std::exception_ptr& inner);

    std::string StackTrace() const override { return _customStackTrace; }  // the inner error's, if it has one

private:
    std::string _customStackTrace;
};

}  // namespace QARVO::Dunrail
