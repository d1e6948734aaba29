#pragma once

#include <cstdio>
#include <filesystem>
#include <memory>
#include <vector>

namespace Engine {
class Mixer;
}

namespace Desktop {

/// Writes what players would hear to a WAV file, as fast as the game is stepped.
class SoundFile {
public:
    SoundFile(const std::filesystem::path& file, std::shared_ptr<Engine::Mixer> mixer);
    ~SoundFile();
    SoundFile(const SoundFile&) = delete;

    void ListenUntil(double seconds);  // of the game

private:
    void WriteHead();

    std::FILE* _file;
    std::shared_ptr<Engine::Mixer> _mixer;
    std::size_t _heard = 0;  // samples of each ear
    std::vector<float> _stereo;
    std::vector<short> _rounded;
};

}  // namespace Desktop
