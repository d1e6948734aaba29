/*
 * Holds one outfit for its owner. Character, outfit and mode are joined into an asset id,
 * AssetManager gives the request for that id, and the answer comes back through the two
 * OnAssetLoad methods to the stored callbacks. The id doubles as state: while it is set, Clean()
 * has something to release.
 */
#include "Presentation/Character/CharacterOutfitLoader.h"

#include "Engine/Platform/Format.h"
#include "Engine/World.h"

namespace QARVO::Dunrail {

CharacterOutfitLoader::~CharacterOutfitLoader() {
    if (Engine::World::IsRunning())
        Clean();
}

std::string CharacterOutfitLoader::IdToOutfitConfig(const std::string& characterId, const std::string& outfitId,
                                                    OutfitVisualMode mode) {
    // "torvin" and "default" give "torvin_default_" followed by the text of the mode.
    return Engine::Format("{0}_{1}_{2}", characterId, outfitId, mode);
}
void CharacterOutfitLoader::RequestCharacterOutfit(const std::string& characterId, const std::string& outfitId,
                                                   OutfitVisualMode mode, Success success, Error error) {
    RequestCharacterOutfit(IdToOutfitConfig(characterId, outfitId, mode), std::move(success), std::move(error));
}
void CharacterOutfitLoader::RequestCharacterOutfitIdle(const std::string& characterId, const std::string& outfitId,
                                                       Success success, Error error) {
    RequestCharacterOutfit(characterId, outfitId, OutfitVisualMode::Idle, std::move(success), std::move(error));
}

void CharacterOutfitLoader::RequestCharacterOutfit(const std::string& assetId, Success success, Error error) {
    // While the first load is still pending, a second call with the same id returns here without
    // storing its callbacks.
    if (assetId == _outfitId) {
        if (_outfit)
            OnAssetLoadSuccess(*_request);
        return;
    }
    // All of this is set before Load(), so an answer given inside Load() already finds it.
    _successCallback = std::move(success);
    _errorCallback = std::move(error);
    _outfit = {};
    _outfitId = assetId;
    _request = AssetManager::Instance().GetRequest<OutfitBaseConfig>(assetId);
    if (_request)
        _request->Load(*this);
}

void CharacterOutfitLoader::Clean() {
    // The exchange empties the id before the release runs, so a second Clean() does nothing.
    if (!_outfitId.empty())
        AssetManager::Instance().ReleaseRequest(std::exchange(_outfitId, {}), *this);
}

void CharacterOutfitLoader::OnAssetLoadSuccess(AssetRequest& request) {
    _outfit = request.GetAsset<OutfitBaseConfig>();
    if (const Success success = _successCallback)  // it may clean or replace this loader
        success(_outfit);
}
void CharacterOutfitLoader::OnAssetLoadError(AssetRequest& /*request*/) {
    Clean();  // so that it can be asked for again
    if (const Error error = _errorCallback)
        error();
}

}  // namespace QARVO::Dunrail
