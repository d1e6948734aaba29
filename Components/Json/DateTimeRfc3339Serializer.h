#pragma once

#include "Components/Json/JsonContext.h"

namespace QARVO::Common {

/// Stores a date-time as {"rfc3339": "2023-05-07T08:09:10.000000000Z"}. Nothing uses it yet.
class DateTimeRfc3339Serializer final : public Components::Json::JsonCustomSerializer {
public:
    std::shared_ptr<void> Deserialize(const Engine::JsonDict* json, Components::Json::JsonContext& context) override;
    std::shared_ptr<Engine::JsonDict> Serialize(const void* dateTime, Components::Json::JsonContext& context) override;
};

}  // namespace QARVO::Common
