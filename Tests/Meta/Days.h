#pragma once

#include "App/AppManagers.h"
#include "Components/Json/JsonApi.h"
#include "Engine/Content/ContentStore.h"
#include "Engine/Http/HttpClient.h"
#include "Engine/Platform/DateTime.h"
#include "GameData/Delivery/TolvarHelperAsync.h"
#include "GameData/GameDataCheck.h"
#include "GameData/Records/LiveEvents.h"
#include "GameData/Records/Products.h"
#include "GameData/Records/Scheduler.h"
#include "Meta/Economy/ShopManager.h"
#include "Meta/LiveOps/DataProcessor.h"
#include "Meta/LiveOps/TimeSlotRules.h"
#include "Profile/ProfileManager.h"
#include "Tests/Profile/ProfileStart.h"

namespace QARVO::Dunrail::Meta {

/// Shows that time in that zone.
struct Clock : Engine::ChosenClock {
    Clock(Engine::DateTime now, const char* zone) : ChosenClock({}, zone) { Set(now.ToUtc()); }
};

/// Noon of the first day from then on that has this event, whichever weekday designers have put it on.
inline Engine::DateTime DayOf(const std::string& event, Engine::DateTime from) {
    std::optional<Engine::World> world;
    if (!Engine::World::IsRunning())
        world.emplace();
    const auto data = Components::Json::JsonApi::ReflectionDeserializeDom<Data::DunrailGameData>(ReadShippedGameData());
    const std::string& id = data->LiveEvents->GetLiveEventData(event)->TimeSlot;
    const Data::TimeSlotData& slot = *data->Scheduler->GetTimeSlotData(id);
    const Engine::DateTime start = TimeSlotRules::NextOccurrence(slot, slot.StartTime, from, false).StartTime;
    const Engine::DateTime noon = start.AddHours(12).ToUtc();  // but for daylight saving
    return *Engine::DateTime::From(noon.Year(), noon.Month(), noon.Day(), 12);
}

/// The game's managers with its own game data and a new profile, without anything to see. Its clock shows
/// what the test says, in any zone.
struct Days : private Clock, TestWorld {
    explicit Days(Engine::DateTime now, const char* zone = "UTC") : Clock(now, zone) {
        GameDataManager::Instance().OnGameDataProcessed.Add({this, [this] { ++reloads; }});
    }

    /// Sets the clock, and lets the game notice.
    void GoTo(Engine::DateTime time) {
        Set(time.ToUtc());
        reloads = 0;
        do {
            Step(1.0f / 60.0f);
            AppManagers::Instance().Update(1.0f / 60.0f);
        } while (DataProcessor::ProcessInProgress());
    }
    int Balance(CurrencyType currency) const { return profile.Wallet.GetCurrency(currency); }
    int Coins() const { return Balance(CurrencyType::Coins); }

    ProfileModel& profile = Start();
    int reloads = 0;  // of game data, since the clock was set last

private:
    static ProfileModel& Start() {
        const std::filesystem::path data = Engine::Folders::ApplicationData() + "/tolvar";
        if (!std::filesystem::exists(data))
            std::filesystem::create_directory_symlink(Engine::ContentStore::ShippedFolder() / "tolvar", data);
        GameDataManager::Instance().SetDataObject(
            Components::Json::JsonApi::ReflectionDeserializeDom<Data::DunrailGameData>(ReadShippedGameData()), "",
            false);
        TolvarHelperAsync::Instance().Initialize(std::make_shared<Engine::HttpClient>());
        return LoadProfile();
    }
};

/// What a player saves for: the cheapest thing to keep that coins buy. He buys it as soon as he can.
inline void BuyTheCheapest() {
    const Data::ProductData* cheapest = nullptr;
    const auto isForSale = [](const Data::ProductData& product) {  // today
        const char* const group = product.ProductType == Data::ProductType::Character    ? "characters"
                                  : product.ProductType == Data::ProductType::Hoverboard ? "boards"
                                                                                         : nullptr;
        return !group || AppManagers::Shop().IsProductInGroup(product.Id, group);
    };
    for (const auto& [id, product] : GameDataManager::Instance().Products()->Products)
        if (!product->IsFree() && product->Cost.CurrencyType == CurrencyType::Coins &&
            product->ContainsNonConsumable() && isForSale(*product) && !AppManagers::Shop().IsProductOwned(*product) &&
            (!cheapest || product->Cost.Value < cheapest->Cost.Value))
            cheapest = product.get();
    if (cheapest && ProfileManager::Current()->Wallet.CanAfford(cheapest->Cost))
        AppManagers::Shop().TryPurchaseProduct(cheapest, [](const PurchaseEventData&) {});
}

}  // namespace QARVO::Dunrail::Meta
