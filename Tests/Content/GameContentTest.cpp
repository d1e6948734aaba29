/*
 * Loads everything the game ships, with three scenes, and holds it against rules that show only in
 * the data: references that are set, lengths that fit the grid, places for what lies on the way,
 * shapes and sounds. The fixture does this anew for every test and gathers the errors that are
 * logged meanwhile. Most tests then walk over the data objects of the world, pick those of one
 * type by dynamic_cast and check each one. Many count what they have seen, so that a walk that
 * finds nothing fails instead of passing.
 */
#include "Engine/Audio/AudioClip.h"
#include "Engine/Content/ContentStore.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/Layers.h"
#include "Engine/Platform/Log.h"
#include "Engine/Rendering/Material.h"
#include "Engine/Rendering/Mesh.h"
#include "Engine/Rendering/MeshData.h"
#include "Engine/Rendering/MeshRenderer.h"
#include "Engine/World.h"
#include "Presentation/Character/OutfitConfigs.h"
#include "RunnerCore/Powers/PowerConfig.h"
#include "RunnerCore/Track/Chunks/DunrailChunk.h"
#include "RunnerCore/Track/Dressing/BoundarySlotAssetType.h"
#include "RunnerCore/Track/Sections/SectionConfig.h"
#include "RunnerCore/Track/Spawning/SpawnLocation.h"
#include "Tests/TestFolders.h"

#include <gmock/gmock.h>

#include <array>
#include <fstream>
#include <map>
#include <regex>
#include <set>

using namespace Engine;
using QARVO::Dunrail::BoundarySlotAssetType;
using QARVO::Dunrail::DunrailChunk;
using QARVO::Dunrail::OutfitRunConfig;
using QARVO::Dunrail::PowerConfigSet;
using QARVO::Dunrail::SectionConfig;
using QARVO::Dunrail::SectionDeckConfig;
using QARVO::Dunrail::SpawnLocation;
using QARVO::Dunrail::Meta::Data::SpawnLocationGroup;
using testing::ElementsAre;

namespace {

/// All that the game ships, with its scenes.
class GameContent : public testing::Test {
protected:
    // The members stand before this body runs, so the log is already being read when the content
    // loads.
    GameContent() {
        ContentStore::Current().Load(ContentStore::ShippedFolder());
        ContentStore::Current().LoadScene("Start");
        ContentStore::Current().LoadScene("Main");
        ContentStore::Current().LoadScene("Globe");
    }

    /// Shows the references of all data objects, and of all components of templates and scenes.
    void ForReferences(const std::function<void(const TypeInfo&, const FieldInfo&, const void* field)>& visit) {
        // Fields are found from the start of the whole object. The cast to a void pointer gives
        // that start, even where EngineObject is not the first base.
        const auto look = [&](const EngineObject& object) {
            for (const FieldInfo* field : object.Type().AllFields())
                if (field->type->kind == Kind::Ref)
                    visit(object.Type(), *field, field->In(dynamic_cast<const void*>(&object)));
        };
        for (const auto& data : world.Data())
            look(*data);
        // The comma makes each visit answer false, so that the search never stops early.
        const auto lookBelow = [&](const SceneObject& root) {
            root.Search(Scope::WholeTree,  // much of it waits, hidden
                        [&](const Component& component) { return look(component), false; });
        };
        const std::set<std::string> originals = Originals();  // what they leave open, their copies set
        for (const SceneObject* root : ContentStore::Current().Templates())
            if (!originals.contains(root->Name()))
                lookBelow(*root);
        for (const auto& scene : world.Scenes())
            for (const Transform* root : scene->Roots())
                lookBelow(root->Object());
    }

    // Finds the names by a pattern in the raw text, without parsing it: "copyOf":"Post" and
    // "copyOf": "Post" both give Post, while two spaces after the colon would hide it. A name that
    // several files copy is kept once.
    static std::set<std::string> Originals() {
        std::set<std::string> names;
        for (const auto& entry : std::filesystem::recursive_directory_iterator(ContentStore::ShippedFolder())) {
            if (entry.path().extension() != ".json")
                continue;
            std::ifstream in(entry.path());
            const std::string text(std::istreambuf_iterator<char>(in), {});
            const std::regex copies("\"copyOf\": ?\"([^\"]+)\"");
            for (std::sregex_iterator copy(text.begin(), text.end(), copies), end; copy != end; ++copy)
                names.insert((*copy)[1]);
        }
        return names;
    }

