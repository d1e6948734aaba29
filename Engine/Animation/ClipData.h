#pragma once

#include "Engine/Math.h"

#include <string>
#include <string_view>
#include <vector>

namespace Engine {

/// An animation clip as plain numbers: poses of nodes, sampled at even steps from 0 to its length.
struct ClipData {
    struct Track {
        std::string path;  // from the animated object: "Hips/Spine/Head"; "" is the object itself
        // Local values, one for each sample; empty when the clip leaves that value alone.
        std::vector<Vec3> positions;
        std::vector<Quat> rotations;
        std::vector<Vec3> scales;
    };

    /// A number or flag of a component below the animated object. Without a component, whether the object is active.
    struct FieldTrack {
        std::string path;
        std::string component;  // its class
        std::string field;
        std::vector<float> values;  // one for each sample
    };
    struct Call {
        float time;  // seconds
        std::string operation;
    };

    float length = 0.0f;  // seconds
    float frameRate = 30.0f;
    bool loops = false;
    std::vector<Track> tracks;
    std::vector<FieldTrack> fieldTracks = {};
    std::vector<Call> calls = {};

    std::string ToBytes() const;
    static ClipData FromBytes(std::string_view bytes);  // throws when they are no clip
};

}  // namespace Engine
