#pragma once

#include "Engine/DataObject.h"

namespace Engine {
template <class T>
class TypeBuilder;
}

namespace QARVO::Build {

/// Names the build: the catalogue of downloadable content is looked up by it.
class Details final : public Engine::DataObject {
public:
    static Engine::Ref<Details> Instance();  // none when the build pipeline wrote none
    const std::string& BuildIdentifier() const { return _buildIdentifier; }

private:
    friend void Describe(Engine::TypeBuilder<Details>& type);

    std::string _buildIdentifier = "local";  // set in content
};

}  // namespace QARVO::Build