    // Takes only the files that lie directly in the folder, and gives their names without the
    // ending: Bend.json becomes Bend, the form in which LoadResource is asked for a chunk.
    static std::set<std::string> Chunks() {
        std::set<std::string> names;
        for (const auto& entry : std::filesystem::directory_iterator(ContentStore::ShippedFolder() / "Chunks"))
            if (entry.path().extension() == ".json")
                names.insert(entry.path().stem());
        return names;
    }

    TestFolders folders;
    World world;
    std::vector<std::string> mistakes;
    Subscription reading = ReadLog([this](const LogLine& line) {
        if (line.type == LogType::Error || line.type == LogType::Exception)
            mistakes.emplace_back(line.text);
    });
};

TEST_F(GameContent, HasNoMistakes) {
    // Compares with an empty list rather than asking for the size, so a failure prints the
    // messages.
    EXPECT_THAT(mistakes, ElementsAre());
    EXPECT_TRUE(IsSolidFor(LayerIndex("Character"), LayerIndex("Ground")));
    EXPECT_TRUE(NoticeEachOther(LayerIndex("Pickup"), LayerIndex("LanePushTrigger")));
    EXPECT_FALSE(NoticeEachOther(LayerIndex("Pickup"), LayerIndex("Character")));
}

/// A forgotten reference is mostly silent: no score, no revive, a sound that is missing.
TEST_F(GameContent, SetsEveryReferenceButThoseThatMayBeNone) {
    // Collected as Type.field, so a field forgotten in fifty places is told once. The type is that
    // of the object itself, also for a field that a base class declares.
    std::set<std::string> forgotten;
    ForReferences([&](const TypeInfo& type, const FieldInfo& field, const void* value) {
        if (field.type->isEmpty(value) && !field.markers.Find<MayBeNone>())
            forgotten.insert(std::string(type.ShortName()) + "." + std::string(field.name));
    });
    EXPECT_THAT(forgotten, ElementsAre());
}

TEST_F(GameContent, TellsTheLettersOfItsTwoHuntsApart) {
    const auto material = [](const char* letter) {
        return LoadResource<SceneObject>(letter)->Find<MeshRenderer>(Scope::WholeTree)->SharedMaterial();
    };
    EXPECT_NE(material("WordLetter"), material("CharacterLetter"));
}

/// Whoever pays for a level wants to see what he gets.
TEST_F(GameContent, ShowsMoreForEachLevelOfAPower) {
    int powers = 0;
    for (const auto& data : world.Data())
        if (const auto* power = dynamic_cast<const PowerConfigSet*>(data.get())) {
            EXPECT_TRUE(power->ShowsMoreAtEachLevel()) << power->Name();
            ++powers;
        }
    // An exact number: whoever adds or removes a power has to change it here as well.
    EXPECT_EQ(powers, 4);
}

/// What nobody names for an outfit is the can with which Torvin sprays.
TEST_F(GameContent, GivesEachRunnerSomethingOfHisOwnToHold) {
    int others = 0;
    for (const auto& data : world.Data())
        if (const auto* outfit = dynamic_cast<const OutfitRunConfig*>(data.get());
            outfit && !outfit->Name().starts_with("torvin")) {
            EXPECT_TRUE(outfit->SprayCanTemplate()) << outfit->Name();
            ++others;
        }
    EXPECT_GT(others, 10);
}

/// The track is built of pieces of ground that are 8 cells long, and so is what stands beside it.
TEST_F(GameContent, FitsTheGridOfTheTrack) {
    int chunks = 0;
    for (const std::string& name : Chunks()) {
        const auto chunk = LoadResource<DunrailChunk>(name);
        ASSERT_TRUE(chunk) << name;
        const int cells = chunk->Info().ExitAnchorOffset.z;
        // 24 cells pass and 20 don't. Zero needs its own check, because 0 % 8 is 0, too.
        EXPECT_TRUE(cells > 0 && cells % 8 == 0) << name << " is " << cells << " cells long";
        ++chunks;
    }
    EXPECT_GT(chunks, 30);
    for (const auto& data : world.Data())
        if (const auto* kind = dynamic_cast<const BoundarySlotAssetType*>(data.get())) {
            EXPECT_EQ(kind->CellDepth, 8) << kind->Name();
        }
}

/// A chunk that no section uses was drawn for nothing.
TEST_F(GameContent, UsesEveryChunk) {
    // Begins with all files and strikes out each chunk that a section names. Striking one out
    // twice does no harm, and what is left was never used. This needs templates that bear the
    // names of their files.
    std::set<std::string> unused = Chunks();
    for (const auto& data : world.Data())
        if (const auto* section = dynamic_cast<const SectionConfig*>(data.get()))
            for (const auto& chunk : section->GetChunkTemplates())
                unused.erase(chunk->Name());
    EXPECT_THAT(unused, ElementsAre());
}

/// Powers, letters and lanterns lie only where a map leaves them a place.
TEST_F(GameContent, HasPlacesForPowersAlongTheWholeWay) {
    int sections = 0;
    for (const auto& data : world.Data()) {
        const auto* const section = dynamic_cast<const SectionConfig*>(data.get());
        if (!section || section->GetEstimatedLength() < 1000.0f)
            continue;
        // One chunk with one such place is enough for a section. Those shorter than 1000 are
        // skipped above and don't count.
        EXPECT_TRUE(std::ranges::any_of(section->GetChunkTemplates(), [](const auto& chunk) {
            return std::ranges::any_of(
                chunk->Object().template FindAll<SpawnLocation>(Scope::WholeTree),
                [](const auto& place) { return place->SpawnGroup() != SpawnLocationGroup::None; });
        })) << section->Name();
        ++sections;
    }
    EXPECT_GT(sections, 30);
}

/// Whatever city the player has paid for: a treasure is a key, a gift or a super box.
TEST_F(GameContent, HasATreasureInEachPlaceOnTheWay) {
    std::vector<std::string> without;
    for (const auto& data : world.Data()) {
        const auto* const place = dynamic_cast<const SectionDeckConfig*>(data.get());
        // A place without a prelude is not judged. One spot named SuperBox in one chunk is enough,
        // and a place with no chunks at all counts as without, since none_of holds for an empty
        // list.
        if (place && place->PreludeChunk && std::ranges::none_of(place->GetChunkTemplates(), [](const auto& chunk) {
                return std::ranges::any_of(chunk->Object().template FindAll<SpawnLocation>(Scope::WholeTree),
                                           [](const auto& spot) { return spot->Name() == "SuperBox"; });
            }))
            without.push_back(place->Name());
    }
    // Exactly this one may be without: a second name fails, and so does a treasure added to
    // MeadowPieces.
    EXPECT_THAT(without, ElementsAre("MeadowPieces")) << "where always a gift lies";
}

/// Obstacles sink as soon as the runner has passed their front: what he runs upon would go from under his feet.
TEST_F(GameContent, NothingLongSinksLikeAnObstacle) {
    int obstacles = 0;
    for (const SceneObject* root : ContentStore::Current().Templates())
        for (const auto& renderer : root->FindAll<MeshRenderer>(Scope::WholeTree)) {
            // Only the material tells what is an obstacle. A renderer may lack a mesh or a
            // material and is then passed over, but it needs a MeshFilter beside it.
            const auto material = renderer->SharedMaterial();
            const auto mesh = renderer->Object().Find<MeshFilter>()->GetMesh();
            if (!mesh || !material || material->Name() != "Obstacles")
                continue;
            EXPECT_LT(mesh->GetBounds().max.z, 12.0f) << root->Name();
            ++obstacles;
        }
    EXPECT_GT(obstacles, 10);
}

/// Normals look out of the side that the triangles show, so nothing is lit from behind. And the game knows each shape's
/// size before it reads the file.
TEST_F(GameContent, ItsShapesAreLitFromOutsideAndKnownAhead) {
    std::map<std::string, const Mesh*> known;
    for (const auto& data : world.Data())
        if (const auto* const mesh = dynamic_cast<const Mesh*>(data.get()))
            known.emplace(mesh->Name(), mesh);
    int meshes = 0;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(ContentStore::ShippedFolder())) {
        if (entry.path().extension() != ".mesh")
            continue;
        std::ifstream in(entry.path(), std::ios::binary);
        // Reads the file itself, apart from the Mesh in the world, to hold what the game knew
        // ahead against what is there.
        const MeshData mesh = MeshData::FromBytes(std::string(std::istreambuf_iterator<char>(in), {}));
        int inwards = 0;
        for (const auto& part : mesh.parts)
            for (std::size_t i = 0; i + 2 < part.size(); i += 3) {
                const auto &a = mesh.vertices[part[i]], &b = mesh.vertices[part[i + 1]],
                           &c = mesh.vertices[part[i + 2]];
                // The order of the corners gives the front. With a at the origin, b at (1, 0, 0)
                // and c at (0, 1, 0) it is (0, 0, 1); three normals of (0, 0, 1) then give 3, and
                // turned round they give -3, which counts as inwards. The sum lets a single normal
                // on a rounded edge lean away, and a triangle without area gives 0 and passes.
                const Vec3 front = Cross(b.position - a.position, c.position - a.position);
                inwards += Dot(front, a.normal + b.normal + c.normal) < 0.0f;
            }
        EXPECT_EQ(inwards, 0) << entry.path();
        EXPECT_FALSE(mesh.vertices.empty()) << entry.path();
        const Mesh& loaded = *known.at(entry.path().stem());
        EXPECT_EQ(loaded.Version(), 1) << entry.path() << " isn't in KnownMeshes.json";
        EXPECT_EQ(loaded.GetBounds(), mesh.ComputeBounds()) << entry.path();
        EXPECT_EQ(loaded.Bones(), mesh.bones) << entry.path();
        ++meshes;
    }
    EXPECT_GT(meshes, 100);
}

