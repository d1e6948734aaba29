/*
 * Leads the running game to a chosen view and hands it sample states, so that it has something to
 * show. Update is called once a frame and takes one step at a time: it calls Begin until that has
 * filled _views, then goes back or forward through the navigation until the wanted view is open,
 * and from then on counts how long it has been shown. WithSample gathers the states from
 * ViewSample objects, from the game's data and from fixed numbers. Some of this writes into the
 * live profile and game data, not into copies.
 */
#include "DevTools/ViewPreview.h"

#include "App/AppCore.h"
#include "App/AppManagers.h"
#include "App/SceneManager.h"
#include "App/Texts/LocalizationHelper.h"
#include "App/Texts/LocalizationManager.h"
#include "DevTools/TryOut.h"
#include "Engine/Content/ContentNames.h"
#include "Engine/Content/ContentStore.h"
#include "Engine/Content/MayBeNone.h"
#include "Engine/Input/Input.h"
#include "Engine/SceneObject.h"
#include "Engine/Task.h"
#include "Engine/Time.h"
#include "Engine/Ui/TextLabel.h"
#include "Engine/World.h"
#include "Foundation/Events/EventChannel.h"
#include "GameData/GameDataManager.h"
#include "GameData/Records/LootTables.h"
#include "GameData/Records/Products.h"
#include "GameData/Records/Promotions.h"
#include "GameData/Records/RewardedPopups.h"
#include "GameData/Records/Scheduler.h"
#include "Meta/Economy/RewardsManager.h"
#include "Meta/Goals/SeasonHuntManager.h"
#include "Meta/LiveOps/MailBoxManager.h"
#include "Meta/LiveOps/Promotions.h"
#include "Meta/LiveOps/SchedulerManager.h"
#include "Meta/Run/CoreRunnerManager.h"
#include "Profile/ProfileManager.h"
#include "Screens/Ads/RewardedPopupsHelper.h"
#include "Screens/Settings/ChangeLanguageSlice.h"
#include "Screens/Shop/NotEnoughCurrencySystem.h"
#include "Screens/Shop/PromotionStateInfos.h"
#include "Screens/Shop/PromotionsHelper.h"
#include "Screens/StateInfos.h"
#include "Screens/WorldMap/MapSceneController.h"
#include "UI/Navigation/NavigationManager.h"
#include "UI/Navigation/Slice.h"
#include "UI/Navigation/UIManager.h"
#include "UI/Navigation/ViewConfigLibrary.h"

#include <algorithm>
#include <stdexcept>

