/*
 * Turns the weights of a loot table into lines with a name, an amount and a chance, and lists them
 * in a popup. The popup takes its box from the navigation context and hands the table to the
 * helper. The helper sorts the entries into three bands by their share, puts in what a live event
 * replaces, and joins entries for the same thing. The popup then fills one copy of the line
 * template for each result.
 */
#include "Screens/Rewards/LootBoxContent.h"

#include "App/AppManagers.h"
#include "App/Texts/LocalizationHelper.h"
#include "Engine/Platform/Format.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/Image.h"
#include "Engine/Ui/TextLabel.h"
#include "Meta/Economy/RewardsManager.h"
#include "Meta/LiveOps/LiveEventsManager.h"
#include "Screens/Rewards/UIItemVisualsSystem.h"

#include <algorithm>
#include <array>

namespace QARVO::Dunrail {

using Meta::Data::LootTableData;
using Meta::Data::LootTableEntryData;
using Meta::Data::LootTableEntryType;
using Helper = LootTableVisualizationHelper;

// An empty table gives 0, but then there is no entry to be divided by it.
float Helper::TotalWeight(const LootTableData& table) {
    float total = 0.0f;
    for (const LootTableEntryData& entry : table.Entries)
        total += static_cast<float>(entry.Weight);
    return total;
}

// Just these two tables can be changed by the latest event; for other tables the answer is null.
static const Meta::Data::LootTableOverride* OverrideFor(const std::string& table) {
    const Meta::LiveEventsManager& events = Meta::AppManagers::LiveEvents();
    return table == Helper::MysteryBoxIdLootableID ? events.GetMegaJackpotLootTableOverride(events.GetLatestEventId())
           : table == Helper::SuperMysteryBoxLootableID
               ? events.GetSuperMegaJackpotLootTableOverride(events.GetLatestEventId())
               : nullptr;
}

std::vector<LootTableVisualEntry> Helper::GetLootTableVisualization(const LootTableData& ofAll) {
    // The total, the id and the entries all have to come from the player's own table, not from the
    // one passed in, or the shares would not fit together.
    const LootTableData table = Meta::AppManagers::Rewards().ForPlayer(ofAll);
    const float total = TotalWeight(table);
    const auto* const event = OverrideFor(table.ID);
    // Only the first pair of the override is used, so both lists must hold something before [0] is
    // read.
    const bool hasOther = event && !event->ToOverride.empty() && !event->ToOverrideWith.empty();
    std::array<Entries, 3> bands;
    for (const LootTableEntryData& entry : table.Entries) {
        const float share = static_cast<float>(entry.Weight) / total;
        // A share right on a cutoff falls in the middle band. Weights of 960, 36 and 4 add up to
        // 1000, so their shares 0.96, 0.036 and 0.004 go to the first, second and third band.
        Entries& band = bands[share > UpperCutoffPoint ? 0 : share < LowerCutoffPoint ? 2 : 1];
        // The replacement takes the place of the old entry, in the band found from the old weight.
        // Its own weight is what ConvertToVisualEntries later uses for the chance.
        band.push_back(hasOther && entry == event->ToOverride[0] ? event->ToOverrideWith[0] : entry);
    }
    std::vector<LootTableVisualEntry> all;
    // Entries are joined within a band only, so the same thing may still have a line in two bands.
    // Inside a band the order of the table is kept.
    for (const Entries& band : bands)
        std::ranges::copy(ConvertToVisualEntries(band, total), std::back_inserter(all));
    return all;
}

std::vector<LootTableVisualEntry> Helper::ConvertToVisualEntries(const Entries& entries, float totalWeight) {
    std::vector<LootTableVisualEntry> lines;
    for (const LootTableEntryData& entry : entries) {
        const float chance = static_cast<float>(entry.Weight) / totalWeight;
        // Type and ID together make a kind. Coins of 100 to 200 with weight 30 and of 500 with
        // weight 10, out of 100, become one line of 100 to 500 with a chance of 0.4.
        const auto same = std::ranges::find_if(
            lines, [&](const LootTableVisualEntry& line) { return line.Type == entry.Type && line.ID == entry.ID; });
        if (same == lines.end()) {
            lines.push_back({entry.Type, entry.ID, entry.Min, entry.Max, chance});
            continue;
        }
        same->Chance += chance;
        same->Min = std::min(same->Min, entry.Min);
        same->Max = std::max(same->Max, entry.Max);
    }
    return lines;
}

void VisualLootEntryWidget::Populate(const LootTableVisualEntry& entry) {
    _amountText->SetText(entry.Min == entry.Max ? std::to_string(entry.Max)
                                                : Engine::Format("{0}-{1}", entry.Min, entry.Max));
    // The chance is a fraction until here: 0.125 is shown as 12.5%.
    _chanceText->SetText(Engine::Format("{0:0.##}%", entry.Chance * 100.0f));
    switch (entry.Type) {
        case LootTableEntryType::Currency: {
            const auto currency = Meta::Currency::ToCurrency(entry.ID);
            _nameText->SetText(LocalizationHelper::GetCurrencyName(currency));
            // The icon is chosen for the middle of the range, rounded down: 100 to 500 is shown as
            // a pack of 300.
            _entryImage->SetSprite(_itemVisualsSystem->GetCurrencyPackIcon(currency, (entry.Min + entry.Max) / 2));
            break;
        }
        case LootTableEntryType::Token:
        case LootTableEntryType::Trophy:
            _nameText->SetText(LocalizationHelper::GetString(
                entry.Type == LootTableEntryType::Token ? "ui.openLootbox.tokens" : "ui.openLootbox.trophies"));
            _entryImage->SetSprite(_itemVisualsSystem->GetGenericLootableEntry(entry.Type));
            break;
        // For other kinds the ID itself is the key of the text, and the picture stays as the
        // template has it.
        default:
            _nameText->SetText(LocalizationHelper::GetString(entry.ID));
    }
}

void LootBoxContentPopupSlice::PrepareShow() {
    Slice::PrepareShow();
    const auto state = NavigationContext()->TryGet<LootTableContentPopupStateInfo>();
    // Opened without a box, the popup keeps what its content shows.
    if (!state)
        return;
    const Meta::Data::LootBoxData& box = *state->LootBoxData;
    _lootBoxTypeText->SetText(LocalizationHelper::GetString(box.Name));
    _boxImage->SetSprite(_itemVisualsSystem->GetLootBoxIcon(box.VisualId));
    // A box may come without a table; then only its name and icon are filled in.
    if (box.LootTable)
        for (const LootTableVisualEntry& entry : Helper::GetLootTableVisualization(*box.LootTable))
            Engine::Copy(*_entryTemplate, _content.Get()).Populate(entry);
}

void Describe(Engine::TypeBuilder<VisualLootEntryWidget>& type) {
    using Self = VisualLootEntryWidget;
    type.Base<Engine::Component>()
        .Field<&Self::_nameText>()
        .Field<&Self::_amountText>()
        .Field<&Self::_chanceText>()
        .Field<&Self::_entryImage>()
        .Field<&Self::_itemVisualsSystem>();
}
void Describe(Engine::TypeBuilder<LootBoxContentPopupSlice>& type) {
    using Self = LootBoxContentPopupSlice;
    type.Base<Slice>()
        .Field<&Self::_content>()
        .Field<&Self::_entryTemplate>()
        .Field<&Self::_lootBoxTypeText>()
        .Field<&Self::_boxImage>()
        .Field<&Self::_itemVisualsSystem>();
}
static const Engine::Described<VisualLootEntryWidget> visualLootEntryWidget;
static const Engine::Described<LootBoxContentPopupSlice> lootBoxContentPopupSlice;

}  // namespace QARVO::Dunrail
