#pragma once

#include "Engine/Ui/Image.h"

namespace QARVO::Dunrail {

/// A bar whose ends keep their shape while it fills up along one axis.
class FilledSlicedImage final : public Engine::Image {
public:
    void BuildMesh(Engine::MeshBuilder& mesh) override;
};

}  // namespace QARVO::Dunrail
