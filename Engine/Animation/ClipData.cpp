/*
 * Turns a clip into a string of bytes and back. Both directions walk the same sequence: mark,
 * header values, node tracks, field tracks, calls, with a count before each of these three lists.
 * Nothing in the bytes names a value, so the two methods must change together, field by field and
 * type by type.
 */
#include "Engine/Animation/ClipData.h"

#include "Engine/Content/Bytes.h"

namespace Engine {

namespace {
// A changed layout needs another mark, or FromBytes would read older bytes as if they had the new
// order.
constexpr std::uint32_t Mark = 0x32435244;  // "DRC2"
}

std::string ClipData::ToBytes() const {
    BytesWriter out;
    out.Add(Mark);
    out.Add(length);
    out.Add(frameRate);
    out.Add(loops);
    // Cast to 32 bits because size_t differs between platforms, and the reader takes exactly this
    // type.
    out.Add(static_cast<std::uint32_t>(tracks.size()));
    for (const Track& track : tracks) {
        out.Add(track.path);
        out.Add(track.positions);
        out.Add(track.rotations);
        out.Add(track.scales);
    }
    out.Add(static_cast<std::uint32_t>(fieldTracks.size()));
    for (const FieldTrack& track : fieldTracks) {
        for (const std::string& name : {track.path, track.component, track.field})
            out.Add(name);
        out.Add(track.values);
    }
    out.Add(static_cast<std::uint32_t>(calls.size()));
    for (const Call& call : calls) {
        out.Add(call.time);
        out.Add(call.operation);
    }
    return out.Bytes();
}

ClipData ClipData::FromBytes(std::string_view bytes) {
    BytesReader in(bytes);
    if (in.Read<std::uint32_t>() != Mark)
        throw std::runtime_error("this is no clip, or one of another version");
    ClipData clip;
    clip.length = in.Read<float>();
    clip.frameRate = in.Read<float>();
    clip.loops = in.Read<bool>();
    // The count is read once, when the loop starts; each turn then reads one whole track.
    for (auto count = in.Read<std::uint32_t>(); count > 0; --count) {
        Track& track = clip.tracks.emplace_back();
        track.path = in.Read<std::string>();
        track.positions = in.Read<std::vector<Vec3>>();
        track.rotations = in.Read<std::vector<Quat>>();
        track.scales = in.Read<std::vector<Vec3>>();
    }
    for (auto count = in.Read<std::uint32_t>(); count > 0; --count) {
        FieldTrack& track = clip.fieldTracks.emplace_back();
        for (std::string* name : {&track.path, &track.component, &track.field})
            *name = in.Read<std::string>();
        track.values = in.Read<std::vector<float>>();
    }
    for (auto count = in.Read<std::uint32_t>(); count > 0; --count) {
        Call& call = clip.calls.emplace_back();
        call.time = in.Read<float>();
        call.operation = in.Read<std::string>();
    }
    return clip;
}

}  // namespace Engine
