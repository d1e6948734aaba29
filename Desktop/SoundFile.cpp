/*
 * Pulls sound out of the mixer by the game's time instead of the clock on the wall, and writes it
 * as 16-bit stereo WAV. The head goes out twice: first with lengths of zero to take up its room,
 * then over the same bytes when the file is closed.
 */
#include "Desktop/SoundFile.h"

#include "Engine/Audio/AudioClip.h"
#include "Engine/Audio/Mixer.h"
#include "Engine/Content/Bytes.h"

#include <cmath>

namespace Desktop {

SoundFile::SoundFile(const std::filesystem::path& file, std::shared_ptr<Engine::Mixer> mixer)
    : _file(std::fopen(file.c_str(), "wb")), _mixer(std::move(mixer)) {
    if (!_file)
        throw std::runtime_error("no sound can be written to " + file.string());
    WriteHead();
}
SoundFile::~SoundFile() {
    std::rewind(_file);
    WriteHead();  // the lengths are known by now
    std::fclose(_file);
}

void SoundFile::WriteHead() {
    // Two ears with two bytes each: 100 samples heard make 400 bytes.
    const auto bytes = static_cast<std::uint32_t>(_heard * 4);
    const std::uint32_t rate = Engine::AudioClip::Rate;
    Engine::BytesWriter head;
    head.Add(std::array{'R', 'I', 'F', 'F'});
    // The head has 44 bytes, and this length leaves out the first 8.
    head.Add(36 + bytes);
    head.Add(std::array{'W', 'A', 'V', 'E', 'f', 'm', 't', ' '});
    head.Add(std::uint32_t{16});
    head.Add(std::array<std::uint16_t, 2>{1, 2});
    head.Add(std::array{rate, rate * 4});
    head.Add(std::array<std::uint16_t, 2>{4, 16});
    head.Add(std::array{'d', 'a', 't', 'a'});
    head.Add(bytes);
    std::fwrite(head.Bytes().data(), 1, head.Bytes().size(), _file);
}

void SoundFile::ListenUntil(double seconds) {
    // Counted from the game's beginning, not from the last call, so rounding down doesn't add up
    // over many short steps.
    const auto until = static_cast<std::size_t>(seconds * Engine::AudioClip::Rate);
    if (until <= _heard)
        return;
    _stereo.resize((until - _heard) * 2);
    _heard = until;
    _mixer->Mix(_stereo);
    _rounded.clear();
    // 1.0 becomes 32767, -0.5 becomes -16384.
    for (const float sample : _stereo)
        _rounded.push_back(static_cast<short>(std::lround(sample * 32767.0f)));
    std::fwrite(_rounded.data(), sizeof(short), _rounded.size(), _file);
}

}  // namespace Desktop
