#pragma once

#include "Engine/Platform/Exception.h"

namespace QARVO::Tolvar {

/// Whatever goes wrong with game data on its way, but for the network's own errors.
struct TolvarException : Engine::Exception {
    using Exception::Exception;
};
/// Something that is needed isn't there.
struct UnavailableException : TolvarException {
    using TolvarException::TolvarException;
};
/// A document isn't where it was looked for.
struct NotfoundException : UnavailableException {
    using UnavailableException::UnavailableException;
};
/// A document isn't what its key or its rules promise.
struct ValidationException : UnavailableException {
    using UnavailableException::UnavailableException;
};
/// A text is no JSON.
struct ParsingException : TolvarException {
    using TolvarException::TolvarException;
};

}  // namespace QARVO::Tolvar
