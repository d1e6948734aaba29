#include "UI/RunHud.h"

#include "App/AppManagers.h"
#include "Engine/Content/ContentStore.h"
#include "Engine/Rendering/Camera.h"
#include "Engine/Rendering/Material.h"
#include "Engine/Rendering/Mesh.h"
#include "Engine/Rendering/MeshRenderer.h"
#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Foundation/Variables/Variables.h"
#include "RunnerCore/Run/ReviveSystem.h"
#include "UI/RunKeys.h"

#include <charconv>
#include <cmath>

namespace QARVO::Dunrail {

using Engine::Vec2;
using Engine::Vec3;
using Meta::AppManagers;

namespace {

constexpr float GlyphHeight = 7.0f;

constexpr std::pair<char, const char*> Signs[] = {
    {'.', "Dot"},  {',', "Comma"}, {':', "Colon"}, {'!', "Bang"},  {'?', "Question"},
    {'+', "Plus"}, {'-', "Minus"}, {'/', "Slash"}, {'x', "Times"}, {'\'', "Apostrophe"},
    {'<', "Left"}, {'>', "Right"}, {'^', "Up"},    {'v', "Down"},
};

/// Words and numbers in a row, without a heap: this is written in each frame.
class Line {
public:
    template <class... Part>
    explicit Line(const Part&... parts) {
        (Add(parts), ...);
    }
    operator std::string_view() const { return {_text.data(), _length}; }

private:
    void Add(std::string_view words) {
        words = words.substr(0, _text.size() - _length);
        _length += words.copy(_text.data() + _length, words.size());
    }
    void Add(const char* words) { Add(std::string_view(words)); }
    template <std::integral T>
    void Add(T number) {
        char* const end = std::to_chars(_text.data() + _length, _text.data() + _text.size(), number).ptr;
        _length = static_cast<std::size_t>(end - _text.data());
    }

