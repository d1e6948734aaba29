#pragma once

#include "Engine/Task.h"

#include <cstdint>
#include <map>

namespace QARVO::Dunrail::Meta {

enum class Metric { Highscore, NumOfRuns };

struct PostMetricsRequest {
    std::map<Metric, std::int64_t> Metrics;
    void AddMetric(Metric metric, std::int64_t value) { Metrics[metric] = value; }
};

/// Stand-in: the back end can't be reached, so no metrics arrive.
class FriendsService {
public:
    struct Response {
        bool IsSuccess = false;
    };
    Engine::Task<Response> PostMetrics(PostMetricsRequest request);
};

}  // namespace QARVO::Dunrail::Meta
