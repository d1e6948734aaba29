#pragma once

#include "Engine/Http/HttpClient.h"

namespace Engine {

/// Sends over real sockets, all of them on one thread of their own.
Task<HttpResponse> SendOverNetwork(HttpRequest request, HttpOptions options,
                                   std::vector<CancellationToken> cancellations);

}  // namespace Engine
