/*
 * Reads WAV files into clips of one channel of 16 bits. The importer gets three steps: one makes
 * an empty clip, one parses the bytes and returns a function that fills a clip, and one empties it
 * again. Samples are shared and constant, so filling or emptying swaps a pointer and leaves the
 * old ones to whoever still plays them.
 */
#include "Engine/Audio/AudioClip.h"

#include "Engine/Content/Bytes.h"
#include "Engine/Content/Importer.h"
#include "Engine/World.h"

namespace Engine {

/// One channel of 16 bits; throws when there is anything else.
static LateImport::Fill ReadWav(std::string_view bytes) {
    BytesReader in(bytes);
    const auto mark = [&] { return in.Read<std::uint32_t>(); };
    const auto is = [](std::uint32_t found, std::string_view wanted) {
        return std::memcmp(&found, wanted.data(), sizeof found) == 0;
    };
    // Kept for later, because the size has to be read before the second mark can be.
    const bool isRiff = is(mark(), "RIFF");
    in.Read<std::uint32_t>();
    if (!isRiff || !is(mark(), "WAVE"))
        throw std::runtime_error("this is no WAV file");
    // Goes from chunk to chunk and passes over unknown kinds; only the sound data or an exception
    // ends it.
    for (int rate = 0;;) {
        const std::uint32_t chunk = mark();
        const auto content = in.Read<std::string_view>();  // a chunk is its length, then its bytes
        // Chunks are padded to an even length which their size leaves out: 5 bytes of content take
        // up 6.
        if (content.size() % 2 != 0)
            in.Read<char>();
        if (is(chunk, "fmt ")) {
            BytesReader format(content);
            const auto kind = format.Read<std::uint16_t>(), channels = format.Read<std::uint16_t>();
            rate = format.Read<std::uint32_t>();
            // Bytes a second and bytes per frame, read only to get to the bits per sample behind
            // them.
            format.Read<std::uint32_t>();
            format.Read<std::uint16_t>();
            if (kind != 1 || channels != 1 || rate <= 0 || format.Read<std::uint16_t>() != 16)
                throw std::runtime_error("a sound must have one channel of 16 bits");
        } else if (is(chunk, "data")) {
            if (rate == 0)
                throw std::runtime_error("the sound comes before its format");
            // Two bytes a sample, so 88200 bytes make 44100 samples.
            AudioClip::Samples samples(content.size() / 2);
            std::memcpy(samples.data(), content.data(), samples.size() * 2);
            return [rate, read = std::make_shared<const AudioClip::Samples>(std::move(samples))](DataObject& made) {
                static_cast<AudioClip&>(made).SetSamples(read, rate);
            };
        }
    }
}

void Describe(TypeBuilder<AudioClip>& type) { type.Base<DataObject>(); }
static const Described<AudioClip> audioClip;
static DataObject& MakeEmptyClip(std::string name) { return World::Current().CreateData<AudioClip>(std::move(name)); }
/// Who plays it still has the samples.
static void EmptyClip(DataObject& made) { static_cast<AudioClip&>(made).SetSamples(AudioClip::Samples()); }
static const Importer audioClipImporter(".wav", LateImport{.make = MakeEmptyClip, .read = ReadWav, .empty = EmptyClip});

}  // namespace Engine
