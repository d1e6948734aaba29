/*
 * Chooses the next section of a run, first from a queue of requested sections and then by a
 * weighted draw. OnPrepare fills the queue with the opening sections and listens for landings,
 * which join it later. GetNextSection notes where each chosen section ends, and Draw uses that to
 * keep it from coming back too soon.
 */
#include "RunnerCore/Track/Sections/Scheduler.h"

#include "Engine/Content/MayBeNone.h"
#include "Engine/Platform/Log.h"
#include "Engine/Types.h"
#include "Foundation/Events/EventChannel.h"
#include "Presentation/Theme/ThemeConfig.h"
#include "Presentation/Theme/ThemeSystem.h"
#include "Profile/ProfileManager.h"

#include <algorithm>

namespace QARVO::Dunrail {

using Engine::Ref;

void WeightedScheduler::Reset() {
    for (const SpawnEntry& entry : _entries)
        if (entry.Section)
            entry.Section->Reset();
    for (const auto& section : {_introSection, _tutorialSection, _fallbackSection, _landingSection})
        if (section)
            section->Reset();
}

// Draws nothing from the random source. Positions of the last run are dropped because distances
// begin at 0 again.
void WeightedScheduler::OnPrepare(QarvoRandom&) {
    _queue.clear();
    _queue.push_back({.Section = _introSection});
    if (!Meta::ProfileManager::IsRunTutorialCompleted())
        _queue.push_back({.Section = _tutorialSection});
    if (_scheduleLandingEvent)
        _landings = _scheduleLandingEvent->Subscribe({this, &WeightedScheduler::QueueLanding});
    _lastSpawnEndPositions.clear();
}

void WeightedScheduler::QueueLanding(float distance) {
    // NaN would break the order that the sort relies on, and an infinite distance would never be
    // reached, so the queue would never empty and placing would not stop.
    if (!std::isfinite(distance))
        return;
    _queue.push_back({.Section = _landingSection, .RequestedZ = distance});
    // Stable, so sections wanted at the same distance keep the order in which they were queued.
    std::stable_sort(_queue.begin(), _queue.end(),
                     [](const SpawnEntry& a, const SpawnEntry& b) { return a.RequestedZ < b.RequestedZ; });
}

// A queued section waits until the track has reached it. For a landing at 3000, a call at 2900
// draws another section, and one at 3100 returns the landing with 3000 as its position, to be
// inserted there.
Ref<SectionConfig> WeightedScheduler::GetNextSection(int distance, QarvoRandom& random, float& requestedPosition) {
    const auto from = static_cast<float>(distance);
    SpawnEntry next;
    if (!_queue.empty() && _queue.front().RequestedZ <= from) {
        next = _queue.front();
        _queue.erase(_queue.begin());
    } else if (const SpawnEntry* drawn = Draw(from, random)) {
        next = *drawn;
    } else {
        Engine::LogWarning("LevelGen: No available section to spawn. Using fallback");
        requestedPosition = 0.0f;
        // Leaves no end position behind, so the fallback may come several times in a row.
        return _fallbackSection;
    }
    requestedPosition = next.RequestedZ;
    if (next.Section)
        _lastSpawnEndPositions[next.Section] = next.Section->MaxSize() + from;
    return next.Section;
}

// Without a theme to compare with, an entry for one city passes as well.
bool WeightedScheduler::IsInThisCity(const SpawnEntry& entry) const {
    return entry.City.empty() || !_themeSystem || !_themeSystem->Theme() ||
           entry.City == ThemeSystem::GetThemeBundleId(*_themeSystem->Theme());
}

// Returns a pointer into _entries, or null when nothing may come. The list of candidates is a
// member so that its memory is used again.
const WeightedScheduler::SpawnEntry* WeightedScheduler::Draw(float distance, QarvoRandom& random) {
    _eligible.clear();
    for (const SpawnEntry& entry : _entries) {
        // With limits of 500 and 2000, an entry may come at 501 and 1999 but not at 500 or 2000.
        if (!entry.Section || !IsInThisCity(entry) || (entry.MinimumZ > 0.0f && distance <= entry.MinimumZ) ||
            (entry.MaximumZ > 0.0f && distance >= entry.MaximumZ))
            continue;
        // A section of size 400 chosen at 500 ends at 900; with a repeat distance of 1900 it may
        // come again from 2800 on. Entries that share a section share this wait.
        const auto last = _lastSpawnEndPositions.find(entry.Section);
        if (last == _lastSpawnEndPositions.end() || distance >= last->second + _minimumRepeatDistance)
            _eligible.push_back(&entry);
    }
    // The elements are pointers themselves, so the result points to a pointer and is null if none
    // was drawn.
    const auto* const drawn = random.WeightedElement(_eligible);
    return drawn ? *drawn : nullptr;
}

// Ignores the distance limits, as an entry that is too early now may come later in the run. Chunks
// used by several sections appear more than once.
SectionConfig::Chunks WeightedScheduler::GetAllChunkTemplates() const {
    SectionConfig::Chunks all;
    for (const SpawnEntry& entry : _entries) {
        if (!entry.Section || !IsInThisCity(entry))
            continue;
        const auto chunks = entry.Section->GetChunkTemplates();
        all.insert(all.end(), chunks.begin(), chunks.end());
    }
    return all;
}

static void Describe(Engine::TypeBuilder<Scheduler>& type) { type.Base<Engine::DataObject>(); }
static const Engine::Described<Scheduler> scheduler;

static void Describe(Engine::TypeBuilder<WeightedScheduler::SpawnEntry>& type) {
    type.Field<&WeightedScheduler::SpawnEntry::Section>()
        .Field<&WeightedScheduler::SpawnEntry::Weight>()
        .Field<&WeightedScheduler::SpawnEntry::MinimumZ>()
        .Field<&WeightedScheduler::SpawnEntry::MaximumZ>()
        .Field<&WeightedScheduler::SpawnEntry::RequestedZ>()
        .Field<&WeightedScheduler::SpawnEntry::City>();
}
static const Engine::Described<WeightedScheduler::SpawnEntry> entry;

void Describe(Engine::TypeBuilder<WeightedScheduler>& type) {
    type.Base<Scheduler>()
        .Field<&WeightedScheduler::_entries>()
        .Field<&WeightedScheduler::_introSection>()
        .Field<&WeightedScheduler::_tutorialSection>()
        .Field<&WeightedScheduler::_fallbackSection>()
        .Field<&WeightedScheduler::_landingSection>()
        .Field<&WeightedScheduler::_scheduleLandingEvent>()
        .Field<&WeightedScheduler::_themeSystem>(Engine::MayBeNone())
        .Field<&WeightedScheduler::_minimumRepeatDistance>();
}
static const Engine::Described<WeightedScheduler> weighted;

}  // namespace QARVO::Dunrail
