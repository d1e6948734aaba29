#include "App/AppCore.h"

#include "Engine/Application.h"

namespace QARVO::Dunrail {

Engine::Signal<bool>& AppCore::OnFocusChanged() { return Engine::Application::OnFocus(); }

}  // namespace QARVO::Dunrail
