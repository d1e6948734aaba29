#pragma once

#include "Engine/DataObject.h"

#include <cstdint>
#include <memory>
#include <vector>

namespace Engine {

template <class T>
class TypeBuilder;

/// A sound, as one row of samples.
class AudioClip final : public DataObject {
public:
    static constexpr int Rate = 44100;  // samples a second, of the mixer and of all short sounds

    using Samples = std::vector<std::int16_t>;

    int OwnRate() const { return _rate; }
    float Length() const { return static_cast<float>(_samples->size()) / static_cast<float>(_rate); }
    const std::shared_ptr<const Samples>& GetSamples() const { return _samples; }
    void SetSamples(std::shared_ptr<const Samples> samples, int rate = Rate) {
        _samples = std::move(samples);
        _rate = rate;
    }
    void SetSamples(Samples samples) { SetSamples(std::make_shared<const Samples>(std::move(samples))); }

private:
    int _rate = Rate;  // a long piece may have fewer, to take less memory
    std::shared_ptr<const Samples> _samples = std::make_shared<const Samples>();  // the mixer may still play them
};
void Describe(TypeBuilder<AudioClip>& type);

}  // namespace Engine
