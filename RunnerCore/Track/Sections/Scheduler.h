#pragma once

#include "Engine/DataObject.h"
#include "Engine/Event.h"
#include "RunnerCore/Track/Sections/SectionConfig.h"

#include <string>
#include <unordered_map>
#include <vector>

namespace QARVO::Common {
class EventChannelFloat;
}

namespace QARVO::Dunrail {

class ThemeSystem;

/// Decides which section comes next on a route. Distances are measured from where the run starts.
class Scheduler : public Engine::DataObject {
public:
    virtual void Reset() {}  // forgets what earlier runs have left, so that a seed gives its track again
    virtual void OnPrepare(QarvoRandom& /*random*/) {}
    virtual bool HasQueuedSection() const = 0;
    /// `requestedPosition` is where the section is wanted; 0: at the end of the track.
    virtual Engine::Ref<SectionConfig> GetNextSection(int distance, QarvoRandom& random, float& requestedPosition) = 0;
    virtual SectionConfig::Chunks GetAllChunkTemplates() const = 0;
};

/// Draws sections by weight, each within its distances and not too soon again. A run opens with its intro, a
/// first run goes on with the tutorial, and a flight asks for the section on which it lands.
class WeightedScheduler final : public Scheduler {
public:
    struct SpawnEntry {
        Engine::Ref<SectionConfig> Section;
        int Weight = 0;
        // Between these distances, both left out; 0 means no limit.
        float MinimumZ = 0.0f;
        float MaximumZ = 0.0f;
        float RequestedZ = 0.0f;
        std::string City{};  // the only one that has it; empty: all have it
    };

    void Reset() override;
    void OnPrepare(QarvoRandom& random) override;
    bool HasQueuedSection() const override { return !_queue.empty(); }
    Engine::Ref<SectionConfig> GetNextSection(int distance, QarvoRandom& random, float& requestedPosition) override;
    SectionConfig::Chunks GetAllChunkTemplates() const override;

private:
    friend void Describe(Engine::TypeBuilder<WeightedScheduler>& type);
    bool IsInThisCity(const SpawnEntry& entry) const;
    const SpawnEntry* Draw(float distance, QarvoRandom& random);
    void QueueLanding(float distance);

    // Set in content.
    std::vector<SpawnEntry> _entries;
    Engine::Ref<SectionConfig> _introSection;
    Engine::Ref<SectionConfig> _tutorialSection;
    Engine::Ref<SectionConfig> _fallbackSection;  // when no entry may come
    Engine::Ref<SectionConfig> _landingSection;
    Engine::Ref<Common::EventChannelFloat> _scheduleLandingEvent;  // carries the distance of a landing
    Engine::Ref<ThemeSystem> _themeSystem;   // without one, or before a city is loaded, all sections may come
    float _minimumRepeatDistance = 1900.0f;  // from the end of a section to where it may come again

    std::vector<SpawnEntry> _queue;  // by RequestedZ
    std::unordered_map<Engine::Ref<SectionConfig>, float> _lastSpawnEndPositions;
    std::vector<const SpawnEntry*> _eligible;
    Engine::Subscription _landings;
};

}  // namespace QARVO::Dunrail
