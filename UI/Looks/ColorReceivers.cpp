/*
 * Paints the graphics, gradients and texts of widgets from colour data that a caller hands over.
 * The striped, thumbnail and timer receivers cast the general ColorData to the one kind they know,
 * keep the bare pointer without owning it, and spread the colours through shared static helpers,
 * which skip references that are none. ThumbnailsColorReceiver only passes data on and remembers
 * it for receivers set afterwards. ColorReceiver stands apart: it picks one colour text by index
 * and parses it. The descriptions at the end list the fields that content sets.
 */
#include "UI/Looks/ColorReceivers.h"

#include "Engine/Content/MayBeNone.h"
#include "Engine/Rendering/Material.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/Image.h"
#include "Engine/Ui/TextLabel.h"
#include "Foundation/Math/ColorHelper.h"
#include "UI/Log.h"
#include "UI/Looks/GradientEffects.h"
#include "UI/Looks/RepeatEffects.h"
#include "UI/Navigation/UIManager.h"

namespace QARVO::Dunrail {

// GetSchema copes with a null result by returning none, but the manager itself has to exist before
// the first lookup.
const UIColorSchemaProvider* UIElementColorReceiver::Schemas() { return UIManager::Instance()->Schemas().Get(); }

void UIElementColorReceiver::ApplyColor(const GraphicRef& graphic, Engine::Color color) {
    if (!graphic)
        return;
    // Only an alpha of exactly 0 counts as absent; 0.01 is still painted. A graphic switched off
    // this way is not given the new colour.
    if (color.a == 0.0f)
        graphic->Object().SetActive(false);
    else
        graphic->SetColor(color);
}
void UIElementColorReceiver::ApplyColors(const std::vector<GraphicRef>& graphics, Engine::Color color) {
    for (const GraphicRef& graphic : graphics)
        ApplyColor(graphic, color);
}
void UIElementColorReceiver::ApplyGradients(const Engine::Ref<GradientImageEffect>& gradient, Engine::Color top,
                                            Engine::Color bottom) {
    // Bottom goes before top here, the reverse of this method's own parameters. Both are plain
    // colours, so the compiler would not notice a mix-up.
    if (gradient)
        gradient->ApplyColors(bottom, top);
}
void UIElementColorReceiver::ApplyFontStyle(const TextRef& text, Engine::Color color,
                                            const Engine::Ref<Engine::Material>& material) {
    if (!text)
        return;
    // This may switch the label off, yet the material below is still set. Without a material the
    // text keeps the one it has.
    ApplyColor(text, color);
    if (material)
        text->SetFontMaterial(material);
}
void UIElementColorReceiver::ApplyFontStyle(const TextRef& text, const LabelFontData& data) {
    ApplyFontStyle(text, data.TextColor, data.FontMaterial);
}
// When either argument is missing, nothing is painted and the receiver keeps its earlier colours.
void UIElementColorReceiver::ApplyReceiverData(const Engine::Ref<UIElementColorReceiver>& receiver,
                                               const ColorData* data) {
    if (receiver && data)
        receiver->ApplyColorData(data);
    else
        UiLog().Warning("Color received or colorData is NULL! Schema won't be applied");
}

void StripedBackgroundColorReceiver::ApplyColorData(const ColorData* data) {
    // The cast gives null both for missing data and for data of another kind, so the warning
    // covers the two cases. Either way the colours painted before stay, while _data loses its
    // former value.
    _data = dynamic_cast<const StripedBackgroundColorData*>(data);
    if (!_data)
        return UiLog().Warning(" [StripedBackgroundColorData] Attempt to apply color data that is NULL");
    ApplyColor(_outlineBorder, _data->Outline);
    ApplyColor(_shadowBorder, _data->Shadow);
    ApplyColor(_highlightBorder, _data->Highlight);
    ApplyColor(_baseBg, _data->BaseColor);
    ApplyGradients(_gradientBg, _data->GradientTop, _data->GradientBottom);
    ApplyColor(_glowBg, _data->Glow);
    ApplyColors(_stripesBg, _data->Stripes);
    ApplyColor(_gradientLeft, _data->GradientLeft);
    ApplyColor(_gradientRight, _data->GradientRight);
    // The effect gets the same colour as the stripe graphics. At alpha 0 those objects are
    // switched off, whereas the effect is merely handed the colour.
    if (_stripesFX)
        _stripesFX->SetColor(_data->Stripes);
}

void ThumbnailColorReceiver::ApplyColorData(const ColorData* data) {
    _data = dynamic_cast<const ThumbnailColorData*>(data);
    // Data of another kind is dropped without a log entry, unlike in the striped and timer
    // receivers.
    if (!_data)
        return;
    ApplyColor(_baseBg, _data->BaseColor);
    ApplyGradients(_gradientBg, _data->GradientTop, _data->GradientBottom);
    ApplyColor(_glowBg, _data->Glow);
    ApplyFontStyle(_text, _data->TextColor, _data->FontMaterial);
}

// Replaces the whole list and paints nothing; ApplyLatestColorData has to follow to bring the new
// receivers up to date.
void ThumbnailsColorReceiver::SetColorReceivers(std::vector<Engine::Ref<ThumbnailColorReceiver>> receivers) {
    _thumbnailColorReceivers = std::move(receivers);
}
void ThumbnailsColorReceiver::ApplyColorData(const ColorData* data) {
    // Stored even when null, after which ApplyLatestColorData does nothing until other data
    // arrives.
    _latestColorData = data;
    for (const auto& receiver : _thumbnailColorReceivers)
        if (receiver)
            receiver->ApplyColorData(data);
}
void ThumbnailsColorReceiver::ApplyLatestColorData() {
    if (_latestColorData)
        ApplyColorData(_latestColorData);
}

void TimerColorReceiver::ApplyColorData(const ColorData* data) {
    _data = dynamic_cast<const TimerColorData*>(data);
    if (!_data)
        return UiLog().Warning(" [TimerColorData] Attempt to apply color data that is NULL");
    ApplyColor(_bg, _data->Background);
    ApplyColors(_animatedImages, _data->ClockColor);
    ApplyColor(_timerText, _data->TimeColor);
    ApplyColor(_endsInText, _data->EndsInTimeColor);
}

void ColorReceiver::ApplyColor(std::span<const std::string> colors) const {
    // Valid indexes run from 0 to size - 1: with two colours, index 2 stops here, as 2 >= 2. An
    // empty text stops here too and leaves the graphics as they are.
    if (_colorIndex < 0 || static_cast<std::size_t>(_colorIndex) >= colors.size() || colors[_colorIndex].empty())
        return;
    const Engine::Color color = Common::ColorHelper::ParseHTMLColor(colors[_colorIndex]);
    for (const auto& graphic : _graphics)
        if (graphic) {
            // The colour is set directly, so alpha 0 does not deactivate the object as
            // UIElementColorReceiver::ApplyColor would.
            graphic->SetColor(color);
            // The search includes parents, so several graphics may lead to one effect, which then
            // gets the same colour more than once.
            if (const auto effect = graphic->Object().Find<SquareRepeatImageEffect>(Engine::Scope::SelfAndParents))
                effect->SetColor(color);
        }
}

void Describe(Engine::TypeBuilder<UIElementColorReceiver>& type) {
    type.Base<Engine::Component>()
        .Field<&UIElementColorReceiver::_defaultColorSchemaID>()
        .Field<&UIElementColorReceiver::_defaultColorSchemaIndex>();
}
void Describe(Engine::TypeBuilder<StripedBackgroundColorReceiver>& type) {
    using Self = StripedBackgroundColorReceiver;
    // The mark goes to single references, which ApplyColorData tolerates as none. The list of
    // stripes goes without it, since an empty list just means no loop passes.
    const Engine::MayBeNone mayBeNone;
    type.Base<UIElementColorReceiver>()
        .Field<&Self::_outlineBorder>(mayBeNone)
        .Field<&Self::_shadowBorder>(mayBeNone)
        .Field<&Self::_highlightBorder>(mayBeNone)
        .Field<&Self::_baseBg>(mayBeNone)
        .Field<&Self::_gradientBg>(mayBeNone)
        .Field<&Self::_stripesBg>()
        .Field<&Self::_stripesFX>(mayBeNone)
        .Field<&Self::_glowBg>(mayBeNone)
        .Field<&Self::_gradientLeft>(mayBeNone)
        .Field<&Self::_gradientRight>(mayBeNone);
}
void Describe(Engine::TypeBuilder<ThumbnailColorReceiver>& type) {
    using Self = ThumbnailColorReceiver;
    const Engine::MayBeNone mayBeNone;
    type.Base<UIElementColorReceiver>()
        .Field<&Self::_baseBg>(mayBeNone)
        .Field<&Self::_glowBg>(mayBeNone)
        .Field<&Self::_gradientBg>(mayBeNone)
        .Field<&Self::_text>(mayBeNone);
}
void Describe(Engine::TypeBuilder<ThumbnailsColorReceiver>& type) {
    type.Base<UIElementColorReceiver>().Field<&ThumbnailsColorReceiver::_thumbnailColorReceivers>();
}
void Describe(Engine::TypeBuilder<TimerColorReceiver>& type) {
    using Self = TimerColorReceiver;
    const Engine::MayBeNone mayBeNone;
    type.Base<UIElementColorReceiver>()
        .Field<&Self::_bg>(mayBeNone)
        .Field<&Self::_animatedImages>()
        .Field<&Self::_timerText>(mayBeNone)
        .Field<&Self::_endsInText>(mayBeNone);
}
// The struct's members are public, so this overload needs no friend declaration in the header and
// can stay local to the file.
static void Describe(Engine::TypeBuilder<ColorReceiver>& type) {
    type.Field<&ColorReceiver::_colorIndex>().Field<&ColorReceiver::_graphics>();
}
// The base receiver stands before those derived from it; keep that order when adding one, as
// statics of one file are initialised from top to bottom.
static const Engine::Described<UIElementColorReceiver> uiElementColorReceiverDescription;
static const Engine::Described<StripedBackgroundColorReceiver> stripedBackgroundColorReceiverDescription;
static const Engine::Described<ThumbnailColorReceiver> thumbnailColorReceiverDescription;
static const Engine::Described<ThumbnailsColorReceiver> thumbnailsColorReceiverDescription;
static const Engine::Described<TimerColorReceiver> timerColorReceiverDescription;
static const Engine::Described<ColorReceiver> colorReceiverDescription;

}  // namespace QARVO::Dunrail
