/*
 * Moves an object along with the edge of a filled image. The setup is checked once on creation,
 * and a faulty one disables the component, so the update relies on both references without testing
 * them again.
 */
#include "UI/Readouts/FillFollower.h"

#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/Image.h"
#include "UI/Log.h"

namespace QARVO::Dunrail {

using Engine::Image;

void FillFollower::OnCreated() {
    if (!IsValid())
        SetEnabled(false);
}

// The order matters: both references are tested before the later checks read through them. The
// first failure is logged and ends the check.
bool FillFollower::IsValid() const {
    const auto& log = UiLog();
    const std::string off = "\nFillFollower script will be disabled.";
    if (!_fillImage) {
        log.Error(
            "No reference found to fillImage. A reference to a fillImage must be provided in order to follow "
            "it's fill." +
            off);
        return false;
    }
    if (!_fillTip) {
        log.Error(
            "No reference found to fillTip. A reference to an object must be provided in order for it to "
            "follow "
            "the fill of the fillImage." +
            off);
        return false;
    }
    // The update sets a local position, which is measured from the parent, so the tip has to lie
    // directly under the image.
    if (_fillTip->Parent() != &_fillImage->GetTransform()) {
        log.ErrorFormat("The fillTip object '{0}' must be parented under the fillImage object '{1}'." + off,
                        _fillTip->Name(), _fillImage->Name());
        return false;
    }
    if (_fillImage->GetType() != Image::Type::Filled) {
        log.ErrorFormat("The Image Type '{0}' is not supported. Image Type must be 'Filled'." + off,
                        _fillImage->GetType());
        return false;
    }
    // Only a warning; the component still runs.
    if (_fillTip->ChildCount() == 0)
        log.Warning("The fillTip should be an empty object with the effects below it, not an effect itself.");
    return true;
}

void FillFollower::OnLateUpdate() {
    const Engine::Vec2 size = _fillImage->OwnRect().Size();
    const bool isWide = _fillImage->FillMethod() == Image::Method::Horizontal;
    const float length = isWide ? size.x : size.y;
    // The distance of the edge from the middle: a length of 200 filled to 0.75 gives 50, and
    // filled to 0.25 gives -50. With another origin than 0 the fill grows from the opposite end,
    // so the sign turns.
    const float fromMiddle = length * (_fillImage->FillAmount() - 0.5f);
    const float edge = _fillImage->FillOrigin() == 0 ? fromMiddle : -fromMiddle;
    _fillTip->SetLocalPosition(isWide ? Engine::Vec3{edge, 0.0f, 0.0f} : Engine::Vec3{0.0f, edge, 0.0f});
}

void Describe(Engine::TypeBuilder<FillFollower>& type) {
    type.Base<Engine::Component>().Field<&FillFollower::_fillImage>().Field<&FillFollower::_fillTip>();
}
static const Engine::Described<FillFollower> fillFollower;

}  // namespace QARVO::Dunrail
