/*
 * Keeps a row of chunk copies, ordered along z, and links each new one with its neighbours. A
 * placement takes a copy from the pool and puts it at the next anchor, or into the row, where the
 * chunks beyond it move on. FinishChunkPlacement then sets the anchor to the exit of the last
 * chunk, so it has to come before the next chunk is added at the end. Chunks that have been passed
 * leave the row at its near end and go back to the pool.
 */
#include "RunnerCore/Track/Chunks/ChunkBuilder.h"

#include "Engine/Platform/Format.h"
#include "Engine/Platform/Log.h"
#include "Foundation/Collections/ListExtensions.h"
#include "RunnerCore/Track/Sections/SectionConfig.h"

#include <algorithm>

namespace QARVO::Dunrail {

using Engine::Ref;

static float StartOf(const Ref<Chunk>& chunk) { return chunk->GetTransform().LocalPosition().z; }

ChunkBuilder::ChunkBuilder(Components::SpawnPool& chunkPool) : _chunkPool(chunkPool) { chunkPool.dontReparent = true; }

Ref<Chunk> ChunkBuilder::SpawnCopy(Chunk& chunkTemplate) {
    const Ref<Chunk> chunk = _chunkPool->Spawn(chunkTemplate);
    if (chunk)
        chunk->GetTransform().SetParent(nullptr, true);
    return chunk;
}

Ref<Chunk> ChunkBuilder::BeginChunkPlacement(Chunk& chunkTemplate) {
    const Ref<Chunk> chunk = SpawnCopy(chunkTemplate);
    if (!chunk)
        return {};
    // Read before the new chunk joins the row, or the chunk would become its own neighbour.
    const Ref<Chunk> last = LastChunk();
    chunk->ForgetNext();  // a copy that is used again still knows its neighbours of that time
    chunk->Previous = last;
    if (last)
        last->SetNext(chunk);
    chunk->GetTransform().SetLocalPosition(_nextAnchorPosition);
    _chunks.push_back(chunk);
    return chunk;
}

Ref<Chunk> ChunkBuilder::BeginChunkInsertPlacement(Chunk& chunkTemplate, float preferredPosition) {
    // PlaceFor counts down from the last index and so needs at least one chunk.
    return _chunks.empty() ? BeginChunkPlacement(chunkTemplate)
                           : InsertBehind(chunkTemplate, PlaceFor(preferredPosition));
}

Ref<Chunk> ChunkBuilder::BeginChunkPlacementBehind(Chunk& chunkTemplate, const Ref<Chunk>& previous) {
    const auto found = std::find(_chunks.begin(), _chunks.end(), previous);
    return found == _chunks.end() ? BeginChunkPlacement(chunkTemplate)
                                  : InsertBehind(chunkTemplate, found - _chunks.begin());
}

// Behind the first chunk of the next section that begins there, or at the end of the row.
std::size_t ChunkBuilder::PlaceFor(float preferredPosition) const {
    // Walks from the far end towards the near one. With exits at 100, 200, 300 and 400, sections
    // A, A, B, B and a preferred position of 250, chunk 2 begins B and becomes the candidate.
    // Chunk 1 ends at 200, short of 250, so 2 is returned and the new chunk goes in at index 3.
    std::size_t candidate = _chunks.size() - 1;
    for (std::size_t i = _chunks.size() - 1;; --i) {
        if (_chunks[i]->ExitAnchorWorldPosition().z < preferredPosition)
            return candidate;
        if (i == 0)
            return 0;
        if (!(_chunks[i]->OwningSection == _chunks[i - 1]->OwningSection))
            candidate = i;
    }
}

Ref<Chunk> ChunkBuilder::InsertBehind(Chunk& chunkTemplate, std::size_t index) {
    if (index + 1 >= _chunks.size())
        return BeginChunkPlacement(chunkTemplate);
    const Ref<Chunk> chunk = SpawnCopy(chunkTemplate);
    if (!chunk)
        return {};
    _chunks.insert(_chunks.begin() + index + 1, chunk);
    // Goes up the row, since each position comes from the exit of the chunk before it, which must
    // have its own new place by then.
    for (std::size_t i = index; i + 1 < _chunks.size(); ++i)
        _chunks[i + 1]->GetTransform().SetLocalPosition(_chunks[i]->ExitAnchorWorldPosition());

    const Ref<Chunk> previous = _chunks[index];
    // Read before SetNext overwrites it. The new chunk's own link from an earlier use is replaced
    // below as well.
    const Ref<Chunk> next = previous->Next();
    previous->SetNext(chunk);
    chunk->Previous = previous;
    chunk->SetNext(next);
    if (next)
        next->Previous = chunk;
    return chunk;
}

// Needs a chunk in the row. It reads the last chunk and not the new one, because an insertion
// pushes the end of the row further out.
void ChunkBuilder::FinishChunkPlacement() { _nextAnchorPosition = LastChunk()->ExitAnchorWorldPosition(); }

void ChunkBuilder::CleanupPassedChunks(float observerPosition) {
    // The row is in order, so the first chunk that stays ends the search. With a distance of 300,
    // a chunk from 0 to 90 goes once the observer is beyond 390.
    while (!_chunks.empty() && StartOf(_chunks.front()) + _chunks.front()->Depth < observerPosition - CleanupDistance) {
        DespawnChunk(_chunks.front());
        _chunks.erase(_chunks.begin());
    }
}

void ChunkBuilder::CleanAllChunks() {
    // The row is emptied first, so whoever hears a despawn finds no chunks here any more. The
    // anchor is left as it was; Prepare sets a new start.
    for (const auto& chunk : std::exchange(_chunks, {}))
        if (chunk)
            DespawnChunk(chunk);
}

void ChunkBuilder::DespawnChunk(const Ref<Chunk>& chunk) {
    chunk->Despawn();
    _chunkPool->Despawn(chunk->Object());
}

bool ChunkBuilder::Holds(const Ref<Chunk>& chunk) const { return Common::ContainsElement(_chunks, chunk); }
Ref<Chunk> ChunkBuilder::FindPreviousChunk(Engine::Vec3 position) const {
    const auto found = std::find_if(_chunks.rbegin(), _chunks.rend(),
                                    [&](const auto& chunk) { return StartOf(chunk) + chunk->Depth < position.z; });
    return found == _chunks.rend() ? Ref<Chunk>() : *found;
}
Ref<Chunk> ChunkBuilder::FindCurrentChunk(Engine::Vec3 position) const {
    const auto found = std::find_if(_chunks.begin(), _chunks.end(), [&](const auto& chunk) {
        // Both bounds are strict, so a position exactly on a seam lies in neither chunk. With
        // chunks from 0 to 100, 100 to 200 and 200 to 300, z = 150 gives the second one here, the
        // first as previous and the third as next.
        return StartOf(chunk) < position.z && position.z < StartOf(chunk) + chunk->Depth;
    });
    return found == _chunks.end() ? Ref<Chunk>() : *found;
}
Ref<Chunk> ChunkBuilder::FindNextChunk(Engine::Vec3 position) const {
    const auto found =
        std::find_if(_chunks.begin(), _chunks.end(), [&](const auto& chunk) { return StartOf(chunk) > position.z; });
    return found == _chunks.end() ? Ref<Chunk>() : *found;
}

// Colliders are where their objects are, so they need no telling.
void ChunkBuilder::WorldReposition(float amount) {
    // The anchor moves with the chunks, so the next one still meets the last: an amount of 1000
    // takes it from 1200 to 200.
    _nextAnchorPosition.z -= amount;
    for (const auto& chunk : _chunks)
        chunk->GetTransform().SetLocalPosition(chunk->GetTransform().LocalPosition() -
                                               Engine::Vec3{0.0f, 0.0f, amount});
}

void ChunkBuilder::PrintSpawnedChunks() const {
    std::string text = "Spawned Chunks:\n";
    for (const auto& chunk : _chunks)
        text += Engine::Format("\n[{0}, {1}] {2} ({3})", StartOf(chunk), chunk->ExitAnchorWorldPosition().z,
                               chunk->Name(), chunk->OwningSection ? chunk->OwningSection->Name() : std::string());
    Engine::LogInfo(text);
}

void ChunkBuilder::PrintSpawnedSections() const {
    std::string text = "Spawned Sections:\n";
    for (std::size_t i = 0; i < _chunks.size();) {
        const std::size_t first = i;
        // Steps on at least once, so the outer loop always advances. A chunk without a section is
        // counted to the stretch before it.
        while (++i < _chunks.size() &&
               (!_chunks[i]->OwningSection || _chunks[i]->OwningSection == _chunks[first]->OwningSection)) {
        }
        const Ref<SectionConfig>& section = _chunks[first]->OwningSection;
        text += Engine::Format("\n[{0}, {1}] {2}", StartOf(_chunks[first]), _chunks[i - 1]->ExitAnchorWorldPosition().z,
                               section ? section->Name() : "");
    }
    Engine::LogInfo(text);
}

}  // namespace QARVO::Dunrail
