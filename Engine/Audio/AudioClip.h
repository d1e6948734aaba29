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
    static constexpr int Rate = 44100;  // samples a second, of all sounds and of the mixer

    using Samples = std::vector<std::int16_t>;

    float Length() const { return static_cast<float>(_samples->size()) / static_cast<float>(Rate); }
    const std::shared_ptr<const Samples>& GetSamples() const { return _samples; }
    void SetSamples(std::shared_ptr<const Samples> samples) { _samples = std::move(samples); }
    void SetSamples(Samples samples) { SetSamples(std::make_shared<const Samples>(std::move(samples))); }

    /// One channel, 16 bits, at Rate; throws when they are anything else.
    static Samples FromWav(std::string_view bytes);

private:
    std::shared_ptr<const Samples> _samples =
        std::make_shared<const Samples>();  // the mixer may still play them
};
void Describe(TypeBuilder<AudioClip>& type);

}  // namespace Engine
