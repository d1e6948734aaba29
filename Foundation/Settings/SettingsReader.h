#pragma once

#include "Foundation/Settings/AssetReader.h"

namespace Engine {
struct TypeInfo;
}

namespace QARVO::Core::Settings {

/// One source of settings.
struct ISettingsReader {
    virtual ~ISettingsReader() = default;
    virtual std::shared_ptr<void> Read(const Engine::TypeInfo& type) = 0;  // none when it has nothing to say
};

struct ISettingsSerializer {
    virtual ~ISettingsSerializer() = default;
    virtual std::shared_ptr<void> Deserialize(const Engine::TypeInfo& type, Engine::Stream& stream) = 0;
};

/// Strict JSON; none when the text is no JSON. A number or flag that it leaves out becomes 0 or false, or what
/// the field declares; all else stays as the class makes it.
class SettingsSerializerJson final : public ISettingsSerializer {
public:
    std::shared_ptr<void> Deserialize(const Engine::TypeInfo& type, Engine::Stream& stream) override;
};

/// Finds each class's settings in a file of its own.
class SettingsReaderPackedFiles final : public ISettingsReader {
public:
    SettingsReaderPackedFiles(std::unique_ptr<ISettingsSerializer> serializer, std::unique_ptr<IAssetReader> reader)
        : _serializer(std::move(serializer)), _reader(std::move(reader)) {}
    std::shared_ptr<void> Read(const Engine::TypeInfo& type) override;

private:
    std::unique_ptr<ISettingsSerializer> _serializer;
    std::unique_ptr<IAssetReader> _reader;
};

class SettingsReaderHelper {
public:
    static std::string SafeFilename(std::string_view name);
};

}  // namespace QARVO::Core::Settings
