/*
 * Loads a class's settings from a file named after the type's ID, with characters unfit for a file
 * name replaced and ".json" appended; the serializer gets the file's stream and turns its whole
 * text into an object.
 */
#include "Foundation/Settings/SettingsReader.h"

#include "Engine/Json/JsonObject.h"
#include "Engine/Platform/Exception.h"
#include "Foundation/Settings/Settings.h"
#include "Foundation/Storage/Paths.h"

namespace QARVO::Core::Settings {

std::string SettingsReaderHelper::SafeFilename(std::string_view name) { return Storage::Paths::Filename(name); }

std::shared_ptr<void> SettingsSerializerJson::Deserialize(const Engine::TypeInfo& type, Engine::Stream& stream) {
    return Engine::ReadSettings(type, stream.ReadText());
}

std::shared_ptr<void> SettingsReaderPackedFiles::Read(const Engine::TypeInfo& type) {
    const std::string file = SettingsReaderHelper::SafeFilename(SettingsHelper::MakeID(type)) + ".json";
    // A missing file or folder counts as no settings; other exceptions go on to the caller.
    try {
        return _serializer->Deserialize(type, *_reader->ReadStream(file));
    } catch (const Engine::FileNotFoundException&) {
    } catch (const Engine::DirectoryNotFoundException&) {
    }
    return nullptr;  // a file need not exist
}

}  // namespace QARVO::Core::Settings
