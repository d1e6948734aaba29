/*
 * Describes an event channel, a channel template and its int kind to the engine's type system,
 * each description followed by a static Engine::Described object.
 */
#include "Foundation/EventChannel.h"

#include "Engine/Types.h"

namespace QARVO::Common {

void Describe(Engine::TypeBuilder<EventChannel>& type) {
    // The text names are written by hand, so renaming a member leaves them as they are.
    type.Base<Engine::DataObject>()
        .Field("_outputEventRaised", &EventChannel::_outputEventRaised)
        .Field("_onTriggered", &EventChannel::_onTriggered)
        .Operation("Raise", &EventChannel::Raise);
}
static const Engine::Described<EventChannel> channel;

template <class T>
void Describe(Engine::TypeBuilder<EventChannelOf<T>>& type) {
    type.template Base<Engine::DataObject>()
        .Field("_outputEventRaised", &EventChannelOf<T>::_outputEventRaised)
        .Operation("Raise", &EventChannelOf<T>::Raise);
}
static const Engine::Described<EventChannelOf<int>> intChannelBase;

void Describe(Engine::TypeBuilder<EventChannelInt>& type) { type.Base<EventChannelOf<int>>(); }
static const Engine::Described<EventChannelInt> intChannel;

}  // namespace QARVO::Common
