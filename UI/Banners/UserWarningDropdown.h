#pragma once

#include "Foundation/Events/EventChannel.h"
#include "UI/Banners/Dropdown.h"

#include <string>

namespace QARVO::Dunrail {

class ImageLoader;

/// Something that the player should know. Each part may be empty.
struct UserWarning {
    std::string Header;
    std::string Description;
    std::string ImageKey;  // of a picture

    static UserWarning Offline();
    friend bool operator==(const UserWarning&, const UserWarning&) = default;
};
class EventChannelUserWarning final : public Common::EventChannelOf<UserWarning> {};

class UserWarningDropdown final : public Dropdown {
public:
    void Initialize(const UserWarning& info);
    bool Equals(const UserWarning& info) const { return _info == info; }

private:
    friend void Describe(Engine::TypeBuilder<UserWarningDropdown>& type);

    // Set in content.
    Engine::Ref<Engine::TextLabel> _headerText;
    Engine::Ref<Engine::TextLabel> _descriptionText;
    Engine::Ref<ImageLoader> _imageLoader;
    Engine::Ref<Engine::SceneObject> _imageContainer;
    Engine::Ref<Engine::SceneObject> _pictureWords;  // for a warning that is only a picture; may be none

    UserWarning _info;
};

}  // namespace QARVO::Dunrail
