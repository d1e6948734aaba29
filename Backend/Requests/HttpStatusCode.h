/*
 * Names the statuses that the game knows and tells which of them mean success. The numbers are
 * those of HTTP, so a status can be converted straight into the enum, and one without a name still
 * keeps its number.
 */
#pragma once

#include "Engine/EnumNames.h"

namespace QARVO::Dunrail::Meta {

/// How an exchange with the back end ended. Logs write the name.
enum class HttpStatusCode : std::int32_t {
    // Not an HTTP status, and no success for IsSuccess.
    None = 0,
    OK = 200,
    Created = 201,
    Accepted = 202,
    NoContent = 204,
    BadRequest = 400,
    Unauthorized = 401,
    Forbidden = 403,
    NotFound = 404,
    Conflict = 409,
    PreconditionFailed = 412,
    TooManyRequests = 429,
    InternalServerError = 500,
    BadGateway = 502,
    ServiceUnavailable = 503,
    GatewayTimeout = 504,
};

// Covers 200 to 299, with or without a name: 206 is a success, 304 and None are not. The upper
// bound is compared as a number because 300 has no name here.
constexpr bool IsSuccess(HttpStatusCode status) {
    return status >= HttpStatusCode::OK && static_cast<int>(status) < 300;
}

}  // namespace QARVO::Dunrail::Meta

// Lists every status above but None; a new one has to be added here too. It stands after the
// namespace because C++ wants a specialization in a namespace that encloses the template's own.
template <>
inline constexpr std::array Engine::FarValues<QARVO::Dunrail::Meta::HttpStatusCode>{
    QARVO::Dunrail::Meta::HttpStatusCode::OK,
    QARVO::Dunrail::Meta::HttpStatusCode::Created,
    QARVO::Dunrail::Meta::HttpStatusCode::Accepted,
    QARVO::Dunrail::Meta::HttpStatusCode::NoContent,
    QARVO::Dunrail::Meta::HttpStatusCode::BadRequest,
    QARVO::Dunrail::Meta::HttpStatusCode::Unauthorized,
    QARVO::Dunrail::Meta::HttpStatusCode::Forbidden,
    QARVO::Dunrail::Meta::HttpStatusCode::NotFound,
    QARVO::Dunrail::Meta::HttpStatusCode::Conflict,
    QARVO::Dunrail::Meta::HttpStatusCode::PreconditionFailed,
    QARVO::Dunrail::Meta::HttpStatusCode::TooManyRequests,
    QARVO::Dunrail::Meta::HttpStatusCode::InternalServerError,
    QARVO::Dunrail::Meta::HttpStatusCode::BadGateway,
    QARVO::Dunrail::Meta::HttpStatusCode::ServiceUnavailable,
    QARVO::Dunrail::Meta::HttpStatusCode::GatewayTimeout,
};