namespace QARVO::Dunrail::DevTools {

/// What an opener would tell a view, so that there is something to look at.
class ViewSample final : public Engine::DataObject {
public:
    Engine::Ref<ViewConfig> _view;
    Engine::Ref<ViewConfig> _below;            // where it is opened; none: on the home screen
    std::string _scene;                        // that opens the view by itself; may be empty
    // Update raises it again and again while the view is open, not just once.
    Engine::Ref<Common::EventChannel> _event;  // on which it shows something; may be none
    std::vector<std::shared_ptr<StateInfo>> _states;
};
static void Describe(Engine::TypeBuilder<ViewSample>& type) {
    type.Base<Engine::DataObject>()
        .Field<&ViewSample::_view>()
        .Field<&ViewSample::_below>(Engine::MayBeNone())
        .Field<&ViewSample::_scene>()
        .Field<&ViewSample::_event>(Engine::MayBeNone())
        .Field<&ViewSample::_states>();
}
static const Engine::Described<ViewSample> viewSampleDescription;

static const ViewSample* SampleOf(const Engine::Ref<ViewConfig>& view) {
    for (const auto& data : Engine::World::Current().Data())
        if (const auto* sample = dynamic_cast<const ViewSample*>(data.get()); sample && sample->_view == view)
            return sample;
    return nullptr;
}

/// An offer that isn't on today would have no time left.
static void LetItLast(Meta::Data::ScheduledPromotionData& offer) {
    const auto isOn = [](const Meta::Data::TimeSlotData& slot) {
        return Meta::AppManagers::Scheduler().GetTimeSlotStatus(&slot).Happening;
    };
    if (!isOn(*offer.TimeSlotData))
        offer.TimeSlotData = &*std::ranges::find_if(Meta::GameDataManager::Instance().Scheduler()->TimeSlots, isOn);
}
/// Something to sell, which no file can refer to: the first offer that opens this view, and single things.
static void AddOffers(NavigationContext& context, const ViewConfigLibrary& library,
                      const Engine::Ref<ViewConfig>& view) {
    const auto& data = Meta::GameDataManager::Instance();
    if (!data.Promotions() || !data.Products())
        return;
    for (auto* const offer : data.Promotions()->AllPromotions) {
        auto* const promotion = data.Promotions()->GetPromotionData(offer->ID);
        if (!promotion || !promotion->PopupPromotionDisplayData)
            continue;
        const auto type = PromotionsHelper::GetPromotionPopupTypeByPromotionProduct(*promotion);
        if (library.GetViewForPopup(
                Engine::NameOf(Engine::EnumInfoOf<decltype(type)>(), static_cast<std::int32_t>(type))) != view)
            continue;
        offer->InitPromotionData(*promotion);
        LetItLast(*offer);
        // Fills in the products from the sales, with the sale applied to each. A RandomNotOwned
        // promotion gets one at most: the loop ends after its first sale, whether or not that
        // product was found.
        if (promotion->ProductsData.empty())  // it isn't on today
            for (const auto& sale : promotion->ProductSales) {
                if (auto* const product = data.Products()->GetProduct(sale.ProductID)) {
                    Meta::ApplySale(sale, product);
                    promotion->ProductsData.push_back(product);
                }
                if (promotion->PromotionType == Meta::Data::PromotionType::RandomNotOwned)
                    break;
            }
        context.Set(PromotionsHelper::GetPromotionPopupStateInfo(*offer));
        break;
    }
    if (const auto* const runner = data.Products()->GetProduct("sprocka"))
        context.Set(PromotionsHelper::GetInspectStateInfo(*runner));
    // A state that the sample's file has already set wins over this one. The currency comes from
    // the product's own cost, so that the two agree.
    if (const auto* const runner = data.Products()->GetProduct("pim_season");
        runner && !context.TryGet<NotEnoughCurrencyStateInfo>()) {
        const auto state = std::make_shared<NotEnoughCurrencyStateInfo>();
        state->Product = runner;
        state->CurrencyType = runner->Cost.CurrencyType;
        context.Set(state);
    }
}

/// What its file in Content/ says. A box that it shows must be there to be opened.
static void AddWritten(NavigationContext& context, const ViewSample& sample) {
    for (const auto& state : sample._states) {
        context.Set(state);
        // Runs at each opening, so showing the same view again adds another box to the wallet.
        if (const auto* const given = dynamic_cast<const RewardSliceStateInfo*>(state.get());
            given && given->RewardData.Type == Meta::Data::RewardType::LootBox)
            Meta::AppManagers::Rewards().AddRewardToWallet(&given->RewardData, given->RewardData.RewardOrigin);
    }
    // Counted from the present time, since a date written in a file would run out: 900000 seconds
    // are 10 days and 10 hours.
    if (const auto city = context.TryGet<FeaturedCityStateInfo>())
        city->endSeasonTime = AppCore::ClientTime() + Engine::TimeSpan::Seconds(900'000);
}
static std::shared_ptr<SkipSeasonTierPopupStateInfo> SampleOfSkip() {
    auto skip = std::make_shared<SkipSeasonTierPopupStateInfo>();
    skip->SkipPrice = {Meta::CurrencyType::Keys, 12};
    return skip;
}
static std::shared_ptr<LootTableContentPopupStateInfo> SampleOfBox() {
    auto box = std::make_shared<LootTableContentPopupStateInfo>();
    if (const auto* const boxes = Meta::GameDataManager::Instance().LootBoxes())
        box->LootBoxData = boxes->GetLootBoxData("mystery_box");
    return box;
}
static std::shared_ptr<ChangeLanguagePopupStateInfo> SampleOfQuestion() {
    auto question = std::make_shared<ChangeLanguagePopupStateInfo>();
    question->DialogWindowType = UIDialogWindowType::Choice;
    question->HeaderText = LocalizationHelper::GetString(ChangeLanguageSlice::ChangeHeaderKey);
    question->ContentText = LocalizationHelper::GetString(ChangeLanguageSlice::ChangeContentKey);
    question->PositiveButtonText = UIDialogWindowHelper::DefaultOKText();
    question->NegativeButtonText = UIDialogWindowHelper::DefaultCancelText();
    question->language = &Meta::AppManagers::Localization().CurrentCulture();
    return question;
}
static void AddGlobe(NavigationContext& context) {
    // Works just while a scene with a MapSceneController is loaded; otherwise the context gets no
    // map from here. The state holds a plain pointer, so it must not be used once that scene is
    // gone.
    const auto globe = Engine::FindInScenes<MapSceneController>();
    if (!globe)
        return;
    auto map = std::make_shared<WorldMapStateInfo>();
    map->GlobeController = globe.Get();
    context.Set(std::move(map));
}
static void AddFilm(NavigationContext& context, const ViewConfigLibrary& library, const Engine::Ref<ViewConfig>& view) {
    // Missing data gives an empty list, and then no offer is set. Unlike AddOffers, the loop goes
    // on after a match, so several popups for one view are set one after the other.
    auto* const films = Meta::GameDataManager::Instance().RewardedPopups();
    for (auto* const film : films ? films->GetAllPopups() : std::vector<Meta::Data::RewardedPopupData*>())
        if (library.GetViewForPopup(film->ID) == view) {
            auto offer = std::make_shared<RewardedPopupStateInfo>();
            offer->RewardedPopupData = film;
            context.Set(std::move(offer));
        }
}

/// With what an opener would tell it. Each view takes of it what it knows.
static std::shared_ptr<NavigationContext> WithSample(const Engine::Ref<ViewConfig>& view) {
    auto context = std::make_shared<NavigationContext>(view, true);
    // What the file says goes in first, as AddOffers looks whether a state is there before it sets
    // its own.
    if (const ViewSample* const sample = SampleOf(view))
        AddWritten(*context, *sample);
    context->Set(SampleOfSkip());
    context->Set(SampleOfBox());
    context->Set(SampleOfQuestion());
    // Begin fills _views only after it has found this library, so it isn't tested again here.
    const auto library = Engine::World::Current().FindData<ViewConfigLibrary>();
    AddOffers(*context, *library, view);
    AddGlobe(*context);
    AddFilm(*context, *library, view);
    return context;
}

/// Else results, home and what was earned while away would speak of nothing.
static void PretendARun() {
    RunSessionData& run = Meta::AppManagers::CoreRunner().RunSessionData();
    // The snapshot has to come before the token, which then counts as gained since.
    Meta::AppManagers::SeasonHunt().TakeProgressSnapshot();
    Meta::AppManagers::SeasonHunt().AddSeasonTokens(1);  // too few for a reward
    run.SetCoinsPickedUp(65);
    // Adds just what is missing up to 12429 points: with 429 earned already, that is 12000.
    run.AddPoints(12'429.0f - static_cast<float>(run.PointsEarned()));
    run.SetEndGamePoints(12'559);
    run.KeysBeforeRun = Meta::ProfileManager::Current()->Wallet.GetCurrency(Meta::CurrencyType::Keys);
    // A best score of the player's own is kept. The sample one lies above the 12559 points of the
    // run, so the run doesn't beat it.
    if (auto& best = Meta::ProfileManager::Current()->Stats.Highscore; best == 0)
        best = 15'204;
    Meta::ProfileManager::Current()->RewardedPopups.LastTimeOfflineEarningsGiven =
        AppCore::ClientTime() - Engine::TimeSpan::Hours(17);
}

// Compares whole names, not parts: "Pause" finds a view with the slice "slice_Pause", while the
// view "220_Pause" answers to its full name.
static bool IsMeant(const ViewConfig& view, const std::string& name) {
    return view.Name() == name || std::ranges::any_of(view.SliceConfigList(), [&](const SliceConfig& each) {
               return each.SliceName() == "slice_" + name;
           });
}

// Called again in later updates as long as _views is empty. Each early return means that the game
// isn't ready yet. What follows the waits should run once, as it changes the profile, and filling
// _views sees to that.
void ViewPreview::Begin(NavigationManager& navigation) {
    const auto library = Engine::World::Current().FindData<ViewConfigLibrary>();
    if (!library || !navigation.HasCurrentView() ||
        navigation.CurrentView()->Occlusion() == ViewOcclusion::FullScreen)  // the loading screen
        return;
    if (!_experience)
        _experience = BeExperienced();
    if (!_experience->IsDone())
        return;
    // An empty mailbox holds things up for at most 120 frames, about 2 seconds at 60 a second. The
    // first of them starts the fetch, and the counter keeps it from being started again.
    if (Meta::MailBoxManager& letters = Meta::AppManagers::MailBox();
        letters.Mailbox.empty() && _framesForLetters < 120) {
        if (_framesForLetters++ == 0)
            Engine::Detach(letters.FetchMail({}));
        return;
    }
    Engine::TextLabel::ShowSamples();
    Meta::AppManagers::SeasonHunt().NewSeasonHuntPopupShown();  // else it lies over the season
    PretendARun();
    // Noted before this class has opened anything; Update later goes back until the history is no
    // deeper than this.
    _home = navigation.GetLastVisitedScreens(0).size();
    _views = library->All();
    std::erase(_views, Engine::Ref<ViewConfig>());
    const auto wanted = std::ranges::find_if(_views, [&](const auto& view) { return IsMeant(*view, _name); });
    if (wanted != _views.end())
        _current = wanted - _views.begin();
    else if (_name != "all") {
        std::vector<std::string_view> names;
        for (const auto& view : _views)
            names.push_back(view->Name());
        throw std::runtime_error("There is no view \"" + _name + "\", nor one with such a slice" +
                                 Engine::Suggestion(_name, names) + ".");
    }
}

// Throws std::out_of_range as long as _views is empty, so ask after Begin has filled it.
const std::string& ViewPreview::Shown() const { return _views.at(_current)->Name(); }

bool ViewPreview::ShowNext(int step) {
    // Signed, so that a step back from the first view gives -1 and is refused, instead of wrapping
    // round to a huge index. A refused step changes nothing.
    const auto next = static_cast<std::ptrdiff_t>(_current) + step;
    if (next < 0 || next >= std::ssize(_views))
        return false;
    _current = static_cast<std::size_t>(next);
    // Makes the next Update navigate again. The time starts anew as well, so that IsStill doesn't
    // speak for the view before.
    _isOpen = false;
    _secondsShown = 0.0f;
    return true;
}

void ViewPreview::Update() {
    if (!UIManager::IsInstantiated())
        return;
    NavigationManager& navigation = UIManager::Instance()->NavigationManager();
    if (!navigation.IsReadyForNavigation())
        return;
    if (_views.empty()) {
        Begin(navigation);
    } else if (_isOpen) {
        // Unscaled, so that the time also runs under a view that stops the game's clock.
        _secondsShown += Engine::Time::UnscaledDelta();
        if (const ViewSample* const sample = SampleOf(_views[_current]); sample && sample->_event)
            sample->_event->Raise();
        if (Engine::Input::WentDown(Engine::Key::Right))
            ShowNext(1);
        else if (Engine::Input::WentDown(Engine::Key::Left))
            ShowNext(-1);
    } else if (navigation.CurrentView() == _views[_current]) {
        _isOpen = true;
    } else {
        const ViewSample* const sample = SampleOf(_views[_current]);
        const Engine::Ref<ViewConfig> below = sample ? sample->_below : Engine::Ref<ViewConfig>();
        const bool isOnBelow = below && navigation.CurrentView() == below;
        // Clears away what lies above home, one view per call: with _home at 1 and a history of 3,
        // it goes back twice. It stops early on the view from which the wanted one is opened.
        if (!isOnBelow && navigation.GetLastVisitedScreens(0).size() > _home)
            navigation.GoBack();
        else {
            // A view with a _below takes two rounds: the first opens _below, the second finds it
            // current and opens the view itself.
            const bool isLast = isOnBelow || !below;
            const Engine::Ref<ViewConfig>& next = isLast ? _views[_current] : below;
            const ViewSample* const opener = SampleOf(next);
            // The scene opens the view, so there is no NavigateTo. This line is reached again
            // until that view is current, and LoadScene ignores the repeats.
            if (opener && !opener->_scene.empty())
                return LoadScene(opener->_scene);
            // On _below the scene has to stay, as it may be what opened that view.
            if (!isOnBelow)
                LoadScene("");
            // Set without waiting for the view to appear; else one that closes itself would be
            // opened over and over.
            _isOpen = isLast;  // also when it closes at once
            navigation.NavigateTo(WithSample(next));
        }
    }
}
void ViewPreview::LoadScene(const std::string& name) {
    if (name == _scene)
        return;
    // Notes the wanted scene before it is loaded, which is why a second call with the same name
    // does nothing.
    const std::string previous = std::exchange(_scene, name);
    const auto isPrevious = [&](const auto& scene) { return scene->Name() == previous; };
    if (std::ranges::any_of(Engine::World::Current().Scenes(), isPrevious))  // else its view took it away
        Engine::Detach(Meta::AppManagers::Scenes().Unload(previous));
    if (!name.empty())
        Engine::Detach(Meta::AppManagers::Scenes().LoadAndActivate(name));
}

}  // namespace QARVO::Dunrail::DevTools
