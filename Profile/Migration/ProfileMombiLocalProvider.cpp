/*
 * Finds, reads and converts the save of the earlier publisher's game. The constructor works out
 * the file name once from the platform's data folder and a stored preference; Load parses the BSON
 * file into _preparedProfile, and Migrate uses that up and writes the new profile through the
 * local provider. Failures while finding or reading the file are reported and not thrown on, so
 * the caller only sees that there is nothing to migrate.
 */
#include "Profile/Migration/ProfileMombiLocalProvider.h"

#include "App/AppCore.h"
#include "Engine/Platform/Device.h"
#include "Engine/Platform/Files.h"
#include "Engine/Platform/Preferences.h"
#include "Foundation/CrashReporting/DunrailException.h"
#include "GameData/GameDataManager.h"
#include "Profile/Migration/MombiBsonParser.h"
#include "Profile/Migration/MombiProfileMigrator.h"
#include "Profile/Storage/ProfileReports.h"
#include "Profile/Storage/StoredJson.h"

namespace QARVO::Dunrail::Meta {

// The default answer is empty, which UserdataPath treats as a failure on Android. The real
// function has to be set before a provider is constructed, because the path is asked for only
// then.
std::function<std::string()> ProfileMombiLocalProvider::AskAndroidForUserdataPath = [] { return std::string(); };

static std::string UserdataPath() {
    switch (Engine::Device::Current().platform) {
        case Engine::Platform::Ios:
            return Engine::Folders::Persistent();
        case Engine::Platform::Android: {
            const std::string path = ProfileMombiLocalProvider::AskAndroidForUserdataPath();
            if (path.empty())
                throw DunrailException("getUserdataPath returned empty string");
            return path;
        }
        default:
            return Engine::Folders::Persistent() + "/mombi";
    }
}
// The tag follows "cloud" without a separator: with the folder /data and the tag abc, iOS gets
// /data/Save/cloudabc and the default case /data/mombi/Save/cloudabc. It runs in the constructor's
// initializer, so an exception that got out would keep the provider from being made at all.
static std::string CloudsaveFilename() {
    try {
        return UserdataPath() + "/Save/cloud" + Engine::Preferences::GetText("CloudSaveLastUsedMombiTag");
    } catch (...) {
        ReportProfileFailure("[ProfileMombiLocalProvider]::UserdataPath", std::current_exception());
        return {};
    }
}

ProfileMombiLocalProvider::ProfileMombiLocalProvider(const ProfileLocalProvider& localProvider)
    : _localProvider(localProvider), _fileName(CloudsaveFilename()) {}

bool ProfileMombiLocalProvider::HasData() const { return Engine::Files::Exists(_fileName); }
void ProfileMombiLocalProvider::Delete() const { Engine::Files::Delete(_fileName); }

bool ProfileMombiLocalProvider::Load() {
    _preparedProfile = nullptr;
    if (!HasData())
        return false;
    // All or nothing: if parsing or reading throws, no part of the save is rescued and Load
    // returns false.
    try {
        _preparedProfile = ReadStored<Migration::MombiCloudSave>(
            Migration::MombiBsonParser::ParseFile(Engine::Files::ReadText(_fileName)));
    } catch (...) {
        ReportProfileFailure("[ProfileMombiLocalProvider]::Load", std::current_exception());
    }
    return _preparedProfile != nullptr;
}
std::unique_ptr<ProfileModel> ProfileMombiLocalProvider::Migrate() {
    if (!_preparedProfile)
        return nullptr;
    // Empties the member, so a second Migrate returns null until Load has run again.
    const auto save = std::exchange(_preparedProfile, nullptr);
    const Data::DunrailGameData* const game = GameDataManager::Instance().DataObject();
    // Without loaded game data the conversion still runs, on a default-made set. Either way the
    // argument is a temporary that lives until the call is over.
    auto profile = Migration::ToProfileModel(*save, game ? *game : Data::DunrailGameData(), AppCore::ClientTime());
    _localProvider.WriteNow(*profile, ProfileOrigin::FromMombo);
    return profile;
}

}  // namespace QARVO::Dunrail::Meta
