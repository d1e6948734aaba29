#pragma once

#include "Backend/Accounts/AuthProvider.h"
#include "Foundation/Events/EventChannel.h"

namespace QARVO::Dunrail {

/// Tells of a sign-in service: it was linked, it was unlinked, or that failed.
class EventChannelSocialProvider final : public Common::EventChannelOf<Auth::Meta::AuthProvider> {};

}  // namespace QARVO::Dunrail
