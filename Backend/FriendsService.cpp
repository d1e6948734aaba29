/*
 * Answers each post with a default Response, so IsSuccess is false.
 */
#include "Backend/FriendsService.h"

namespace QARVO::Dunrail::Meta {

Engine::Task<FriendsService::Response> FriendsService::PostMetrics(PostMetricsRequest /*request*/) {
    co_return Response{};
}

}  // namespace QARVO::Dunrail::Meta
