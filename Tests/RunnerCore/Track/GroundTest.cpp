#include "Engine/Rendering/Mesh.h"
#include "Engine/Rendering/MeshRenderer.h"
#include "Presentation/Theme/ThemeConfig.h"
#include "RunnerCore/Track/Dressing/ChunkAssetPlacer.h"
#include "RunnerCore/Track/Dressing/ChunkBlockRenderer.h"
#include "Tests/RunnerCore/Track/TrackContent.h"

#include <gmock/gmock.h>

namespace QARVO::Dunrail {
namespace {

const char* const kinds = R"([
    {"type": "ThemedAssetType", "name": "Rails"}, {"type": "ThemedAssetType", "name": "Sand"},
    {"type": "BoundarySlotAssetType", "name": "Fence"}, {"type": "BoundarySlotAssetType", "name": "Tunnel"},
    {"type": "BoundarySlotAssetType", "name": "Sea"},
    {"type": "BoundaryConfig", "name": "Boundaries", "TrackInfos": [
        {"BoundaryType": "Tunnel", "ShowShadows": true}, {"BoundaryType": "Sea", "SpawnTracks": false}]},
    {"type": "ThemeConfig", "name": "Town", "Boundaries": "Boundaries"}])";

const char* const piece = R"({"template": "Piece",
    "components": {
        "DunrailChunk": {"_chunkBlockRenderer": ".", "_trackHandler": ".", "Tracks": ["./Track"],
                         "_info": {"ExitAnchorOffset": [0, 0, 16], "BoundaryStreaks": [{"Length": 4}]}},
        "ChunkBlockRenderer": {}, "ChunkTrackHandler": {"_trackControllers": ["./Track"]}},
    "children": [{"name": "Track",
        "components": {"TrackControllerDynamic": {"_leftLane": "./Left", "_middleLane": "./Middle",
                                                  "_rightLane": "./Right", "_trackedAssetType": "Rails"}},
        "children": [
            {"name": "Left", "components": {"ChunkAssetPlacer": {"_assetType": "Rails"}}},
            {"name": "Middle", "components": {"ChunkAssetPlacer": {"_assetType": "Sand"}}},
            {"name": "Right", "components": {"ChunkAssetPlacer": {"_assetType": "Sand"}}}]}]})";

/// Chunks end to end, each with rails on the left lane and sand on the others.
struct Ground : TrackWorld {
    Ground() {
        std::string looks;
        for (const char* surface : {"Track", "Ground"})
            for (const char* light : {"Normal", "Shadow", "ShadowStart", "ShadowEnd", "ShadowStartEnd"}) {
                const std::string look = std::string(surface) + light;
                Load(R"({"type": "Mesh", "name": ")" + look + R"("})");
                looks += Engine::Format(R"({0}{{"TrackType": "{1}", "Mesh": "{1}"}})", looks.empty() ? "" : ", ", look);
            }
        Load(R"({"template": "Model", "components": {"MeshFilter": {}, "MeshRenderer": {}, "ThemedTrack": {
                "_meshFilter": ".", "_meshRenderer": ".", "_configurations": [)" +
             looks + "]}}}");
        Load(kinds);
        Load(piece);
    }

    void Add(const char* boundary) {
        const Engine::Ref<DunrailChunk> chunk = Engine::Copy(Template("Piece")).Find<DunrailChunk>();
        chunk->GetChunkBlockRenderer()->Constraints.Left = FindData<BoundarySlotAssetType>(boundary);
        if (!chunks.empty()) {
            chunk->Previous = chunks.back();
            chunks.back()->SetNext(chunk);
        }
        chunks.push_back(chunk);
        chunk->Prepare(QarvoRandom(), FindData<ThemeConfig>("Town"), {});
        for (const auto& placer : chunk->AssetPlacers) {
            Engine::Copy(Template("Model"), &placer->GetTransform());
            placer->AlertOnAssetSpawned();
        }
        chunk->OnGraphicsSpawned.Raise(chunk);
    }
    std::vector<std::string> Looks(const char* lane) {
        std::vector<std::string> looks;
        for (const auto& chunk : chunks)
            for (const auto& model : chunk->Object().FindAll<Engine::MeshFilter>(Engine::Scope::WholeTree))
                if (model->GetTransform().Parent()->Name() == lane)
                    looks.push_back(model->Object().IsActive() ? model->GetMesh()->Name() : "");
        return looks;
    }
    std::vector<Engine::Ref<DunrailChunk>> chunks;
};

TEST(Ground, LiesInTheShadowOfATunnelFromItsBeginningToItsEnd) {
    Ground ground;
    for (const char* boundary : {"Fence", "Tunnel", "Tunnel", "Tunnel", "Sea"})
        ground.Add(boundary);

    EXPECT_THAT(ground.Looks("Left"),
                testing::ElementsAre("TrackNormal", "TrackShadowStart", "TrackShadow", "TrackShadowEnd", ""));
    EXPECT_THAT(ground.Looks("Right"),
                testing::ElementsAre("GroundNormal", "GroundShadowStart", "GroundShadow", "GroundShadowEnd", ""));
}

}  // namespace
}  // namespace QARVO::Dunrail