/// Also a sound that plays but once ends where it begins: in silence.
TEST_F(GameContent, ItsSoundsNeitherClipNorClick) {
    int sounds = 0;
    for (const auto& data : world.Data()) {
        const auto* clip = dynamic_cast<const AudioClip*>(data.get());
        if (!clip)
            continue;
        ++sounds;
        const AudioClip::Samples& samples = *clip->GetSamples();
        int loudest = 0, steepest = 0;
        for (std::size_t i = 1; i < samples.size(); ++i) {
            loudest = std::max(loudest, std::abs(samples[i]));
            steepest = std::max(steepest, std::abs(samples[i] - samples[i - 1]));
        }
        EXPECT_GT(loudest, 4000) << clip->Name();  // all are equally loud, so steady ones have low peaks
        EXPECT_LT(loudest, 30000) << clip->Name();
        // When a clip starts over, its first sample follows its last. That step may not be larger
        // than the steepest one within: in 0, 300, 500, 200 the steepest is 300, so the way back
        // from 200 to 0 passes.
        EXPECT_LE(std::abs(samples.front() - samples.back()), steepest) << clip->Name();
    }
    EXPECT_GT(sounds, 40);
}

/// The home screen plays the beginning, and small loudspeakers leave out the bass.
TEST_F(GameContent, ItsMusicHasATuneFromTheBeginning) {
    int pieces = 0;
    for (const auto& data : world.Data()) {
        const auto* clip = dynamic_cast<const AudioClip*>(data.get());
        if (!clip || clip->Length() < 60.0f)
            continue;
        ++pieces;
        // Gives the root of the mean square over the first seconds, without the bass. The filter
        // begins at zero in each call, so both measurements treat the beginning alike.
        const auto loudness = [&](float seconds) {
            const auto count = static_cast<std::size_t>(seconds * static_cast<float>(clip->OwnRate()));
            std::array<float, 3> bass{};
            double sum = 0.0;
            for (std::size_t i = 0; i < count; ++i) {
                auto sample = static_cast<float>((*clip->GetSamples())[i]);
                // Three equal stages, each taking away a slow average of what it gets. A steady
                // 1000 leaves the first stage as 900, then 810, then 729, and fades, while quick
                // changes pass. At 44100 samples a second, one stage begins to cut at about 700
                // Hz.
                for (float& low : bass) {
                    low += (sample - low) * 0.1f;
                    sample -= low;
                }
                sum += sample * sample;
            }
            return std::sqrt(sum / static_cast<double>(count));
        };
        // If the whole piece measures 2000, its first ten seconds must exceed 1300.
        EXPECT_GT(loudness(10.0f), 0.65 * loudness(clip->Length())) << clip->Name();
    }
    EXPECT_GT(pieces, 0);
}

}  // namespace
