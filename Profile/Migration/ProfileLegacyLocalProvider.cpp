#include "Profile/Migration/ProfileLegacyLocalProvider.h"

#include "Components/Json/JsonApi.h"
#include "Profile/Storage/ProfileReports.h"
#include "Profile/Storage/StoredJson.h"

namespace QARVO::Dunrail::Meta {

static const std::string LegacyFileName = "local_storage.json";

ProfileLegacyLocalProvider::ProfileLegacyLocalProvider(const std::string& persistentFolder,
                                                       const ProfileLocalProvider& localProvider,
                                                       std::function<GameOnThatDay()> game)
    : _storage(persistentFolder + "/Zestra", ProfileLog()), _localProvider(localProvider), _game(std::move(game)) {}

bool ProfileLegacyLocalProvider::HasData() const { return _storage.Exists(LegacyFileName); }
void ProfileLegacyLocalProvider::Delete() const { _storage.Delete(LegacyFileName); }

bool ProfileLegacyLocalProvider::Load() {
    _preparedProfile = nullptr;
    if (!HasData())
        return false;
    std::string text;
    try {
        text = Core::Storage::Convert::ToString(_storage.ReadStream(LegacyFileName));
    } catch (...) {
        ReportProfileFailure("[ProfileLegacyLocalStorage]::Read", std::current_exception());
    }
    try {
        if (!text.empty())
            _preparedProfile = ReadStored<ProfileLegacy>(Components::Json::JsonApi::DeserializeDom(text));
    } catch (...) {
        ReportProfileFailure("[ProfileLegacyLocalProvider]::Load", std::current_exception());
    }
    return _preparedProfile != nullptr;
}
std::unique_ptr<ProfileModel> ProfileLegacyLocalProvider::Migrate() {
    if (!_preparedProfile)
        return nullptr;
    auto profile = FromLegacy(*std::exchange(_preparedProfile, nullptr), _game());
    _localProvider.WriteNow(*profile, ProfileOrigin::FromLegacy);
    return profile;
}

}  // namespace QARVO::Dunrail::Meta
