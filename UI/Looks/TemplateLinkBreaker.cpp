#include "Engine/Component.h"
#include "Engine/Types.h"
#include "UI/Log.h"

namespace QARVO::Dunrail {

/// Marks objects that only designers' tools may have. In the game it says that somebody saved one by mistake.
/// Nothing uses it yet.
class TemplateLinkBreaker final : public Engine::Component {
protected:
    void OnReady() override {
        UiLog().Error("\"" + Name() +
                      "\" has a TemplateLinkBreaker, which isn't meant for the game. It may have "
                      "been saved inside a template: take it out there.");
    }
};

static void Describe(Engine::TypeBuilder<TemplateLinkBreaker>& type) { type.Base<Engine::Component>(); }
static const Engine::Described<TemplateLinkBreaker> templateLinkBreaker;

}  // namespace QARVO::Dunrail
