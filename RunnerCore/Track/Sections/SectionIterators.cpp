/*
 * Hands out a section's chunks one at a time: a single pick, a shuffled deck or nested sections.
 * PrepareSection sets the starting state, and GetNextChunkTemplate then draws until HasNextChunk
 * denies more. A composite drives its sub sections through the same interface, so composites can
 * nest.
 */
#include "RunnerCore/Track/Sections/SectionIterators.h"

#include "Engine/Platform/Format.h"
#include "Engine/Platform/Log.h"

namespace QARVO::Dunrail {

using Engine::Ref;

Ref<Chunk> RandomOneIterator::GetNextChunkTemplate(QarvoRandom& random) {
    _hasReturnedChunk = true;
    return _chunks.empty() ? Ref<Chunk>() : _chunks[Choose(random)];
}

void DeckIterator::PrepareSection(QarvoRandom& random) {
    // A copy is shuffled and used up, so the config's own list stays whole and in order for the
    // next instance.
    _hand = _config.DeckChunks;
    random.Shuffle(_hand);
    _state = _config.PreludeChunk ? LayoutState::Prelude : LayoutState::Deck;
}

Ref<Chunk> DeckIterator::GetNextChunkTemplate(QarvoRandom&) {
    if (std::exchange(_state, LayoutState::Deck) == LayoutState::Prelude)
        return _config.PreludeChunk;
    if (_hand.empty())
        return {};
    const Ref<Chunk> chunk = _hand.back();
    _hand.pop_back();
    return chunk;
}

void CompositeIterator::PrepareSection(QarvoRandom& random) {
    _numReturnedSections = 0;
    _isFirstChunk = true;
    if (Count() > 0)
        _currentSection = _config.Sections.front()->MakeInstance(random);
}

bool CompositeIterator::HasNextChunk() {
    // While sections are still to come the current one isn't asked. Of three sections, only the
    // one at index 2 decides for itself; at index 3 all are done.
    if (_numReturnedSections + 1 < Count())
        return true;
    return _numReturnedSections + 1 == Count() && _currentSection.Iterator->HasNextChunk();
}

Ref<Chunk> CompositeIterator::GetNextChunkTemplate(QarvoRandom& random) {
    if (_numReturnedSections >= Count())
        return {};
    // Moving on happens inside the call that needs it, so the next section's first chunk comes
    // back from this same call.
    if (!_isFirstChunk && !_currentSection.Iterator->HasNextChunk()) {
        if (++_numReturnedSections == Count())
            return {};
        _currentSection = _config.Sections[_numReturnedSections]->MakeInstance(random);
    }
    _isFirstChunk = false;
    const Ref<Chunk> chunk = _currentSection.Iterator->GetNextChunkTemplate(random);
    if (!chunk)
        Engine::LogError(Engine::Format("Sub section {0} (index {1}) in composite section {2} returned null chunk",
                                        _currentSection.Config->Name(), _numReturnedSections, _config.Name()));
    return chunk;
}

}  // namespace QARVO::Dunrail
