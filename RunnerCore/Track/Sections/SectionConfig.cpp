/*
 * Turns sections set in content into iterators that hand out chunk templates one at a time.
 * MakeInstance prepares an iterator for one use of a section, and each kind of section supplies
 * its own through GetIterator. The configs also list their chunks for preloading and tell their
 * sizes. Some state lives in the config itself and not in the instance, such as the chosen
 * constraints and the next index of an alternating section.
 */
#include "RunnerCore/Track/Sections/SectionConfig.h"

#include "Engine/Content/MayBeNone.h"
#include "Engine/Platform/Log.h"
#include "Engine/Types.h"
#include "RunnerCore/Track/Chunks/WorldConstants.h"
#include "RunnerCore/Track/Sections/SectionIterators.h"

namespace QARVO::Dunrail {

SectionInstance SectionConfig::MakeInstance(QarvoRandom& random) {
    auto iterator = GetIterator();
    iterator->PrepareSection(random);
    // Makes the next GetConstraints choose anew. The choice belongs to the config, so a new
    // instance also drops the one an earlier instance was using.
    _chosenBoundary = nullptr;
    return {std::move(iterator), this};
}

// Draws on the first call after MakeInstance and then returns the same pair, so all chunks of one
// instance agree. With an empty list it draws nothing and returns null.
const ConstraintPair* SectionConfig::GetConstraints(QarvoRandom& random) {
    if (!_chosenBoundary && !_constraints.empty())
        _chosenBoundary = &random.RandomElement(_constraints);
    return _chosenBoundary;
}

float SectionConfig::GetEstimatedLength() const {
    float length = 0.0f;
    for (const auto& chunk : GetChunkTemplates())
        length += LengthOf(chunk);
    return length;
}

// Takes the longest single chunk and not the sum: chunks of 4, 9 and 6 cells give 9 cells,
// converted to world units.
float SectionConfig::MaxSize() const {
    int cells = 0;
    for (const auto& chunk : GetChunkTemplates())
        if (chunk)
            cells = std::max(cells, chunk->Info().ExitAnchorOffset.z);
    return static_cast<float>(cells) * WorldConstants::CellDepth;
}

// Sections of one chunk out of several

std::unique_ptr<ISectionIterator> SectionRandomOneConfig::GetIterator() {
    return std::make_unique<RandomOneIterator>(Chunks);
}
// Only one of the chunks is placed, so lengths of 40, 90 and 60 give 90 and not 190.
float SectionRandomOneConfig::GetEstimatedLength() const {
    float longest = 0.0f;
    for (const auto& chunk : Chunks)
        longest = std::max(longest, LengthOf(chunk));
    return longest;
}

std::unique_ptr<ISectionIterator> SectionAlternatingOneConfig::GetIterator() {
    return std::make_unique<AlternatingOneIterator>(*this);
}
// Starts at a random index and then goes round. With two chunks and a start at 1 it returns 1, 0,
// 1. The list must not be empty, as the count is used as a divisor.
int SectionAlternatingOneConfig::GetNextIndex(QarvoRandom& random) {
    const int count = static_cast<int>(Chunks.size());
    // A negative index means that no start has been drawn yet, so the random source is used, and
    // the warning given, only then.
    if (_nextIndex < 0) {
        if (count > 2)
            Engine::LogWarning("SectionAlternatingOneConfig " + Name() +
                               " has more than two chunk entries. This might lead to unintended behavior");
        _nextIndex = random.Range(0, count);
    }
    // The old index is returned while the next one is stored, which makes it carry over to the
    // next instance.
    return std::exchange(_nextIndex, (_nextIndex + 1) % count);
}

// Sections of all their chunks

std::unique_ptr<ISectionIterator> SectionSequentialConfig::GetIterator() {
    return std::make_unique<SequentialIterator>(Chunks);
}

std::unique_ptr<ISectionIterator> SectionDeckConfig::GetIterator() { return std::make_unique<DeckIterator>(*this); }
// The prelude is optional and is left out when null, while entries of the deck are passed on as
// they are.
SectionConfig::Chunks SectionDeckConfig::GetChunkTemplates() const {
    SectionConfig::Chunks chunks;
    if (PreludeChunk)
        chunks.push_back(PreludeChunk);
    chunks.insert(chunks.end(), DeckChunks.begin(), DeckChunks.end());
    return chunks;
}

// Sections of sections

std::unique_ptr<ISectionIterator> SectionCompositeConfig::GetIterator() {
    return std::make_unique<CompositeIterator>(*this);
}
// The sections inside keep state of their own, so each has to be reset. None of them may be null,
// here or below.
void SectionCompositeConfig::Reset() {
    for (const auto& section : Sections)
        section->Reset();
}
// Sections may be composites too; their chunks end up in the same flat list, in order and with
// duplicates.
SectionConfig::Chunks SectionCompositeConfig::GetChunkTemplates() const {
    SectionConfig::Chunks chunks;
    for (const auto& section : Sections) {
        const auto more = section->GetChunkTemplates();
        chunks.insert(chunks.end(), more.begin(), more.end());
    }
    return chunks;
}
float SectionCompositeConfig::GetEstimatedLength() const {
    float longest = 0.0f;
    for (const auto& section : Sections)
        longest = std::max(longest, section->GetEstimatedLength());
    return longest;
}
float SectionCompositeConfig::MaxSize() const {
    float size = 0.0f;
    for (const auto& section : Sections)
        size += section->MaxSize();
    return size;
}

// The chosen constraints are left out, as they belong to a single use of the section.
void Describe(Engine::TypeBuilder<SectionConfig>& type) {
    type.Base<Engine::DataObject>().Field<&SectionConfig::_constraints>();
}
static const Engine::Described<SectionConfig> section;

static void Describe(Engine::TypeBuilder<SectionRandomOneConfig>& type) {
    type.Base<SectionConfig>().Field<&SectionRandomOneConfig::Chunks>();
}
static const Engine::Described<SectionRandomOneConfig> randomOne;

// Adds no field of its own, since it picks from the chunks of its base.
static void Describe(Engine::TypeBuilder<SectionAlternatingOneConfig>& type) { type.Base<SectionRandomOneConfig>(); }
static const Engine::Described<SectionAlternatingOneConfig> alternatingOne;

static void Describe(Engine::TypeBuilder<SectionSequentialConfig>& type) {
    type.Base<SectionConfig>().Field<&SectionSequentialConfig::Chunks>();
}
static const Engine::Described<SectionSequentialConfig> sequential;

// The prelude is marked as one that may be missing, which GetChunkTemplates allows for.
static void Describe(Engine::TypeBuilder<SectionDeckConfig>& type) {
    type.Base<SectionConfig>()
        .Field<&SectionDeckConfig::PreludeChunk>(Engine::MayBeNone())
        .Field<&SectionDeckConfig::DeckChunks>();
}
static const Engine::Described<SectionDeckConfig> deck;

static void Describe(Engine::TypeBuilder<SectionCompositeConfig>& type) {
    type.Base<SectionConfig>().Field<&SectionCompositeConfig::Sections>();
}
static const Engine::Described<SectionCompositeConfig> composite;

}  // namespace QARVO::Dunrail
