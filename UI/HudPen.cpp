/*
 * Draws text, boxes and meshes in front of a camera, in units in which the view is 100 high: y
 * runs from -50 to 50 and x from -Right() to Right(). Load comes first, as it sets the host and
 * the camera that drawing relies on. Measure turns a text into a box, Write fills that box with
 * glyphs, and everything drawn ends in Put. Put takes strokes from the front of a pool and counts
 * them in _used; End switches off those behind that count.
 */
#include "UI/HudPen.h"

#include "Engine/Content/ContentStore.h"
#include "Engine/Rendering/Camera.h"
#include "Engine/Rendering/Material.h"
#include "Engine/Rendering/Mesh.h"
#include "Engine/Rendering/MeshRenderer.h"
#include "Engine/SceneObject.h"
#include "Engine/Screen.h"

namespace QARVO::Dunrail {

using Engine::Vec2;
using Engine::Vec3;

// In the units of the glyph meshes: a text 14 high is drawn at scale 2.
static constexpr float GlyphHeight = 7.0f;

// The small x and v serve as signs. They don't clash with letters, which are loaded as capitals
// only.
static constexpr std::pair<char, const char*> Signs[] = {
    {'.', "Dot"},  {',', "Comma"}, {':', "Colon"}, {'!', "Bang"},  {'?', "Question"},
    {'+', "Plus"}, {'-', "Minus"}, {'/', "Slash"}, {'x', "Times"}, {'\'', "Apostrophe"},
    {'<', "Left"}, {'>', "Right"}, {'^', "Up"},    {'v', "Down"},  {'=', "Pause"},
};

bool HudPen::Box::Contains(Vec2 place) const {
    return place.x >= min.x && place.x <= max.x && place.y >= min.y && place.y <= max.y;
}

void HudPen::Load(Engine::Component& host, const Engine::Ref<Engine::Camera>& camera) {
    _host = host;
    _camera = camera;
    const auto load = [this](char character, const std::string& name) {
        // The slot is the character's own code, by which MeshOf finds it again.
        _letters[static_cast<std::size_t>(character)] = Engine::LoadResource<Engine::Mesh>("Glyph" + name);
    };
    for (char letter = 'A'; letter <= 'Z'; ++letter)
        load(letter, std::string(1, letter));
    for (char digit = '0'; digit <= '9'; ++digit)
        load(digit, std::string(1, digit));
    for (const auto& [character, name] : Signs)
        load(character, name);
}

void HudPen::End() {
    // Strokes are handed out from the front, so behind the first disabled one the rest are off
    // already. After 10 strokes in one frame and 6 in the next, 6 to 9 are switched off and the
    // loop ends at 10.
    for (std::size_t i = _used; i < _strokes.size() && _strokes[i].renderer->IsEnabled(); ++i)
        _strokes[i].renderer->SetEnabled(false);
}

float HudPen::Right() const { return 50.0f * _camera->Aspect(); }
Vec2 HudPen::PlaceOf(Vec2 pixels) const {
    const Vec2 size = Engine::Screen::Size();
    // Pixel 0 becomes the left or lower edge, the full size the opposite one: at an aspect of 1.6,
    // x runs from -80 to 80.
    return {(pixels.x / size.x * 2.0f - 1.0f) * Right(), pixels.y / size.y * 100.0f - 50.0f};
}

const Engine::Ref<Engine::Mesh>& HudPen::MeshOf(char character) const {
    return _letters[static_cast<std::size_t>(character) % _letters.size()];
}
float HudPen::WidthOf(char character) const {
    const auto& mesh = MeshOf(character);
    // The glyph's right edge and a gap of 1. A character without a mesh, such as a space, takes 2
    // + 1 = 3.
    return (mesh ? mesh->GetBounds().max.x : 2.0f) + 1.0f;
}

HudPen::Box HudPen::Measure(std::string_view text, Vec2 place, float height, Align align) const {
    // Takes back the gap after the last character: two glyphs 4 wide give -1 + 5 + 5 = 9.
    float width = -1.0f;
    for (const char character : text)
        width += WidthOf(character);
    // A text may take 92% of the view's width and shrinks beyond that. With Right() at 80 the
    // limit is 147.2, so a text 40 wide and 35 high gets scale 3.68 instead of 5, and its box is
    // lower than asked.
    const float scale = std::min(height / GlyphHeight, 1.84f * Right() / width);
    const float left = align == Align::Left ? 0.0f : width * scale * (align == Align::Middle ? 0.5f : 1.0f);
    const Vec2 min{place.x - left, place.y};
    return {min, min + Vec2{width, GlyphHeight} * scale};
}

void HudPen::Write(std::string_view text, const Box& box, Paint paint, float back) {
    // Taken from the box and not from a wished height, so that a text shrunk by Measure is written
    // as it was measured.
    const float scale = (box.max.y - box.min.y) / GlyphHeight;
    Vec2 pen = box.min;
    for (const char character : text) {
        if (const auto& mesh = MeshOf(character))
            Put(mesh, pen, back, {scale, scale, scale}, {}, paint);
        pen.x += WidthOf(character) * scale;
    }
}

void HudPen::Fill(const Box& box, Paint paint, float back) {
    const Vec2 size = box.max - box.min;
    // The dot's mesh serves as the rectangle, with the box's size as its scale. This counts on a
    // mesh one unit wide and high that starts at its origin.
    Put(MeshOf('.'), box.min, back, {size.x, size.y, 0.1f}, {}, paint);
}

void HudPen::Draw(const Engine::Ref<Engine::Mesh>& mesh, Vec2 middle, float scale, Vec3 angles, Paint paint) {
    Put(mesh, middle, 0.0f, {scale, scale, scale}, Engine::Quat::FromEuler(angles), paint);
}

void HudPen::Put(const Engine::Ref<Engine::Mesh>& mesh, Vec2 place, float back, Vec3 scale,
                 Engine::Quat rotation, Paint paint) {
    // The pool grows only when all its strokes are in use. New ones hang under the host and take
    // its layer.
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
    if (stroke.renderer->SharedMaterial() != paint)
        stroke.renderer->SetMaterials({paint});
    // Place and size grow by the same factor, so what lies further back looks the same. At a half
    // height of 0.5 the distance is 100; with back at 10, away is 1.1 and the mesh stands at 110,
    // 1.1 times as large.
    const float distance = 50.0f / _camera->HalfHeight(), away = 1.0f + back / distance;  // stays as large
    Engine::Transform& transform = stroke.renderer->GetTransform();
    transform.SetLocalPosition(Vec3{place.x, place.y, distance} * away);
    transform.SetLocalRotation(rotation);
    transform.SetLocalScale(scale * away);
}

}  // namespace QARVO::Dunrail
