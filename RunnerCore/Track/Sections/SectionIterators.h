/*
 * Iterators that turn a section's content into a stream of chunk templates. They read their config
 * through a reference and keep their own progress beside it, so the config must outlive them.
 * PrepareSection puts that progress back to the start. What has to last from one instance to the
 * next lies in the config instead, as with the alternating pick.
 */
#pragma once

#include "RunnerCore/Track/Sections/SectionConfig.h"

namespace QARVO::Dunrail {

class RandomOneIterator : public ISectionIterator {
public:
    // Pass the config's own Chunks member here, not the copy that GetChunkTemplates returns: that
    // copy would be gone while the reference to it is still in use.
    explicit RandomOneIterator(const SectionConfig::Chunks& chunks) : _chunks(chunks) {}
    Engine::Ref<Chunk> GetNextChunkTemplate(QarvoRandom& random) override;
    bool HasNextChunk() override { return !_hasReturnedChunk; }
    void PrepareSection(QarvoRandom&) override { _hasReturnedChunk = false; }

protected:
    // GetNextChunkTemplate calls this for a non-empty list only, so an override needn't handle an
    // empty one.
    virtual std::size_t Choose(QarvoRandom& random) { return random.RandomElementIndex(_chunks); }

private:
    const SectionConfig::Chunks& _chunks;
    bool _hasReturnedChunk = false;
};

class AlternatingOneIterator final : public RandomOneIterator {
public:
    explicit AlternatingOneIterator(SectionAlternatingOneConfig& config)
        : RandomOneIterator(config.Chunks), _owningConfig(config) {}

protected:
    // The position is kept in the config, so the next instance goes on from there instead of
    // starting over.
    std::size_t Choose(QarvoRandom& random) override { return _owningConfig.GetNextIndex(random); }

private:
    SectionAlternatingOneConfig& _owningConfig;
};

class SequentialIterator final : public ISectionIterator {
public:
    explicit SequentialIterator(const SectionConfig::Chunks& chunks) : _chunks(chunks) {}
    Engine::Ref<Chunk> GetNextChunkTemplate(QarvoRandom&) override {
        // Past the end it gives none and leaves the index alone, so further calls change nothing.
        return HasNextChunk() ? _chunks[_currentChunkIndex++] : Engine::Ref<Chunk>();
    }
    bool HasNextChunk() override { return _currentChunkIndex < _chunks.size(); }
    void PrepareSection(QarvoRandom&) override { _currentChunkIndex = 0; }

private:
    const SectionConfig::Chunks& _chunks;
    std::size_t _currentChunkIndex = 0;
};

class DeckIterator final : public ISectionIterator {
public:
    explicit DeckIterator(const SectionDeckConfig& config) : _config(config) {}
    Engine::Ref<Chunk> GetNextChunkTemplate(QarvoRandom&) override;
    bool HasNextChunk() override { return !_hand.empty(); }
    void PrepareSection(QarvoRandom& random) override;

private:
    const SectionDeckConfig& _config;
    SectionConfig::Chunks _hand;  // dealt from its end
    enum class LayoutState { Prelude, Deck } _state = LayoutState::Deck;
};

class CompositeIterator final : public ISectionIterator {
public:
    explicit CompositeIterator(const SectionCompositeConfig& config) : _config(config) {}
    Engine::Ref<Chunk> GetNextChunkTemplate(QarvoRandom& random) override;
    bool HasNextChunk() override;
    void PrepareSection(QarvoRandom& random) override;

private:
    std::size_t Count() const { return _config.Sections.size(); }

    const SectionCompositeConfig& _config;
    std::size_t _numReturnedSections = 0;
    SectionInstance _currentSection;
    bool _isFirstChunk = true;  // of the current section: it is taken without asking
};

}  // namespace QARVO::Dunrail
