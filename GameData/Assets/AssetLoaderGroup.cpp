/*
 * Loads a list of shared requests as one client and reports on them as a whole. Each callback from
 * a request leads to TellCompletion, which stays silent until all of them have resolved.
 */
#include "GameData/Assets/AssetLoaderGroup.h"

#include <algorithm>

namespace QARVO::Dunrail {

void AbstractAssetLoaderGroup::Load() {
    OnRequestsStarted.Raise();
    // The loop walks a copy, so a change to _requests during a Load cannot break it.
    const std::vector<AssetRequest*> requests = _requests;
    for (AssetRequest* request : requests)
        request->Load(*this);
}
void AbstractAssetLoaderGroup::Release(AssetRequest& request) {
    request.RemoveClient(*this);
    if (const auto found = std::find(_requests.begin(), _requests.end(), &request); found != _requests.end())
        _requests.erase(found);
}
void AbstractAssetLoaderGroup::ReleaseAll() {
    // The list is emptied before the first client call, so the group already counts as empty while
    // it leaves.
    for (AssetRequest* request : std::exchange(_requests, {}))
        request->RemoveClient(*this);
    OnRequestsStopped.Raise();
}

bool AbstractAssetLoaderGroup::IsComplete() const {
    return std::all_of(_requests.begin(), _requests.end(),
                       [](const AssetRequest* request) { return request->HasResolved(); });
}
std::optional<std::string> AbstractAssetLoaderGroup::GetFirstFailed() const {
    for (const AssetRequest* request : _requests)
        if (request->Status() == AssetRequest::RequestStatus::Failed)
            return request->AssetId();
    return std::nullopt;
}

void AbstractAssetLoaderGroup::OnAssetLoadSuccess(AssetRequest& request) {
    OnRequestSingleSuccess.Raise(request);
    TellCompletion();
}
void AbstractAssetLoaderGroup::OnAssetLoadError(AssetRequest& /*request*/) { TellCompletion(); }
void AbstractAssetLoaderGroup::TellCompletion() {
    if (!IsComplete())
        return;
    // With two requests, a success followed by a failure raises nothing at first, then
    // OnRequestsError.
    if (HasAnyFailed())
        OnRequestsError.Raise();
    else
        OnRequestsSuccess.Raise();
}

}  // namespace QARVO::Dunrail
