#pragma once

#include "Start/BootstrapItemAsync.h"

namespace QARVO::Dunrail::Meta {
class AnalyticsEventController;
class ProfileModel;
}  // namespace QARVO::Dunrail::Meta

namespace QARVO::Dunrail {

class ViewConfig;

/// Turns what was loaded into a player: his progress in its newest form, merged with what another device has
/// reached, and his answer to what his data may be used for. Then everybody hears that he is there.
///
/// What fails on the way costs its own part only: a start without missions and boards would be worth nothing.
class FinishProfileBootstrapItemAsync final : public BootstrapItemAsync {
public:
    /// What is done to the profile before the player is asked. Gives none when there is no profile.
    static Engine::Task<Meta::ProfileModel*> FinishProfile();

    /// Takes away what the game data doesn't know any more, without telling anybody.
    static void CleanInvalidEntries(Meta::ProfileModel& profile);

protected:
    Engine::Task<void> RefreshImplementation() override;

private:
    friend void Describe(Engine::TypeBuilder<FinishProfileBootstrapItemAsync>& type);

    Engine::Task<void> AskForConsent(Meta::ProfileModel& profile);
    Engine::Task<void> TellOfWhatIsMissing(bool isRestored);
    Engine::Task<void> Tell(std::string_view header, std::string news);

    // Set in content.
    Engine::Ref<ViewConfig> _ageGateView;
    Engine::Ref<ViewConfig> _messageView;
    Engine::Ref<Meta::AnalyticsEventController> _analyticsEventController;  // may be none
};

}  // namespace QARVO::Dunrail
