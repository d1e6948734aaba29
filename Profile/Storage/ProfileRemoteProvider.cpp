/*
 * Reads and writes the cloud copy of the profile and decides when this device may replace it. Load
 * fetches the copy and keeps it, Migrate turns it into a ProfileModel, and OpenWhenMerged lets
 * uploads begin for the user whose answer that was. The order matters: Migrate can still find that
 * the copy holds more than this release reads, and OpenWhenMerged looks at that result. Write
 * turns the models into records on the calling thread, and has them serialized and hashed on the
 * pool.
 */
#include "Profile/Storage/ProfileRemoteProvider.h"

#include "Components/Json/JsonApi.h"
#include "Foundation/CrashReporting/DunrailException.h"
#include "Foundation/Storage/Checksum.h"
#include "Foundation/Text/StringUtility.h"
#include "Profile/Storage/ProfileReports.h"
#include "Profile/Storage/StoredJson.h"

namespace QARVO::Dunrail::Meta {

using Common::Utility::Checksum;
using Components::Json::JsonApi;
using Components::Utilities::FormatUtilities;

namespace {

using Records = std::vector<std::pair<std::string, ModelStoredData>>;

std::string TextOf(const Records& records) {
    const auto tree = std::make_shared<Engine::JsonDict>(static_cast<int>(records.size()));
    for (const auto& [identifier, record] : records)
        tree->Add(identifier, JsonApi::ReflectionSerializeDom(record));
    return JsonApi::SerializeDom(tree).value();
}
Records RecordsOf(ProfileModel& profile, const ModelStreamers& streamers) {
    Records records;
    for (const ModelBase* const model : profile.Models())
        records.emplace_back(model->Identifier(), streamers.Of(*model).GetStoredModel(*model));
    return records;
}

struct Payload {
    std::string text;
    std::string hash;
};
/// The hash is that of the text with the old one in it. Then it takes the old one's place.
Payload Stamp(Records records, Engine::DateTime lastSaved, const ModelStreamers& streamers) {
    // A fresh model carries the new stamp, so the live CloudSync keeps its old hash until the
    // upload has succeeded.
    CloudSyncModel stamped;
    stamped.LastSaved = lastSaved;
    stamped.LastSync = FormatUtilities::FormatLowercaseHex(Checksum::ComputeSHA1(TextOf(records)));
    for (auto& [identifier, record] : records)
        if (identifier == stamped.Identifier())
            record = streamers.Of(stamped).GetStoredModel(stamped);
    return {TextOf(records), stamped.LastSync};
}

// Each model starts as the new profile made it and is overwritten only when its record can be
// read; one without a usable record keeps that state.
std::unique_ptr<ProfileModel> ReadDefault(const std::string& text, const ModelStreamers& streamers) {
    constexpr const char* failure = "[ProfileRemoteProvider]::Read Profile Failed";
    const auto tree = JsonApi::DeserializeDom(text).Dict();
    if (!tree) {
        ReportProfileFailure(failure, std::make_exception_ptr(DunrailException("It is no JSON object.")));
        return nullptr;
    }
    auto profile = std::make_unique<ProfileModel>();
    for (ModelBase* const model : profile->Models()) {
        try {
            const auto record = ReadStored<ModelStoredData>((*tree)[model->Identifier()]);
            // A record of version 5 under a streamer at version 4 sets the flag, and Migrate then
            // blocks uploads; otherwise the part that can't be read here would be overwritten.
            if (record && record->Version > streamers.Of(*model).CurrentVersion())
                profile->HoldsLaterModels = true;
            if (const auto stored = record ? streamers.Of(*model).FromStoredData(*record) : nullptr)
                model->TakeFrom(*stored);
        } catch (...) {  // costs this model alone
            ReportProfileFailure(failure, std::current_exception());
        }
    }
    return profile;
}
std::unique_ptr<ProfileModel> ReadLegacy(const std::string& text, const GameOnThatDay& game) {
    try {
        const auto state = ReadStored<ProfileLegacyState>(JsonApi::DeserializeDom(text));
        if (!state)
            throw DunrailException("It is no JSON object.");
        auto profile = FromLegacy(*state, game);
        profile->CloudSync.LastSync = "legacy_hash_dummy";  // it is merged once
        return profile;
    } catch (...) {
        ReportProfileError("[ProfileLegacyRemoteProvider]::Read Profile Failed", std::current_exception());
        return nullptr;
    }
}

}  // namespace

Engine::Task<bool> ProfileRemoteProvider::Load() {
    bool hasCopy = false;
    if (CanSync()) {
        // Taken before the wait: if user A asks and user B logs in meanwhile, the answer counts
        // for A, and IsOpen stays false for B.
        const std::string user = _cloud->GetUserId();
        IProfileCloud::Copy copy;
        try {
            copy = co_await _cloud->GetProfile();
        } catch (...) {
            ReportProfileFailure("[ProfileRemoteProvider]::Load", std::current_exception());
        }
        hasCopy = copy.WasAnswered && !copy.Profile.empty() && HasReaderFor(copy.Version);
        // A copy of version 3 was answered and isn't empty but has no reader, as CurrentVersion is
        // 2: it isn't kept, and it blocks uploads.
        _isBlocked = copy.WasAnswered && !copy.Profile.empty() && !hasCopy;
        if (hasCopy)
            _copy = copy;
        // An answer without a profile counts too: there is nothing to merge, so this user's first
        // upload may go.
        if (hasCopy || (copy.WasAnswered && copy.Profile.empty()))
            _answeredFor = user;
    }
    _isPrepared = true;
    co_return hasCopy;
}
std::unique_ptr<ProfileModel> ProfileRemoteProvider::Migrate() {
    const IProfileCloud::Copy copy = std::exchange(_copy, {});
    if (copy.Profile.empty())
        return nullptr;
    auto profile = GenerateRemoteProfile(copy.Version, copy.Profile);
    _isBlocked = !profile || profile->HoldsLaterModels;
    if (profile && profile->HoldsLaterModels && !profile->CloudSync.LastSync.empty())
        profile->CloudSync.MarkAsReadInPart();
    return profile;
}

// The check for an empty _openFor matters when the user id is empty as well; the two would compare
// as equal.
bool ProfileRemoteProvider::IsOpen() const { return CanSync() && !_openFor.empty() && _openFor == _cloud->GetUserId(); }
void ProfileRemoteProvider::OpenWhenMerged() { _openFor = _isBlocked ? "" : _answeredFor; }

void ProfileRemoteProvider::ThrowUnlessOpen() const {
    if (!IsOpen())
        throw DunrailException("The cloud copy isn't known yet, so nothing may take its place.");
}
Engine::Task<void> ProfileRemoteProvider::Write(ProfileModel& profile) {
    ThrowUnlessOpen();
    CloudSyncModel& sync = profile.CloudSync;
    // An empty hash gets this name before the records are taken, so it is part of the text that
    // gets hashed.
    if (sync.LastSync.empty())
        sync.LastSync = "default";
    // The texts are made here, of one moment; the rest may take its time.
    Payload payload =
        co_await Engine::RunOnPool([records = RecordsOf(profile, *_streamers), lastSaved = sync.LastSaved,
                                    streamers = _streamers] { return Stamp(records, lastSaved, *streamers); });
    ThrowUnlessOpen();  // another player may have logged in
    const auto receipt = co_await _cloud->StoreProfile(std::move(payload.text), CurrentVersion);
    if (!receipt.IsSuccess)
        throw DunrailException(receipt.RawResponse);
    // Comes last, so a refused upload leaves the profile with the hash it had before.
    sync.SetLastSync(payload.hash);
}

std::string ProfileRemoteProvider::GenerateRemoteData(ProfileModel& profile) const {
    return TextOf(RecordsOf(profile, *_streamers));
}
std::unique_ptr<ProfileModel> ProfileRemoteProvider::GenerateRemoteProfile(int version, const std::string& data) const {
    if (!HasReaderFor(version))
        return nullptr;
    // Version 2 is today's form; 0 and 1, the others that HasReaderFor lets through, go to the
    // legacy reader.
    return version == CurrentVersion ? ReadDefault(data, *_streamers) : ReadLegacy(data, _game());
}

}  // namespace QARVO::Dunrail::Meta
