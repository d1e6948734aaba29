/*
 * Reads the previous release's save from disk and turns it into today's profile in two steps. Load
 * parses the file and keeps the record in _preparedProfile; Migrate uses that record up, converts
 * it with FromLegacy and writes the result through the local provider. If the text as a whole
 * doesn't match the records, Load tries again with only the parts that do. Migrate returns null
 * unless a Load succeeded before it.
 */
#include "Profile/Migration/ProfileLegacyLocalProvider.h"

#include "Components/Json/JsonApi.h"
#include "Profile/Storage/ProfileReports.h"
#include "Profile/Storage/StoredJson.h"

namespace QARVO::Dunrail::Meta {

static const std::string LegacyFileName = "local_storage.json";

// A trial run: the record is thrown away, and only whether ReadStored threw counts. WhatFits calls
// it many times, so nothing is reported here.
static bool Fits(const Engine::Value& saved) {
    try {
        ReadStored<ProfileLegacy>(saved);
        return true;
    } catch (...) {
        return false;
    }
}
/// Without what can't be read, however deep it lies: that counts as missing. Else one wrong number would cost the
/// player all he had, and for good, as the next start finds today's files.
static Engine::Value WhatFits(const Engine::Value& saved, const std::function<bool(const Engine::Value&)>& fits) {
    // Intact parts are returned in one go, so the search goes down only into branches that hold
    // something unreadable.
    if (fits(saved))
        return saved;
    Engine::Value rest;
    if (const auto record = saved.Dict()) {
        const auto kept = std::make_shared<Engine::JsonDict>();
        for (const auto& [name, member] : *record)
            kept->Set(name, WhatFits(member, [&fits, &name = name](const Engine::Value& alone) {
                          // Wraps the member in a record with just its own name and passes that to
                          // the caller's test. Level by level this builds a path from the root, so
                          // `TotalRuns` inside `LegacyProfile` is tried as {"LegacyProfile":
                          // {"TotalRuns": value}} against the whole ProfileLegacy. Other broken
                          // members can't spoil the test, as they aren't in it.
                          const auto holder = std::make_shared<Engine::JsonDict>();
                          holder->Set(name, alone);
                          return fits(holder);
                      }));
        rest = kept;
    } else if (const auto list = saved.List()) {
        // An element that can't be read leaves an empty value in its place, so the list keeps its
        // length and the others keep their positions.
        const auto kept = std::make_shared<Engine::JsonList>();
        for (const Engine::Value& element : *list)
            kept->Add(WhatFits(element, [&fits](const Engine::Value& alone) {
                return fits(std::make_shared<Engine::JsonList>(std::vector{alone}));
            }));
        rest = kept;
    }
    // The parts passed one by one, but the whole must pass as well. A plain value that failed
    // arrives here empty.
    return fits(rest) ? rest : Engine::Value();
}

// `localProvider` is kept as a reference and must outlive this object.
ProfileLegacyLocalProvider::ProfileLegacyLocalProvider(const std::string& persistentFolder,
                                                       const ProfileLocalProvider& localProvider,
                                                       std::function<GameOnThatDay()> game)
    : _storage(persistentFolder + "/Zestra", ProfileLog()), _localProvider(localProvider), _game(std::move(game)) {}

bool ProfileLegacyLocalProvider::HasData() const { return _storage.Exists(LegacyFileName); }
void ProfileLegacyLocalProvider::Delete() const { _storage.Delete(LegacyFileName); }

bool ProfileLegacyLocalProvider::Load() {
    // Drops the result of an earlier Load, so that a failure now can't leave an old record for
    // Migrate.
    _preparedProfile = nullptr;
    if (!HasData())
        return false;
    std::string text;
    try {
        text = Core::Storage::Convert::ToString(_storage.ReadStream(LegacyFileName));
    } catch (...) {
        ReportProfileFailure("[ProfileLegacyLocalStorage]::Read", std::current_exception());
    }
    const Engine::Value saved = Components::Json::JsonApi::DeserializeDom(text);
    try {
        _preparedProfile = ReadStored<ProfileLegacy>(saved);
    } catch (...) {
        ReportProfileFailure("[ProfileLegacyLocalProvider]::Load", std::current_exception());
        // Outside the try block: WhatFits has already put its result through the same ReadStored,
        // unless it fell back to an empty value.
        _preparedProfile = ReadStored<ProfileLegacy>(WhatFits(saved, Fits));
    }
    return _preparedProfile != nullptr;
}
std::unique_ptr<ProfileModel> ProfileLegacyLocalProvider::Migrate() {
    if (!_preparedProfile)
        return nullptr;
    // The exchange empties the member first, so a second Migrate returns null instead of
    // converting a record whose contents were moved out. The pointer it returns lives until the
    // end of the statement, long enough for FromLegacy. `_game` is called only here, once there is
    // something to convert.
    auto profile = FromLegacy(*std::exchange(_preparedProfile, nullptr), _game());
    _localProvider.WriteNow(*profile, ProfileOrigin::FromLegacy);
    return profile;
}

}  // namespace QARVO::Dunrail::Meta
