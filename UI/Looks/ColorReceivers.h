#pragma once

#include "Engine/Component.h"
#include "Engine/Event.h"
#include "UI/Looks/ColorSchemas.h"

#include <span>

namespace Engine {
class Graphic;
class Image;
class TextLabel;
}  // namespace Engine

namespace QARVO::Dunrail {

class GradientImageEffect;
class SquareRepeatImageEffect;

/// Paints a widget, or a part of it, in the colours of a schema.
class UIElementColorReceiver : public Engine::Component {
public:
    using GraphicRef = Engine::Ref<Engine::Graphic>;
    using TextRef = Engine::Ref<Engine::TextLabel>;

    const std::string& DefaultColorSchemaId() const { return _defaultColorSchemaID; }
    int ChoiceIndex() const { return _defaultColorSchemaIndex; }

    virtual void ApplySchema(const std::string& /*schemaID*/) {}
    virtual void ApplySchema(const UIColorSchema* /*schema*/) {}
    virtual void ApplyColorData(const ColorData* /*data*/) {}

protected:
    /// The one of that name, or with an empty name the own default; none when there is none.
    template <class T>
    const T* GetSchema(const std::string& schemaID) {
        _activeColorSchemaID = schemaID.empty() ? _defaultColorSchemaID : schemaID;
        const UIColorSchemaProvider* const schemas = Schemas();
        return schemas ? schemas->Get<T>(_activeColorSchemaID) : nullptr;
    }

    /// A colour of alpha 0 switches the graphic's object off, for good.
    static void ApplyColor(const Engine::Ref<Engine::Graphic>& graphic, Engine::Color color);
    static void ApplyColors(const std::vector<GraphicRef>& graphics, Engine::Color color);
    static void ApplyGradients(const Engine::Ref<GradientImageEffect>& gradient, Engine::Color top,
                               Engine::Color bottom);
    static void ApplyFontStyle(const TextRef& text, Engine::Color color, const Engine::Ref<Engine::Material>& material);
    static void ApplyFontStyle(const TextRef& text, const LabelFontData& data);
    static void ApplyReceiverData(const Engine::Ref<UIElementColorReceiver>& receiver, const ColorData* data);

private:
    friend void Describe(Engine::TypeBuilder<UIElementColorReceiver>& type);
    static const UIColorSchemaProvider* Schemas();

    // Set in content.
    std::string _defaultColorSchemaID;
    int _defaultColorSchemaIndex = 0;  // for designers' tools

    std::string _activeColorSchemaID;
};

class StripedBackgroundColorReceiver final : public UIElementColorReceiver {
public:
    using UIElementColorReceiver::ApplySchema;
    void ApplyColorData(const ColorData* data) override;

private:
    friend void Describe(Engine::TypeBuilder<StripedBackgroundColorReceiver>& type);

    // Set in content. Each may be none.
    GraphicRef _outlineBorder;
    GraphicRef _shadowBorder;
    GraphicRef _highlightBorder;
    GraphicRef _baseBg;
    Engine::Ref<GradientImageEffect> _gradientBg;
    std::vector<GraphicRef> _stripesBg;
    Engine::Ref<SquareRepeatImageEffect> _stripesFX;
    GraphicRef _glowBg;
    GraphicRef _gradientLeft;
    GraphicRef _gradientRight;

    const StripedBackgroundColorData* _data = nullptr;
};

class ThumbnailColorReceiver final : public UIElementColorReceiver {
public:
    void ApplyColorData(const ColorData* data) override;

private:
    friend void Describe(Engine::TypeBuilder<ThumbnailColorReceiver>& type);

    // Set in content. Each may be none.
    GraphicRef _baseBg;
    GraphicRef _glowBg;
    Engine::Ref<GradientImageEffect> _gradientBg;
    TextRef _text;

    const ThumbnailColorData* _data = nullptr;
};

/// Hands its colours on to all thumbnails, also to those that come later.
class ThumbnailsColorReceiver final : public UIElementColorReceiver {
public:
    void SetColorReceivers(std::vector<Engine::Ref<ThumbnailColorReceiver>> receivers);
    void ApplyColorData(const ColorData* data) override;
    void ApplyLatestColorData();

private:
    friend void Describe(Engine::TypeBuilder<ThumbnailsColorReceiver>& type);
    std::vector<Engine::Ref<ThumbnailColorReceiver>> _thumbnailColorReceivers;
    const ColorData* _latestColorData = nullptr;
};

class TimerColorReceiver final : public UIElementColorReceiver {
public:
    void ApplyColorData(const ColorData* data) override;

private:
    friend void Describe(Engine::TypeBuilder<TimerColorReceiver>& type);

    // Set in content. Each may be none.
    GraphicRef _bg;
    std::vector<GraphicRef> _animatedImages;
    TextRef _timerText;
    TextRef _endsInText;

    const TimerColorData* _data = nullptr;
};

/// Paints some graphics in one colour of a list of texts.
struct ColorReceiver {
    int _colorIndex = 0;
    std::vector<Engine::Ref<Engine::Graphic>> _graphics;

    void ApplyColor(std::span<const std::string> colors) const;
};

/// For content that is painted by others.
using ColorEvent = Engine::Event<Engine::Color>;

}  // namespace QARVO::Dunrail
