/*
 * Fills a dropdown with the header, description and optional picture of one warning, and describes
 * the types and their event channel to the engine. Initialize keeps a copy of the warning, which
 * Equals later compares with another.
 */
#include "UI/Banners/UserWarningDropdown.h"

#include "App/Texts/LocalizationHelper.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/SceneObject.h"
#include "Engine/Ui/TextLabel.h"
#include "Foundation/Events/DescribeChannel.h"
#include "UI/Looks/ImageLoader.h"

namespace QARVO::Dunrail {

// The empty ImageKey makes Initialize hide the picture container and request no image.
UserWarning UserWarning::Offline() {
    return {LocalizationHelper::GetUIDropdownText("connectionError"),
            LocalizationHelper::GetUIDropdownText("checkSettings"),
            {}};
}

void UserWarningDropdown::Initialize(const UserWarning& info) {
    _info = info;
    _headerText->SetText(info.Header);
    _descriptionText->SetText(info.Description);
    // Content may leave this object out, hence the check; it shows only when the header is empty.
    if (_pictureWords)
        _pictureWords->SetActive(info.Header.empty());
    // Clean comes before Request and runs even without a key, so each call starts the loader
    // afresh.
    _imageLoader->Clean();
    _imageContainer->SetActive(!info.ImageKey.empty());
    if (!info.ImageKey.empty())
        _imageLoader->Request(info.ImageKey);
}

static void Describe(Engine::TypeBuilder<UserWarning>& type) {
    type.Field<&UserWarning::Header>().Field<&UserWarning::Description>().Field<&UserWarning::ImageKey>();
}
void Describe(Engine::TypeBuilder<UserWarningDropdown>& type) {
    // _info is not listed, since Initialize sets it and content does not.
    type.Base<Dropdown>()
        .Field<&UserWarningDropdown::_headerText>()
        .Field<&UserWarningDropdown::_descriptionText>()
        .Field<&UserWarningDropdown::_imageLoader>()
        .Field<&UserWarningDropdown::_imageContainer>()
        .Field<&UserWarningDropdown::_pictureWords>(Engine::MayBeNone());
}
static const Engine::Described<UserWarning> userWarning;
static const Engine::Described<UserWarningDropdown> userWarningDropdown;
static const Common::DescribedChannel<EventChannelUserWarning> userWarningChannel;

}  // namespace QARVO::Dunrail
