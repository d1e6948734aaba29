#pragma once

#include "Engine/Types.h"
#include "Foundation/Events/EventChannel.h"

namespace QARVO::Common {

template <class T>
void Describe(Engine::TypeBuilder<EventChannelOf<T>>& type) {
    type.template Base<EventChannelBase>()
        .Field("_outputEventRaised", &EventChannelOf<T>::_outputEventRaised)
        .Operation("Raise", &EventChannelOf<T>::Raise);
}

/// Enters a kind of typed channel into the type register. It stands where the payload is at home.
template <class Channel>
struct DescribedChannel {
    DescribedChannel() {
        Engine::Types::AddLater([] {
            Engine::TypeBuilder<Channel> type(Engine::Types::Add(typeid(Channel), Name<Channel>()));
            type.template Base<EventChannelOf<typename Channel::Payload>>();
        });
    }

private:
    template <class T>
    static const char* Name() {
        return __PRETTY_FUNCTION__;
    }
    Engine::Described<EventChannelOf<typename Channel::Payload>> _base;
};

}  // namespace QARVO::Common
