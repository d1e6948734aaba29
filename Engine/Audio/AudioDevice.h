#pragma once

#include <cstdint>
#include <memory>

namespace Engine {

class Mixer;

/// Lets the player hear a mixer, as long as it lives. On a machine without sound it does nothing.
class AudioDevice {
public:
    explicit AudioDevice(std::shared_ptr<Mixer> mixer);
    ~AudioDevice();
    AudioDevice(const AudioDevice&) = delete;

    bool IsHeard() const { return _device != 0; }

private:
    std::shared_ptr<Mixer> _mixer;
    std::uint32_t _device = 0;
};

}  // namespace Engine
