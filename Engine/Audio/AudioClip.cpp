#include "Engine/Audio/AudioClip.h"

#include "Engine/Content/Bytes.h"
#include "Engine/Content/Importer.h"
#include "Engine/World.h"

namespace Engine {

AudioClip::Samples AudioClip::FromWav(std::string_view bytes) {
    BytesReader in(bytes);
    const auto mark = [&] { return in.Read<std::uint32_t>(); };
    const auto is = [](std::uint32_t found, std::string_view wanted) {
        return std::memcmp(&found, wanted.data(), sizeof found) == 0;
    };
    const bool isRiff = is(mark(), "RIFF");
    in.Read<std::uint32_t>();
    if (!isRiff || !is(mark(), "WAVE"))
        throw std::runtime_error("this is no WAV file");
    for (bool isKnown = false;;) {
        const std::uint32_t chunk = mark();
        const std::string content = in.Read<std::string>();  // a chunk is its length, then its bytes
        if (content.size() % 2 != 0)
            in.Read<char>();
        if (is(chunk, "fmt ")) {
            BytesReader format(content);
            const auto kind = format.Read<std::uint16_t>(), channels = format.Read<std::uint16_t>();
            const auto rate = format.Read<std::uint32_t>();
            format.Read<std::uint32_t>();
            format.Read<std::uint16_t>();
            if (kind != 1 || channels != 1 || rate != Rate || format.Read<std::uint16_t>() != 16)
                throw std::runtime_error("a sound must have one channel of 16 bits, 44100 times a second");
            isKnown = true;
        } else if (is(chunk, "data")) {
            if (!isKnown)
                throw std::runtime_error("the sound comes before its format");
            Samples samples(content.size() / 2);
            std::memcpy(samples.data(), content.data(), samples.size() * 2);
            return samples;
        }
    }
}

void Describe(TypeBuilder<AudioClip>& type) { type.Base<DataObject>(); }
static const Described<AudioClip> audioClip;
static DataObject& MakeEmptyClip(std::string name) {
    return World::Current().CreateData<AudioClip>(std::move(name));
}
static LateImport::Fill ReadClip(std::string_view bytes) {
    const auto samples = std::make_shared<const AudioClip::Samples>(AudioClip::FromWav(bytes));
    return [samples](DataObject& made) { static_cast<AudioClip&>(made).SetSamples(samples); };
}
static const Importer audioClipImporter(".wav", LateImport{MakeEmptyClip, ReadClip});

}  // namespace Engine
