#pragma once

#include "Analytics/AnalyticsDataEvent.h"
#include "Backend/Accounts/AuthProvider.h"

namespace QARVO::Dunrail::Meta {

/// The player linked a sign-in service to his account, or unlinked it, or tried to.
class SocialProviderLinkEvent final : public AnalyticsDataEvent {
public:
    static constexpr const char *Linked = "account_linked", *Unlinked = "account_unlinked", *Failed = "linking_failed";

    SocialProviderLinkEvent() : AnalyticsDataEvent("social_link_requested") {}
    SocialProviderLinkEvent& Configure(const Auth::Meta::AuthProvider& provider, const std::string& status) {
        Clear();
        AddParameter("social_provider", provider.ID());
        AddParameter("status", status);
        return *this;
    }
};

}  // namespace QARVO::Dunrail::Meta
