#pragma once

#include "Foundation/Events/EventChannel.h"
#include "Screens/StateInfos.h"
#include "UI/Navigation/Slice.h"

namespace QARVO::Dunrail {

/// Shows one reward, and leads on to what comes after it.
class BaseRewardSlice : public Slice {
public:
    virtual void SetData(const std::shared_ptr<RewardSliceStateInfo>& stateInfo) = 0;
    virtual void CloseView();

    void PrepareShow() override;

protected:
    std::shared_ptr<RewardSliceStateInfo> _stateInfo;  // of the present showing

private:
    friend void Describe(Engine::TypeBuilder<BaseRewardSlice>& type);
    Engine::Ref<Common::EventChannel> _stopAllGameAudio;  // set in content; may be none
};
void Describe(Engine::TypeBuilder<BaseRewardSlice>& type);

}  // namespace QARVO::Dunrail
