/*
 * Raises and logs the channel without a payload, and describes the channel kinds to the type
 * register, the five typed ones through DescribedChannel.
 */
#include "Foundation/Events/EventChannel.h"

#include "Engine/Platform/Log.h"
#include "Foundation/Events/DescribeChannel.h"

namespace QARVO::Common {

void EventChannelBase::LogRaise() const { Engine::LogInfo("Event raised: " + Name()); }

void EventChannel::Raise() {
    // Logs before the listeners run, so the entry stands ahead of whatever they log and is there
    // even if one of them fails. EventChannelOf logs after its listeners.
    if (_outputEventRaised)
        LogRaise();
    _onTriggered.Raise();
}

void Describe(Engine::TypeBuilder<EventChannelBase>& type) { type.Base<Engine::DataObject>(); }
static const Engine::Described<EventChannelBase> base;

void Describe(Engine::TypeBuilder<EventChannel>& type) {
    type.Base<EventChannelBase>()
        .Field<&EventChannel::_outputEventRaised>()
        .Field<&EventChannel::_onTriggered>()
        .Operation("Raise", &EventChannel::Raise);
}
static const Engine::Described<EventChannel> channel;

static const DescribedChannel<EventChannelBool> boolChannel;
static const DescribedChannel<EventChannelInt> intChannel;
static const DescribedChannel<EventChannelFloat> floatChannel;
static const DescribedChannel<EventChannelString> stringChannel;
static const DescribedChannel<EventChannelStringArray> stringArrayChannel;

}  // namespace QARVO::Common
