#pragma once

#include <string>
#include <vector>

namespace QARVO::Dunrail::Meta {

namespace Data {
struct ProductData;
}

/// Something that the player owns once and for all.
struct INonConsumableItem {
    virtual ~INonConsumableItem() = default;
    virtual const std::string& ID() const = 0;
    virtual bool IsOwned() const = 0;
};

/// A character with its outfits, or a board with its upgrades. The first skin is the item itself.
struct ISkinnableItem : INonConsumableItem {
    virtual int SkinCount() const = 0;
    virtual std::string GetSkinId(int index) const = 0;
    virtual std::vector<Data::ProductData*> GetSkinProducts() const = 0;         // none where nothing is sold
    virtual Data::ProductData* GetProduct(const std::string& skinId) const = 0;  // by which it can be had
};

}  // namespace QARVO::Dunrail::Meta
