#pragma once

#include "Ads/Library/Statuses.h"
#include "Engine/Task.h"

#include <memory>

namespace QARVO::Dunrail {

/// How one kind of device asks whether the game may track its player.
class AttDialogAbstractImplementation {
public:
    using Status = Ads::Authorization::ATTrackingManagerAuthorizationStatus;
    virtual ~AttDialogAbstractImplementation() = default;
    virtual Engine::Task<Status> Show() = 0;
    virtual bool IsSupported() const = 0;
};
/// Nobody is asked there.
class AttDialogAndroidImplementation final : public AttDialogAbstractImplementation {
public:
    Engine::Task<Status> Show() override { co_return Status::ATTrackingManagerAuthorizationNotSupported; }
    bool IsSupported() const override { return false; }
};
class AttDialogIOSImplementation final : public AttDialogAbstractImplementation {
public:
    Engine::Task<Status> Show() override;
    bool IsSupported() const override { return true; }
};

/// Asks once in the game's life on a device, and only players whom the client manifest means: those old enough, and in
/// the sample where there is one.
class AppATTDialog {
public:
    static constexpr const char* ATTPlayerPref = "ATTShownPrompt";
    static constexpr const char* ATTKey = "att_tracking";
    static constexpr const char* ATTSamplingKey = "att_sampling";
    static constexpr const char* ATTAgeKey = "att_age";

    AppATTDialog();
    explicit AppATTDialog(std::unique_ptr<AttDialogAbstractImplementation> implementation);

    /// Fails when the manifest says something that can't be read.
    Engine::Task<void> Show();

private:
    bool ShouldAsk() const;
    std::unique_ptr<AttDialogAbstractImplementation> _implementation;
};

}  // namespace QARVO::Dunrail
