#pragma once

#include "Engine/DataObject.h"

#include <string>

namespace Engine {

template <class T>
class TypeBuilder;

/// A file's bytes as they are, for those who load their texts like any other asset.
class TextAsset final : public DataObject {
public:
    const std::string& Bytes() const { return _bytes; }
    void SetBytes(std::string bytes) { _bytes = std::move(bytes); }

private:
    std::string _bytes;
};
void Describe(TypeBuilder<TextAsset>& type);

}  // namespace Engine
