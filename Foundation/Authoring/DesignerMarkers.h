#pragma once

#include "Engine/Types.h"

#include <concepts>

/// Markers that tell the designers' tools how to show a field. The game carries them and does nothing else.

namespace QARVO::Components::Utilities {

struct MinMaxSliderAttribute : Engine::Marker {
    MinMaxSliderAttribute(float least, float most) : min(least), max(most) {}
    float min, max;
};

namespace Attributes {

struct InspectorReadOnlyAttribute : Engine::Marker {};

struct SectionHeaderAttribute : Engine::Marker {
    static constexpr int SizeH1 = 18, SizeH2 = 16, SizeH3 = 12, SizeDefault = 12;
    explicit SectionHeaderAttribute(std::string text, int size = SizeDefault) : Text(std::move(text)), Size(size) {}
    std::string Text;
    int Size;
};

}  // namespace Attributes

namespace DataAssets {

/// Offers the data objects of a class for a field.
struct DataAssetPopupAttribute : Engine::Marker {
    explicit DataAssetPopupAttribute(const Engine::TypeInfo& type) : Type(&type) {}
    const Engine::TypeInfo* Type;
    std::string Namespace, PathContains;
    bool HasNoneOption = true;
};
struct DataAssetSafeDeleteAttribute : Engine::Marker {
    bool IsEnabled = true;
};
struct DataAssetUniqueNameAttribute : Engine::Marker {
    bool IsEnabled = true;
};

}  // namespace DataAssets
}  // namespace QARVO::Components::Utilities

namespace QARVO::Components::EngineCollections {

/// Offers the members of a collection for a field.
struct EngineCollectionPopupAttribute : Engine::Marker {
    EngineCollectionPopupAttribute(const Engine::TypeInfo& type, std::string name, std::string parentfolder,
                                   bool includeNullAsset = false)
        : _engineCollectionType(&type),
          _engineCollectionName(std::move(name)),
          _parentfolder(std::move(parentfolder)),
          _includeNullAsset(includeNullAsset) {}
    EngineCollectionPopupAttribute(const Engine::TypeInfo& type, std::string name)
        : EngineCollectionPopupAttribute(type, std::move(name), std::string()) {}
    // A folder given as a literal would become a plain bool.
    EngineCollectionPopupAttribute(const Engine::TypeInfo& type, std::string name,
                                   std::same_as<bool> auto includeNullAsset)
        : EngineCollectionPopupAttribute(type, std::move(name), std::string(), includeNullAsset) {}

    const Engine::TypeInfo& EngineCollectionType() const { return *_engineCollectionType; }
    const std::string& EngineCollectionName() const { return _engineCollectionName; }
    const std::string& Parentfolder() const { return _parentfolder; }
    bool IncludeNullAsset() const { return _includeNullAsset; }

private:
    const Engine::TypeInfo* _engineCollectionType;
    std::string _engineCollectionName, _parentfolder;
    bool _includeNullAsset;
};

}  // namespace QARVO::Components::EngineCollections
