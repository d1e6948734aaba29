/*
 * Checks when the tracking prompt is shown and what is kept of the answer. Each case puts an age
 * in the profile and settings in the manifest, then asks the dialog twice; Asking takes the
 * device's place, counts how often it is shown and agrees.
 */
#include "App/Consent/AppATTDialog.h"

#include "Engine/Platform/Exception.h"
#include "Engine/Platform/Preferences.h"
#include "GameData/Delivery/TolvarHelperAsync.h"
#include "Tests/Finish.h"
#include "Tests/Profile/ProfileStart.h"

namespace QARVO::Dunrail {
namespace {

using Status = AttDialogAbstractImplementation::Status;

/// A device that asks, and whose player says yes.
struct Asking final : AttDialogAbstractImplementation {
    // The dialog takes ownership of this object, so the count lives in the test and is only
    // referred to here.
    explicit Asking(int& times) : times(times) {}
    Engine::Task<Status> Show() override {
        ++times;
        co_return Status::ATTrackingManagerAuthorizationStatusAuthorized;
    }
    bool IsSupported() const override { return true; }
    int& times;
};

// The one case that shows the prompt has "True" with a capital and an age of 13, just the limit in
// the manifest; at 12 it stays away.
TEST(TrackingPrompt, IsShownOnceAndOnlyToThoseWhomTheManifestMeans) {
    struct Case {
        std::vector<std::pair<std::string, std::string>> settings;
        int age;
        int shown;
    };
    const Case cases[] = {{{}, 30, 0},
                          {{{"att_tracking", "true"}}, 30, 0},
                          {{{"att_tracking", "false"}, {"att_age", "13"}}, 30, 0},
                          {{{"att_tracking", "True"}, {"att_age", "13"}}, 12, 0},
                          {{{"att_tracking", "True"}, {"att_age", "13"}}, 13, 1}};
    for (const auto& [settings, age, shown] : cases) {
        Meta::ProfileStart start;
        start.profile.DataConsent.SetAge(age);
        auto manifest = std::make_shared<Tolvar::ClientManifest>();
        for (const auto& [key, value] : settings)
            manifest->Metadata.Set(key, value);
        TolvarHelperAsync::Instance().Manifest = manifest;
        int times = 0;
        AppATTDialog dialog(std::make_unique<Asking>(times));
        Finish(dialog.Show());
        // The second call must not ask again, so the count stays at one.
        Finish(dialog.Show());
        EXPECT_EQ(times, shown) << settings.size() << " settings, age " << age;
        // Authorized has the number 3, so a shown prompt leaves 1 * 3 and one that was not shown
        // leaves 0.
        EXPECT_EQ(start.profile.DataConsent.ATTAuthorizationStatus, shown * 3);
        // The mark is set only when the player was really asked, so those left out can still be
        // asked later.
        EXPECT_EQ(Engine::Preferences::Has("ATTShownPrompt"), shown == 1);
    }
}

}  // namespace
}  // namespace QARVO::Dunrail
