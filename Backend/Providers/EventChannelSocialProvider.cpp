/*
 * Describes the social provider channel through one static object, built during static
 * initialization.
 */
#include "Backend/Providers/EventChannelSocialProvider.h"

#include "Foundation/Events/DescribeChannel.h"

namespace QARVO::Dunrail {

static const Common::DescribedChannel<EventChannelSocialProvider> eventChannelSocialProvider;

}  // namespace QARVO::Dunrail
