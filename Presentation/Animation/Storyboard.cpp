/*
 * Shows still pictures in turn on an image, chosen by how far the timeline has got in each clip.
 * StoryboardTrack accepts StoryboardClips, whose playables copy the pictures set in content, and
 * its mixer reads them in ProcessFrame.
 */
#include "Presentation/Animation/Storyboard.h"

#include "Engine/Rendering/Texture.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/Image.h"

#include <algorithm>

namespace QARVO::Common::Playables {

/// Content names the object that has the image.
static Engine::Ref<Engine::RawImage> ImageOf(const Engine::Ref<Engine::EngineObject>& bound) {
    if (const auto* object = dynamic_cast<Engine::SceneObject*>(bound.Get()))
        return object->Find<Engine::RawImage>();
    return dynamic_cast<Engine::RawImage*>(bound.Get());
}

void StoryboardMixerBehaviour::ProcessFrame(std::span<const Engine::PlayableInput> inputs,
                                            const Engine::Ref<Engine::EngineObject>& boundObject) {
    const Engine::Ref<Engine::RawImage> image = ImageOf(boundObject);
    if (!image)
        return;
    // Each input with pictures sets the texture, so the last one wins; without any, the image
    // keeps what it had.
    for (const Engine::PlayableInput& input : inputs) {
        // The cast throws for another kind of playable; StoryboardTrack::Accepts admits only clips
        // that make this one.
        const auto& frames = dynamic_cast<const StoryboardBehaviour&>(input.behaviour).Frames;
        if (frames.empty())
            continue;
        // Only after the check for empty, as size() - 1 would wrap around.
        const double last = static_cast<double>(frames.size() - 1);
        // Four pictures in 2 s at 1.2 s give 2.4, so index 2. At the very end it is 4, clamped to
        // 3. Without a duration the first picture shows.
        const double frame =
            input.duration > 0.0 ? input.time * static_cast<double>(frames.size()) / input.duration : 0.0;
        image->SetTexture(frames[static_cast<std::size_t>(std::clamp(frame, 0.0, last))]);
    }
}

void Describe(Engine::TypeBuilder<StoryboardBehaviour>& type) { type.Field<&StoryboardBehaviour::Frames>(); }
void Describe(Engine::TypeBuilder<StoryboardClip>& type) {
    type.Base<Engine::TimelineClip>().Field("template", &StoryboardClip::_template);
}
void Describe(Engine::TypeBuilder<StoryboardTrack>& type) { type.Base<Engine::TimelineTrack>(); }
static const Engine::Described<StoryboardBehaviour> behaviour;
static const Engine::Described<StoryboardClip> clip;
static const Engine::Described<StoryboardTrack> track;

}  // namespace QARVO::Common::Playables
