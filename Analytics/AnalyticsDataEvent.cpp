/*
 * Completes an event for sending by adding a random id behind its parameters. Each call of
 * GetParameters adds another id, so a kept event needs Clear before it is configured again.
 */
#include "Analytics/AnalyticsDataEvent.h"

#include "Engine/Guid.h"

namespace QARVO::Dunrail::Meta {

std::string AnalyticsDataEvent::NewId() {
    static constexpr char Letters[] = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
    std::string id;
    unsigned bits = 0;
    int count = 0;
    for (const std::uint8_t byte : Engine::Guid::New().bytes) {
        bits = bits << 8 | byte;
        for (count += 8; count >= 6; count -= 6)
            id += Letters[bits >> (count - 6) & 63];
    }
    // 21 letters take 126 of the 128 bits; the last two are moved up by four to fill the 22nd.
    return id + Letters[bits << (6 - count) & 63];
}

const std::vector<AnalyticsDataEvent::Parameter>& AnalyticsDataEvent::GetParameters() {
    AddParameter("event_id", NewId());
    return _parameters;
}

}  // namespace QARVO::Dunrail::Meta
