#pragma once

#include "Engine/Content/ContentStore.h"
#include "Engine/Platform/Format.h"
#include "RunnerCore/Track/Chunks/DunrailChunk.h"
#include "Tests/GameLayers.h"
#include "Tests/TestWorld.h"

namespace QARVO::Dunrail {

/// A world whose track is made from a few lines of content.
struct TrackWorld : TestWorld {
    void Load(std::string_view text) { Engine::ContentStore::Current().Load(text, "Test.json"); }

    /// A template of a chunk that is so many cells long, with more below it.
    Chunk& MakeChunk(const std::string& name, int cells, const std::string& children = "", const std::string& info = "",
                     const std::string& components = "") {
        Load(R"({"template": ")" + name + R"(", "components": {)" + components +
             R"("DunrailChunk": {"_chunkBlockRenderer": ".", "_info": {"ExitAnchorOffset": [0, 0, )" +
             std::to_string(cells) + "]" + info + R"(}}, "ChunkBlockRenderer": {}}, "children": [)" + children + "]}");
        return *Template(name).Find<DunrailChunk>();
    }
    Engine::SceneObject& Template(std::string_view name) { return *Engine::ContentStore::Current().FindTemplate(name); }
    template <class T>
    T& Named(std::string_view name) {
        return *FindData<T>(name);
    }
};

}  // namespace QARVO::Dunrail
