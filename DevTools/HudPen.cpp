/*
 * Writes text with one mesh per character, placed before the camera in units where the view
 * reaches 50 up and down from its middle. Load has to come first, as the rest needs its host,
 * camera and meshes. Measure then fits a text into a box, Write fills such a box, and each
 * character goes through Put, which takes the next stroke from a list that is kept for reuse. End
 * switches off the strokes that weren't taken.
 */
#include "DevTools/HudPen.h"

#include "Engine/Content/ContentStore.h"
#include "Engine/Rendering/Camera.h"
#include "Engine/Rendering/Material.h"
#include "Engine/Rendering/Mesh.h"
#include "Engine/Rendering/MeshRenderer.h"
#include "Engine/SceneObject.h"

namespace QARVO::Dunrail::DevTools {

using Engine::Vec2;
using Engine::Vec3;

// In the units of the meshes: a text 14 high is drawn at scale 2.
static constexpr float GlyphHeight = 7.0f, LetterSpace = 1.25f;

// Small x and v are signs here and only capital letters are loaded, so words have to come in
// capitals.
static constexpr std::pair<char, const char*> Signs[] = {
    {'.', "Dot"},   {',', "Comma"}, {':', "Colon"}, {'!', "Bang"},        {'?', "Question"}, {'+', "Plus"},
    {'-', "Minus"}, {'/', "Slash"}, {'x', "Times"}, {'\'', "Apostrophe"}, {'<', "Left"},     {'>', "Right"},
    {'^', "Up"},    {'v', "Down"},  {'=', "Pause"}, {'*', "Sound"},       {'~', "Mute"},
};

void HudPen::Load(Engine::Component& host, const Engine::Ref<Engine::Camera>& camera) {
    _host = host;
    _camera = camera;
    const auto load = [this](char character, const std::string& name) {
        _letters[character] = Engine::LoadResource<Engine::Mesh>("Sign" + name);
    };
    for (char letter = 'A'; letter <= 'Z'; ++letter)
        load(letter, std::string(1, letter));
    for (char digit = '0'; digit <= '9'; ++digit)
        load(digit, std::string(1, digit));
    for (const auto& [character, name] : Signs)
        load(character, name);
}

void HudPen::End() {
    // Strokes are taken from the front, so those switched on stand together there. The first one
    // that is off ends the search; switching one off elsewhere would break this.
    for (std::size_t i = _used; i < _strokes.size() && _strokes[i].renderer->IsEnabled(); ++i)
        _strokes[i].renderer->SetEnabled(false);
}

float HudPen::Right() const { return 50.0f * _camera->Aspect(); }

const Engine::Ref<Engine::Mesh>& HudPen::MeshOf(char character) const { return _letters[character % _letters.size()]; }
float HudPen::WidthOf(char character) const {
    const auto& mesh = MeshOf(character);
    // A character without a mesh, such as a space, is a gap of 3 units; Write moves on by it and
    // draws nothing.
    if (!mesh)
        return 3.0f;
    const Engine::Bounds& bounds = mesh->GetBounds();
    return bounds.min.x + bounds.max.x + LetterSpace;  // the line around it is as wide on both sides
}

HudPen::Box HudPen::Measure(std::string_view text, Vec2 place, float height, Align align) const {
    // Each width includes the space after the character; starting below zero takes away the one
    // after the last.
    float width = -LetterSpace;
    for (const char character : text)
        width += WidthOf(character);
    width = std::max(width, 0.01f);  // of no text
    const float edge = 0.96f * Right();
    const float room = align == Align::Middle ? 1.78f * Right()
                       : align == Align::Left ? edge - place.x
                                              : edge + place.x;
    // Long text shrinks to the room it has. At height 14 with a width of 200 and a room of 100 the
    // scale is 0.5 and not 2, so the box is only 3.5 high.
    const float scale = std::min(height / GlyphHeight, std::max(room, 1.0f) / width);
    const float left = align == Align::Left ? 0.0f : width * scale * (align == Align::Middle ? 0.5f : 1.0f);
    const Vec2 min{place.x - left, place.y};
    return {min, min + Vec2{width, GlyphHeight} * scale};
}

void HudPen::Write(std::string_view text, const Box& box, Paint paint, Paint outline, float back, float bow) {
    // Taken back from the box, so that any shrinking in Measure applies here too.
    const float scale = (box.max.y - box.min.y) / GlyphHeight, half = (box.max.x - box.min.x) * 0.5f;
    float x = box.min.x;
    for (const char character : text) {
        const float width = WidthOf(character) * scale;
        if (const auto& mesh = MeshOf(character)) {
            // Runs from -1 at the left end of the box to 1 at the right. The curve lifts the text
            // by bow in the middle and by nothing at the ends; each letter is turned by the slope
            // at its own middle. With half = 50, bow = 10 and middle = -0.5 the slope is 0.2,
            // about 11 degrees.
            const float side = (x - box.Middle().x) / half, middle = side + 0.5f * width / half;
            const float slope = -2.0f * bow * middle / half;
            Put(mesh, {x, box.min.y + bow * (1.0f - side * side)}, back, {scale, scale, 0.05f},
                Engine::Quat::FromEuler({0.0f, 0.0f, std::atan(slope) * Engine::ToDegrees}), paint, outline);
        }
        x += width;
    }
}

void HudPen::Put(const Engine::Ref<Engine::Mesh>& mesh, Vec2 place, float back, Vec3 scale, Engine::Quat rotation,
                 Paint paint, Paint outline) {
    // A new object is made only when all strokes are taken; it hangs below the host and shares its
    // layer.
    if (_used == _strokes.size()) {
        Engine::SceneObject& object = Engine::CreateObject("Stroke");
        object.GetTransform().SetParent(&_host->GetTransform(), false);
        object.SetLayer(_host->Layer());
        auto& filter = object.AddComponent<Engine::MeshFilter>();
        _strokes.push_back({Engine::Ref(filter), Engine::Ref(object.AddComponent<Engine::MeshRenderer>())});
    }
    const Stroke& stroke = _strokes[_used++];
    stroke.renderer->SetEnabled(true);
    stroke.filter->SetMesh(mesh);
    stroke.renderer->SetMaterial(paint);
    stroke.renderer->SetMaterial(outline, 1);

    // Near enough to the camera that nothing is drawn coarsely; what lies back stays as large.
    const float distance = 50.0f / _camera->HalfHeight(), nearness = 0.5f * (1.0f + back / distance);
    Engine::Transform& transform = stroke.renderer->GetTransform();
    // Place and size shrink by the same factor, so both look unchanged from the host's origin.
    // With distance 100 and back 0, (40, 20, 100) becomes (20, 10, 50) at half the scale.
    transform.SetLocalPosition(Vec3{place.x, place.y, distance} * nearness);
    transform.SetLocalRotation(rotation);
    transform.SetLocalScale(scale * nearness);
}

}  // namespace QARVO::Dunrail::DevTools
