#pragma once

#include "GameData/Assets/AssetManager.h"
#include "Presentation/Character/OutfitConfigs.h"

#include <functional>
#include <string>

namespace QARVO::Dunrail {

/// Fetches one outfit for a screen that shows a character. Clean it before asking for another one, and at the
/// end.
class CharacterOutfitLoader final : public IAssetClient {
public:
    using Success = std::function<void(const Engine::Ref<OutfitBaseConfig>&)>;
    using Error = std::function<void()>;

    std::string Identifier;  // for whoever has several

    ~CharacterOutfitLoader() override;

    static std::string IdToOutfitConfig(const std::string& characterId, const std::string& outfitId,
                                        OutfitVisualMode mode);

    void RequestCharacterOutfit(const std::string& characterId, const std::string& outfitId, OutfitVisualMode mode,
                                Success success, Error error);
    void RequestCharacterOutfitIdle(const std::string& characterId, const std::string& outfitId, Success success,
                                    Error error);
    /// The same outfit again, when it is there, calls back those who asked first.
    void RequestCharacterOutfit(const std::string& assetId, Success success, Error error);
    void Clean();

    void OnAssetLoadSuccess(AssetRequest& request) override;
    void OnAssetLoadError(AssetRequest& request) override;

private:
    Success _successCallback;
    Error _errorCallback;
    AssetRequest* _request = nullptr;
    Engine::Ref<OutfitBaseConfig> _outfit;
    std::string _outfitId;
};

}  // namespace QARVO::Dunrail
