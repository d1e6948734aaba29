#pragma once

#include "Engine/DataObject.h"
#include "RunnerCore/Track/Chunks/Chunk.h"

#include <memory>
#include <vector>

namespace QARVO::Dunrail {

class SectionConfig;

/// Gives the chunks of a section one after the other.
struct ISectionIterator {
    virtual ~ISectionIterator() = default;
    virtual Engine::Ref<Chunk> GetNextChunkTemplate(QarvoRandom& random) = 0;  // none when there is none left
    virtual bool HasNextChunk() = 0;                                           // not asked before the first one
    virtual void PrepareSection(QarvoRandom& random) = 0;
};

/// A section that is being placed.
struct SectionInstance {
    std::unique_ptr<ISectionIterator> Iterator;
    Engine::Ref<SectionConfig> Config;

    bool IsValid() const { return Iterator != nullptr; }
};

/// A recipe for a stretch of track: which chunks come, and in which order.
class SectionConfig : public Engine::DataObject {
public:
    using Chunks = std::vector<Engine::Ref<Chunk>>;  // templates

    SectionInstance MakeInstance(QarvoRandom& random);
    virtual void Reset() {}  // what it remembers from one instance to the next

    virtual Chunks GetChunkTemplates() const = 0;
    virtual float GetEstimatedLength() const;  // of all chunks together
    virtual float MaxSize() const;             // of the longest chunk

    /// What must stand beside its chunks, chosen once for each instance; none: nothing special.
    const ConstraintPair* GetConstraints(QarvoRandom& random);

protected:
    virtual std::unique_ptr<ISectionIterator> GetIterator() = 0;

    static float LengthOf(const Engine::Ref<Chunk>& chunk) { return chunk ? chunk->ExitAnchorWorldPosition().z : 0.0f; }

private:
    friend void Describe(Engine::TypeBuilder<SectionConfig>& type);
    std::vector<ConstraintPair> _constraints;  // set in content

    const ConstraintPair* _chosenBoundary = nullptr;
};

/// One chunk, any of them.
class SectionRandomOneConfig : public SectionConfig {
public:
    SectionConfig::Chunks GetChunkTemplates() const override { return Chunks; }
    float GetEstimatedLength() const override;

    SectionConfig::Chunks Chunks;  // set in content

protected:
    std::unique_ptr<ISectionIterator> GetIterator() override;
};

/// One chunk, another one each time, in their order. It begins anywhere.
class SectionAlternatingOneConfig final : public SectionRandomOneConfig {
public:
    void Reset() override { _nextIndex = -1; }
    int GetNextIndex(QarvoRandom& random);

protected:
    std::unique_ptr<ISectionIterator> GetIterator() override;

private:
    int _nextIndex = -1;
};

/// All chunks in their order.
class SectionSequentialConfig final : public SectionConfig {
public:
    SectionConfig::Chunks GetChunkTemplates() const override { return Chunks; }

    SectionConfig::Chunks Chunks;  // set in content

protected:
    std::unique_ptr<ISectionIterator> GetIterator() override;
};

/// All chunks in any order, behind one that always comes first.
class SectionDeckConfig final : public SectionConfig {
public:
    SectionConfig::Chunks GetChunkTemplates() const override;

    // Set in content.
    Engine::Ref<Chunk> PreludeChunk;  // may be none
    SectionConfig::Chunks DeckChunks;

protected:
    std::unique_ptr<ISectionIterator> GetIterator() override;
};

/// Other sections, one after the other.
class SectionCompositeConfig final : public SectionConfig {
public:
    void Reset() override;
    SectionConfig::Chunks GetChunkTemplates() const override;
    float GetEstimatedLength() const override;
    float MaxSize() const override;

    std::vector<Engine::Ref<SectionConfig>> Sections;  // set in content

protected:
    std::unique_ptr<ISectionIterator> GetIterator() override;
};

}  // namespace QARVO::Dunrail
