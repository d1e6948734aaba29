#pragma once

#include "Engine/Math.h"
#include "Engine/Task.h"
#include "GameData/Records/RewardItemData.h"
#include "UI/Navigation/Slice.h"

#include <memory>
#include <optional>

namespace Engine {
class LayoutElement;
class RectTransform;
class TextLabel;
}  // namespace Engine
namespace QARVO::Common {
class EventChannelBool;
}

namespace QARVO::Dunrail {

class RewardItemWidget;
class RewardViewSystem;
class TextureLoader;
namespace Meta {
struct Mail;
}

/// How large a picture of so many pixels is shown, in units: small ones grow by a whole factor, and none is larger than
/// 1024. None: it has no size.
std::optional<Engine::Vec2> MailPictureSize(int width, int height);

/// The letters that the player hasn't read, one after the other. Closing one takes its gifts, too.
class MailboxSlice final : public Slice {
public:
    void PrepareShow() override;
    void UpdateSlice() override;
    void PrepareHide() override;

    void HandleAcceptClick() { Settle(); }
    void HandleCloseClick() { Settle(); }
    void HandleClaimClick() { Settle(); }
    void HandleOpenLink();

private:
    friend void Describe(Engine::TypeBuilder<MailboxSlice>& type);
    using MailPtr = std::shared_ptr<Meta::Mail>;
    using Rewards = std::vector<Meta::Data::RewardItemData>;

    bool OpenMail();  // the next one; false when there is none
    void ShowAttachments();
    void ShowPicture();
    void Settle();
    static Engine::Task<void> TakeAll(Engine::Ref<MailboxSlice> screen, MailPtr mail,
                                      Engine::Ref<RewardViewSystem> rewardViews,
                                      Engine::Ref<Common::EventChannelBool> busyOverlay);
    void GoOn();

    // Set in content.
    Engine::Ref<RewardViewSystem> _rewardViewSystem;
    Engine::Ref<Common::EventChannelBool> _updateThinkingOverlay;
    Engine::Ref<Engine::RectTransform> _sheet;  // grows for a picture
    Engine::Ref<Engine::TextLabel> _headerText;
    Engine::Ref<Engine::TextLabel> _bodyText;
    Engine::Ref<Engine::TextLabel> _openLinkText;
    Engine::Ref<Engine::SceneObject> _attachmentGroup;
    Engine::Ref<RewardItemWidget> _attachment;
    Engine::Ref<Engine::Transform> _3dModelRoot;
    Engine::Ref<Engine::Camera> _3dModelCamera;
    Engine::Ref<TextureLoader> _dynamicImage;
    Engine::Ref<Engine::LayoutElement> _dynamicImageContainer;
    Engine::Ref<Engine::SceneObject> _acceptButton;
    Engine::Ref<Engine::SceneObject> _claimButton;
    Engine::Ref<Engine::SceneObject> _openLinkButton;
    Engine::Ref<Engine::SceneObject> _closeButton;

    float _plainHeight = 0.0f;  // of the sheet
    bool _autoClose = false;    // there is nothing to read
    bool _autoNext = true;      // it is still open
    bool _isSettling = false;
    MailPtr _currentMail;
    std::vector<Engine::Ref<Engine::SceneObject>> _createdAttachments;
};

}  // namespace QARVO::Dunrail
