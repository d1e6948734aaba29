#pragma once

#include "Profile/Migration/ProfileLegacyModelMigrator.h"
#include "Profile/Storage/ModelStreamers.h"
#include "Profile/Storage/ProfileCloud.h"

namespace QARVO::Dunrail::Meta {

/// The cloud copy of the profile: one text with the stored form of each model under its identifier.
///
/// Each copy carries a hash of itself, by which a device knows the copy that it has seen last. Nothing is
/// uploaded before this device has merged what lies there: a new phone without network would replace years of
/// progress. Main thread.
class ProfileRemoteProvider {
public:
    static constexpr int CurrentVersion = 2;

    ProfileRemoteProvider(std::shared_ptr<const ModelStreamers> streamers, std::function<GameOnThatDay()> game)
        : _streamers(std::move(streamers)), _game(std::move(game)) {}

    void Connect(IProfileCloud* cloud) { _cloud = cloud; }  // none: the player stays on this device
    bool CanSync() const { return _cloud && _cloud->IsAllowToSyncToCloud(); }
    bool IsAvailable() const { return _cloud && _cloud->IsAvailable(); }

    Engine::Task<bool> Load();                       // whether there is a copy; it is kept
    std::unique_ptr<ProfileModel> Migrate();         // what was loaded last, in today's form, once; or none
    bool IsPrepared() const { return _isPrepared; }  // a first answer, or that there is none, is known

    bool IsOpen() const;    // for uploads of the user who is logged in
    void OpenWhenMerged();  // the answer of the last load has become a part of the profile on this device
    bool IsBlocked() const { return _isBlocked; }  // by a copy that this release can't read, or not all of it

    Engine::Task<void> Write(ProfileModel& profile);  // fails with what the back end says

    // The copy as a text, and back.
    std::string GenerateRemoteData(ProfileModel& profile) const;
    std::unique_ptr<ProfileModel> GenerateRemoteProfile(int version, const std::string& data) const;

private:
    void ThrowUnlessOpen() const;
    static bool HasReaderFor(int version) { return version >= 0 && version <= CurrentVersion; }

    std::shared_ptr<const ModelStreamers> _streamers;
    std::function<GameOnThatDay()> _game;
    IProfileCloud* _cloud = nullptr;
    IProfileCloud::Copy _copy;
    bool _isPrepared = false;
    std::string _answeredFor;  // the user whose copy is known
    std::string _openFor;      // the user whose copy has been merged
    bool _isBlocked = false;
};

}  // namespace QARVO::Dunrail::Meta
