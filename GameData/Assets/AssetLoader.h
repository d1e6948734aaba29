#pragma once

#include "Engine/Component.h"
#include "Engine/Event.h"
#include "GameData/Assets/AssetManager.h"

namespace QARVO::Dunrail {

/// Holds one asset at a time, by its id or from an address. Another one takes its place.
template <class T>
class AbstractAssetLoader final : public IAssetClient {
public:
    Engine::Signal<> OnRequestStarted;
    Engine::Signal<> OnRequestStopped;
    Engine::Signal<const Engine::Ref<T>&> OnRequestSuccess;
    Engine::Signal<> OnRequestError;

    explicit AbstractAssetLoader(bool ready = false) : _isReady(ready) {}
    explicit AbstractAssetLoader(Engine::Ref<Engine::EngineObject> owner, bool ready = false) : _isReady(ready) {
        Owner = std::move(owner);
    }

    bool HasRequest() const { return !_assetId.empty() || !_url.empty(); }
    /// What is asked for, when it lies in the game's own content. Its request says so only some frames later.
    T* FindKnown() const { return _assetId.empty() ? nullptr : AssetCatalogue::Find<T>(_assetId); }
    void SetAsReady(bool ready) { _isReady = ready; }  // starts nothing

    void Request(const std::string& assetId) { Change(_assetId, assetId); }
    void RequestExternal(const std::string& url) { Change(_url, url); }
    void TryStartRequest() {  // nothing before it is ready
        if (!_isReady || !HasRequest())
            return;
        OnRequestStarted.Raise();
        AssetManager& assets = AssetManager::Instance();
        AssetRequest* const request =
            !_assetId.empty() ? assets.GetRequest<T>(_assetId) : assets.GetExternalRequest<T>(_url);
        if (request)  // a listener may have cleared it meanwhile
            request->Load(*this);
    }
    void ClearRequest() {
        for (std::string* id : {&_url, &_assetId})
            if (!id->empty())
                AssetManager::Instance().ReleaseRequest(std::exchange(*id, {}), *this);
        OnRequestStopped.Raise();
    }

    void OnAssetLoadSuccess(AssetRequest& request) override { OnRequestSuccess.Raise(request.GetAsset<T>()); }
    void OnAssetLoadError(AssetRequest& /*request*/) override { OnRequestError.Raise(); }

private:
    void Change(std::string& id, const std::string& wanted) {
        if (id == wanted)
            return;
        const std::string next = wanted;  // it may be a text that clearing changes
        ClearRequest();
        id = next;
        TryStartRequest();
    }

    std::string _assetId;
    std::string _url;  // at most one of the two is set
    bool _isReady;
};

/// A component that shows an asset: while it is off it keeps the asset, and hears nothing.
template <class T>
class AbstractAssetLoaderBehavior : public Engine::Component {
public:
    bool HasRequest() const { return _loader && _loader->HasRequest(); }
    void Request(const std::string& assetId) { Loader().Request(assetId); }
    void RequestExternal(const std::string& url) { Loader().RequestExternal(url); }
    void Clean() {
        if (_loader)
            _loader->ClearRequest();
    }

protected:
    T* FindKnown() { return Loader().FindKnown(); }
    virtual void OnRequestStarted() = 0;
    virtual void OnRequestStopped() = 0;
    virtual void OnRequestSuccess(const Engine::Ref<T>& asset) = 0;
    virtual void OnRequestError() = 0;
    virtual void OnAwake() {}
    virtual void OnInnerEnabled() {}
    virtual void OnInnerDisabled() {}

    void OnCreated() final {
        Loader();
        OnAwake();
    }
    void OnEnabled() final {
        AbstractAssetLoader<T>& loader = Loader();
        loader.SetAsReady(true);
        using Self = AbstractAssetLoaderBehavior;
        _heard = {loader.OnRequestError.Subscribe({this, &Self::OnRequestError}),
                  loader.OnRequestSuccess.Subscribe({this, &Self::OnRequestSuccess}),
                  loader.OnRequestStopped.Subscribe({this, &Self::OnRequestStopped}),
                  loader.OnRequestStarted.Subscribe({this, &Self::OnRequestStarted})};
        loader.TryStartRequest();  // what was asked for meanwhile starts, or comes again
        OnInnerEnabled();
    }
    void OnDisabled() final {
        Loader().SetAsReady(false);
        _heard = {};
        OnInnerDisabled();
    }
    void OnRemoved() override { Clean(); }

private:
    AbstractAssetLoader<T>& Loader() {
        if (!_loader)  // also for who asks before the component was ever on: its load starts at once
            _loader = std::make_unique<AbstractAssetLoader<T>>(Engine::Ref<Engine::EngineObject>(this), true);
        return *_loader;
    }

    std::unique_ptr<AbstractAssetLoader<T>> _loader;
    std::array<Engine::Subscription, 4> _heard;
};

}  // namespace QARVO::Dunrail
