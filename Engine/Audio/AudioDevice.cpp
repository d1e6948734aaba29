/*
 * Opens the default sound output in stereo floats at the mixer's rate, and lets SDL fetch samples
 * from the mixer through a callback on a thread of its own. When opening fails the device stays 0,
 * and a warning is all that follows.
 */
#include "Engine/Audio/AudioDevice.h"

#include "Engine/Audio/AudioClip.h"
#include "Engine/Audio/Mixer.h"
#include "Engine/Platform/Log.h"

#include <SDL.h>

namespace Engine {

AudioDevice::AudioDevice(std::shared_ptr<Mixer> mixer) : _mixer(std::move(mixer)) {
    SDL_AudioSpec wanted{};
    wanted.freq = AudioClip::Rate;
    wanted.format = AUDIO_F32SYS;
    wanted.channels = 2;
    wanted.samples = 512;  // 12 ms: a coin must sound when it is taken
    wanted.userdata = _mixer.get();
    wanted.callback = [](void* user, Uint8* bytes, int count) {
        // The count is in bytes: 512 stereo frames are 4096 bytes, hence 1024 floats.
        static_cast<Mixer*>(user)->Mix({reinterpret_cast<float*>(bytes), count / sizeof(float)});
    };
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0)
        _device = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
    if (_device == 0)
        LogWarning(std::string("No sound: ") + SDL_GetError());
    else
        SDL_PauseAudioDevice(_device, 0);
}
// The callback has only a bare pointer to the mixer, so closing must come before the member lets
// go of it.
AudioDevice::~AudioDevice() {
    if (_device != 0)
        SDL_CloseAudioDevice(_device);  // returns when the callback has
}

}  // namespace Engine
