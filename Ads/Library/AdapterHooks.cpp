// Ad networks that want to hear of the player's consent from the phone's own code.

#include "Ads/Library/AdManagerProvider.h"
#include "Engine/Platform/NativeCalls.h"

namespace QARVO::Ads::AdColony {

struct AdColonyAdapterOnPostInit final : Provider::IAdapterOnPostInit {
    static constexpr int MinAdultAge = 16;
    void OnPostInit(const Data::AdUserData& data) override {
        Engine::NativeCalls::Current().CallStatic("com.qarvo.ads.AdColony.ConsentAPIHelper", "SetAdColonyConsent",
                                                  {data.ConsentGiven(), data.Age < MinAdultAge});
    }
};
static void Describe(Engine::TypeBuilder<AdColonyAdapterOnPostInit>& type) {
    type.Implements<Provider::IAdapterOnPostInit>();
}
static const Engine::Described<AdColonyAdapterOnPostInit> adColonyAdapterOnPostInit;

}  // namespace QARVO::Ads::AdColony

namespace QARVO::Ads::Facebook {

/// Without consent the network may use the player's data only in a limited way.
struct FacebookAdapterOnPreInit final : Provider::IAdapterOnPreInit {
    void OnPreInit(const Data::AdUserData& data) override {
        Engine::NativeCalls::Current().CallStatic("com.qarvo.ads.FacebookAds.EnableLDUHelper", "EnableLDU",
                                                  {!data.ConsentGiven()});
    }
};
static void Describe(Engine::TypeBuilder<FacebookAdapterOnPreInit>& type) {
    type.Implements<Provider::IAdapterOnPreInit>();
}
static const Engine::Described<FacebookAdapterOnPreInit> facebookAdapterOnPreInit;

}  // namespace QARVO::Ads::Facebook
