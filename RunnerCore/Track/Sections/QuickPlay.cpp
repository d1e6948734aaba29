/*
 * Describes both quick play managers to the engine as components without fields, so the asset
 * under trial is not part of the description.
 */
#include "RunnerCore/Track/Sections/QuickPlay.h"

namespace QARVO::Dunrail {

static void Describe(Engine::TypeBuilder<QuickPlayChunkManager>& type) { type.Base<Engine::Component>(); }
static const Engine::Described<QuickPlayChunkManager> chunks;

static void Describe(Engine::TypeBuilder<QuickPlaySectionConfigManager>& type) { type.Base<Engine::Component>(); }
static const Engine::Described<QuickPlaySectionConfigManager> sections;

}  // namespace QARVO::Dunrail
