#pragma once

#include "Engine/Content/ContentStore.h"

namespace QARVO::Components::Utilities::EngineWrappers {

struct TextFileContent {
    std::string Filename, Text;
};

/// Texts that came with the game, behind an interface that tests can replace. Nothing uses it yet.
struct IResourceStore {
    virtual ~IResourceStore() = default;
    virtual TextFileContent ReadAllText(const std::string& filePath) const = 0;  // both empty when missing
    virtual std::vector<TextFileContent> ReadAllTextForAllTextAssets(const std::string& directoryPath) const = 0;
    virtual void UnloadUnusedAssets() = 0;
};

class ResourceStoreWrapper final : public IResourceStore {
public:
    TextFileContent ReadAllText(const std::string& filePath) const override {
        const Engine::TextResource found = Engine::ContentStore::Current().FindText(filePath);
        return {found.name, found.text};
    }
    std::vector<TextFileContent> ReadAllTextForAllTextAssets(const std::string& directoryPath) const override {
        std::vector<TextFileContent> all;
        for (const Engine::TextResource& each : Engine::ContentStore::Current().FindTexts(directoryPath))
            all.push_back({each.name, each.text});
        return all;
    }
    void UnloadUnusedAssets() override {}  // the store keeps all of its content for the life of the game
};

}  // namespace QARVO::Components::Utilities::EngineWrappers
