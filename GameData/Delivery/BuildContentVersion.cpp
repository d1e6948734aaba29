/*
 * Remembers the content tag of each build in one JSON file and takes the file's time of last
 * change as its age. The service reads the file on first use and answers tags from memory after
 * that. Adding a tag writes the whole map again, which renews the age for all builds in it.
 */
#include "GameData/Delivery/BuildContentVersion.h"

#include "Engine/Json/Json.h"
#include "Engine/Platform/Files.h"

namespace QARVO::Dunrail {

static constexpr const char* RecordFile = "CatalogContentVersions.json";

using Versions = BuildContentVersionReadWriter::Versions;

BuildContentVersionReadWriter::BuildContentVersionReadWriter(Core::Logging::Log logger)
    : _storage(std::make_unique<Core::Storage::FileStorage>(Engine::Folders::Persistent(), logger)),
      _logger(std::move(logger)) {}

Engine::Task<std::optional<Versions>> BuildContentVersionReadWriter::ReadBuildContentVersionData(
    Engine::CancellationToken cancellation) const {
    // No file is an ordinary case and is not logged, unlike one that cannot be parsed.
    if (!_storage->Exists(RecordFile))
        co_return std::nullopt;
    const std::string text = Core::Storage::Convert::ToString(co_await _storage->ReadStream(RecordFile, cancellation));
    const Engine::JsonReading reading = Engine::ReadJson(text);
    if (reading.error) {
        _logger.Error("Error trying to read BuildContentVersionData file " + reading.error->ToText());
        co_return std::nullopt;
    }
    // Valid JSON that is no dictionary, such as a list, also counts as no record.
    const auto entries = reading.value.Dict();
    if (!entries)
        co_return std::nullopt;
    Versions versions;
    for (const auto& [build, tag] : *entries)
        versions.Set(build, tag.As<std::string>());
    co_return versions;
}

// Replaces the whole record, so the caller must pass the tags of other builds too or they are
// lost.
Engine::Task<void> BuildContentVersionReadWriter::WriteBuildContentVersionData(
    const Versions& versions, Engine::CancellationToken cancellation) const {
    Engine::JsonDict entries;
    for (const auto& [build, tag] : versions)
        entries.Set(build, tag);
    return _storage->WriteTransactional(
        RecordFile, Core::Storage::Convert::ToStream(Engine::WriteJson(entries).value_or("{}")), cancellation);
}

Engine::DateTime BuildContentVersionReadWriter::ReadFileStat() const {
    try {
        return _storage->Stat(RecordFile).ModifiedUtc;
    } catch (const std::exception& failure) {
        _logger.Error(std::string("Error trying to read file stat ") + failure.what());
        // No return value could stand for an unknown time, so the failure goes on to the caller
        // and IsExpired fails with it.
        throw;
    }
}

Engine::Task<void> BuildContentVersionService::Initialize(Engine::CancellationToken cancellation) {
    if (const auto stored = co_await _readWriter.ReadBuildContentVersionData(cancellation))
        _versions = *stored;
    // Set even when nothing was stored: the map is then empty, and the file is not read again.
    _isInitialized = true;
}
Engine::Task<void> BuildContentVersionService::BeReady(Engine::CancellationToken cancellation) {
    // Comes before the check, so each call gives way once, whether or not there is something to
    // load.
    co_await Engine::Yield();
    if (!_isInitialized)
        co_await Initialize(cancellation);
}

Engine::Task<std::optional<std::string>> BuildContentVersionService::GetBuildContentTag(
    std::string buildIdentifier, Engine::CancellationToken cancellation) {
    co_await BeReady(cancellation);
    const std::string* const tag = _versions.Find(buildIdentifier);
    co_return tag ? std::optional(*tag) : std::nullopt;
}
Engine::Task<void> BuildContentVersionService::AddBuildContentTag(std::string buildIdentifier, std::string tag,
                                                                  Engine::CancellationToken cancellation) {
    co_await BeReady(cancellation);
    _versions.Set(buildIdentifier, tag);
    co_await _readWriter.WriteBuildContentVersionData(_versions, cancellation);
}
Engine::Task<bool> BuildContentVersionService::IsExpired(int seconds, Engine::CancellationToken cancellation) {
    co_await BeReady(cancellation);
    // A file written at 12:00:00 with a limit of 60 seconds is expired from 12:01:00 on, that
    // moment included.
    co_return _readWriter.ReadFileStat().AddSeconds(seconds) <= Engine::DateTime::UtcNow();
}

}  // namespace QARVO::Dunrail