    std::array<char, 64> _text;
    std::size_t _length = 0;
};

}  // namespace

void RunHud::OnCreated() {
    const auto load = [this](char character, const std::string& name) {
        _meshes[static_cast<std::size_t>(character)] = Engine::LoadResource<Engine::Mesh>("Glyph" + name);
    };
    for (char letter = 'A'; letter <= 'Z'; ++letter)
        load(letter, std::string(1, letter));
    for (char digit = '0'; digit <= '9'; ++digit)
        load(digit, std::string(1, digit));
    for (const auto& [character, name] : Signs)
        load(character, name);
    // The first digit of a countdown is only told, never stored.
    for (const auto& countdown : {_countdownVariable, _pauseCountdown})
        countdown->OnChanged.Add({this, [this](int digit) { _digit = digit; }});
}

void RunHud::OnLateUpdate() {
    _used = 0;
    const std::string& state = _keys->RunState();
    if (state == "Reset")
        WriteMenu();
    else if (state == "Dead")
        WriteResult();
    else if (!state.empty())
        WriteRun();

    if (state == "Playing")
        WriteOffers();
    else if (state == "Unpause" || state == "Countdown")
        Write(Line(_digit), {0, 5}, 20, _bright);
    else if (state == "Paused") {
        Write("PAUSE", {0, 8}, 8, _plain);
        Write("TAP OR ENTER TO GO ON", {0, -4}, 3, _plain);
    }
    for (std::size_t i = _used; i < _glyphs.size() && _glyphs[i].renderer->IsEnabled(); ++i)
        _glyphs[i].renderer->SetEnabled(false);
}

void RunHud::WriteMenu() {
    Write("DUNRAIL", {0, 34}, 9, _bright);
    const Meta::ProfileModel* profile = Meta::ProfileManager::Current();
    if (const int last = AppManagers::CoreRunner().RunSessionData().EndGamePoints(); last > 0 && profile)
        Write(Line("SCORE ", last, "   BEST ", profile->Stats.Highscore()), {0, -23}, 3, _plain);
    if (_preparingRun->Value())
        return;
    Write("TAP OR ENTER TO RUN", {0, -30}, 4, _bright);
    Write("SWIPE OR KEYS: < ^ v >", {0, -37}, 3, _plain);
    Write("DOUBLE TAP OR SPACE: BOARD", {0, -42}, 3, _plain);
}

void RunHud::WriteRun() {
    auto& run = AppManagers::CoreRunner();
    const float right = 50.0f * _camera->Aspect() - 3.0f;
    Write(Line(run.RunSessionData().PointsEarned()), {right, 41}, 5, _plain, Align::Right);
    Write(Line(run.RunSessionData().CoinsPickedUp()), {right, 34.5f}, 4, _bright, Align::Right);
    Write(Line("x", run.RunMultiplier().TotalValue()), {-right, 41}, 5, _plain, Align::Left);
}

void RunHud::WriteOffers() {
    if (_keys->OffersHeadstart())
        Write("H: HEAD START", {0, -38}, 3, _bright);
    if (_keys->OffersScoreBooster())
        Write("S: MORE SCORE", {0, -43}, 3, _bright);
}

void RunHud::WriteResult() {
    auto& run = AppManagers::CoreRunner();
    Write(Line(run.RunSessionData().PointsEarned()), {0, 32}, 9, _bright);
    Write(Line(run.RunSessionData().CoinsPickedUp(), " COINS"), {0, 25}, 4, _plain);
    if (_reviveSystem->IsOfferedForKeys())
        WriteRevive(_reviveSystem->ReviveCost(), run.GetAvailableKeysForUse());
    const int seconds = std::max(0, static_cast<int>(std::ceil(_keys->SecondsToAnswer())));
    Write(Line("TAP OR ENTER: NEXT RUN   ", seconds), {0, -36}, 4, _bright);
}

void RunHud::WriteRevive(int cost, int keys) {
    const char* const unit = cost == 1 ? " KEY" : " KEYS";
    if (keys >= cost)
        Write(Line("R: GO ON FOR ", cost, unit, " OF ", keys), {0, -28}, 3, _plain);
    else
        Write(Line("TO GO ON COSTS ", cost, unit, ", YOU HAVE ", keys), {0, -28}, 3, _plain);
}

void RunHud::Write(std::string_view text, Vec2 place, float height, Paint paint, Align align) {
    const auto meshOf = [this](char character) -> const Engine::Ref<Engine::Mesh>& {
        return _meshes[static_cast<std::size_t>(character) % _meshes.size()];
    };
    const auto widthOf = [&](char character) {
        const auto& mesh = meshOf(character);
        return (mesh ? mesh->GetBounds().max.x : 2.0f) + 1.0f;
    };
    float width = -1.0f;
    for (const char character : text)
        width += widthOf(character);
    const float scale = std::min(height / GlyphHeight, 94.0f * _camera->Aspect() / width);

    Vec3 pen{place.x, place.y, 50.0f / _camera->HalfHeight()};
    pen.x -= align == Align::Left ? 0.0f : width * scale * (align == Align::Middle ? 0.5f : 1.0f);
    const bool isLarge = height > 6.0f;
    if (!isLarge) {  // small ones need a quiet ground, a little further away
        const float away = 1.0f + 2.0f / pen.z;
        Put(meshOf('.'), (pen + Vec3{-2.0f * scale, -1.5f * scale, 0.0f}) * away,
            Vec3{(width + 4.0f) * scale, 10.0f * scale, 1.0f} * away, _ground);
    }
    for (const char character : text) {
        if (const auto& mesh = meshOf(character)) {
            Put(mesh, pen, {scale, scale, scale}, paint);
            if (isLarge)
                Put(mesh, pen + Vec3{0.7f * scale, -0.7f * scale, 2.0f * scale}, {scale, scale, scale},
                    _shadow);
        }
        pen.x += widthOf(character) * scale;
    }
}

void RunHud::Put(const Engine::Ref<Engine::Mesh>& mesh, Vec3 place, Vec3 scale, Paint paint) {
    if (_used == _glyphs.size()) {
        Engine::SceneObject& object = Engine::CreateObject("Glyph");
        object.GetTransform().SetParent(&GetTransform(), false);
        object.SetLayer(Layer());
        auto& filter = object.AddComponent<Engine::MeshFilter>();
        _glyphs.push_back({Engine::Ref(filter), Engine::Ref(object.AddComponent<Engine::MeshRenderer>())});
    }
    const Glyph& glyph = _glyphs[_used++];
    glyph.renderer->SetEnabled(true);
    glyph.filter->SetMesh(mesh);
    if (glyph.renderer->SharedMaterial() != paint)
        glyph.renderer->SetMaterials({paint});
    Engine::Transform& transform = glyph.renderer->GetTransform();
    transform.SetLocalPosition(place);
    transform.SetLocalScale(scale);
}

void Describe(Engine::TypeBuilder<RunHud>& type) {
    type.Base<Engine::Component>()
        .Field("_keys", &RunHud::_keys)
        .Field("_camera", &RunHud::_camera)
        .Field("_plain", &RunHud::_plain)
        .Field("_bright", &RunHud::_bright)
        .Field("_shadow", &RunHud::_shadow)
        .Field("_ground", &RunHud::_ground)
        .Field("_reviveSystem", &RunHud::_reviveSystem)
        .Field("_preparingRun", &RunHud::_preparingRun)
        .Field("_countdownVariable", &RunHud::_countdownVariable)
        .Field("_pauseCountdown", &RunHud::_pauseCountdown);
}
static const Engine::Described<RunHud> runHud;

}  // namespace QARVO::Dunrail
