#include "Engine/Rendering/RawImage.h"

#include "Engine/Types.h"

namespace Engine {

static void Describe(TypeBuilder<Texture>& type) { type.Base<DataObject>(); }
void Describe(TypeBuilder<RawImage>& type) { type.Base<Component>().Field("texture", &RawImage::_texture); }
static const Described<Texture> texture;
static const Described<RawImage> rawImage;

}  // namespace Engine
