/*
 * Builds the backdrop of a theme and slides it as the runner advances. A theme update throws the
 * old layers out and makes one controller per layer with a supported style, whose Prepare stores
 * the limits before FillIn reads them. On update the backdrop keeps its distance ahead of the
 * runner, and the layers get the units he went forward, which they scale by their own speed. A
 * layer owns its spawned pieces and its tinted material, and destroys both with itself.
 */
#include "Presentation/Theme/Background.h"

#include "Engine/Platform/Log.h"
#include "Engine/Random.h"
#include "Engine/Rendering/Material.h"
#include "Engine/Rendering/Renderer.h"
#include "Engine/SceneObject.h"
#include "Engine/Time.h"
#include "Engine/Types.h"
#include "Foundation/Variables/Variables.h"
#include "RunnerCore/Character/CharacterInfo.h"
#include "RunnerCore/Character/MainCharacterSystem.h"
#include "RunnerCore/Character/Motor/CharacterMotor.h"
#include "RunnerCore/Track/Route/RouteGenerationSystem.h"

namespace QARVO::Dunrail {

// The pieces

void BackgroundLayerObject::OnCreated() { _cachedBounds = GetBounds(); }
Engine::Bounds BackgroundLayerObject::GetBounds() const { return _renderer->GetBounds(); }
void BackgroundLayerObject::SetMaterial(Engine::Ref<Engine::Material> material) { _renderer->SetMaterial(material); }

// A layer

namespace {

/// Pieces edge to edge. Who leaves on the right comes in again on the left.
class FilledBackgroundLayer final : public BackgroundLayerController {
public:
    using BackgroundLayerController::BackgroundLayerController;

    // Lays pieces from the left limit until the right one is reached, so the last may stick out.
    // Limits of -100 and 100 and pieces 60 wide give centres at -70, -10, 50 and 110, before the
    // offset.
    void FillIn() override {
        std::vector<Object> templates = _config.Templates;
        for (float x = _limits.x; x < _limits.y && !templates.empty();) {
            // Held by value, for std::erase below compares with it while it shifts the list.
            const Object original = SelectFrom(templates);
            const Object object = Spawn(original);
            const float width = object->GetBounds().Size().x;
            // Negated so that NaN counts as no width, too.
            if (!(width > 0.0f) || !std::isfinite(width)) {  // it would never fill the strip
                Engine::LogWarning("background piece \"" + original->Name() + "\" has no width: it is left out");
                Engine::Destroy(object->Object());
                // Takes out duplicates of the template as well. Once none is left the loop ends,
                // with the strip as far as it got.
                std::erase(templates, original);
                continue;
            }
            object->GetTransform().SetLocalPosition(_config.Offset + Engine::Vec3{x + width * 0.5f});
            x += width;
            _objects.push_back(object);
        }
    }
    void Update(float delta) override {
        if (_config.Speed == 0.0f)
            return;
        for (std::size_t i = 0; i < _objects.size(); ++i) {
            Engine::Transform& place = _objects[i]->GetTransform();
            Engine::Vec3 position = place.LocalPosition();
            position.x += _config.Speed * delta;
            if (position.x > _limits.y) {
                // The ring keeps its order, so the successor of the rightmost piece is the
                // leftmost. With the pieces above and a step of 1, the last is past 100, finds the
                // first at -69 and goes to -69 - 30 - 30 = -129. The position is read live; the
                // cached bounds serve for their extents, which sliding doesn't change.
                const Object& next = _objects[(i + 1) % _objects.size()];
                position.x = next->GetTransform().LocalPosition().x - next->CachedBounds().Extents().x -
                             _objects[i]->CachedBounds().Extents().x;
            }
            place.SetLocalPosition(position);
        }
    }
};

/// One piece at a time, on its way from left to right.
class SingleBackgroundLayer final : public BackgroundLayerController {
public:
    using BackgroundLayerController::BackgroundLayerController;

    // The pieces are made up front and hidden; from then on they are just switched. The first one
    // shown starts at the offset, later ones at the left limit.
    void FillIn() override {
        for (const Object& original : _config.Templates) {
            const Object object = Spawn(original);
            object->GetTransform().SetLocalPosition(_config.Offset);
            object->Object().SetActive(false);
            _objects.push_back(object);
        }
        ShowNext();
    }
    void Update(float delta) override {
        if (_config.Speed == 0.0f || !_visible)
            return;
        Engine::Vec3 position = _visible->GetTransform().LocalPosition();
        position.x += _config.Speed * delta;
        if (position.x > _limits.y) {
            // Hidden before the next is picked: a random pick may be the same piece, which would
            // otherwise end up switched off.
            _visible->Object().SetActive(false);
            ShowNext();
            position.x = _limits.x;
        }
        _visible->GetTransform().SetLocalPosition(position);
    }

private:
    void ShowNext() {
        _visible = SelectFrom(_objects);
        if (_visible)
            _visible->Object().SetActive(true);
    }
    Object _visible;
};

}  // namespace

std::unique_ptr<BackgroundLayerController> BackgroundLayerController::CreateLayerController(
    Engine::Transform& parent, const BackgroundLayer& layer, const Engine::Material& baseMaterial) {
    if (layer.Style == BgLayerStyle::FillRandom || layer.Style == BgLayerStyle::FillSequential)
        return std::make_unique<FilledBackgroundLayer>(parent, layer, baseMaterial);
    if (layer.Style == BgLayerStyle::SingleRandom)
        return std::make_unique<SingleBackgroundLayer>(parent, layer, baseMaterial);
    return nullptr;
}

BackgroundLayerController::BackgroundLayerController(Engine::Transform& parent, const BackgroundLayer& layer,
                                                     const Engine::Material& baseMaterial)
    : _parent(parent), _config(layer), _sharedMaterial(Engine::Material::CopyOf(baseMaterial)) {
    _sharedMaterial->SetMainColor(layer.Tint);
}
BackgroundLayerController::~BackgroundLayerController() {
    for (const Object& object : _objects)
        if (object)
            Engine::Destroy(object->Object());
    Engine::Destroy(_sharedMaterial);
}
// Apart from the constructor, since a virtual FillIn can't reach the derived class from there.
void BackgroundLayerController::Prepare(Engine::Vec2 limits) {
    _limits = limits;
    FillIn();
}

// The empty case ends here, so the selectors may count on at least one element; the sequential one
// divides by the size.
BackgroundLayerController::Object BackgroundLayerController::SelectFrom(const std::vector<Object>& objects) {
    if (objects.empty())
        return {};
    return _config.Style == BgLayerStyle::FillSequential ? SequentialObjectSelector(objects)
                                                         : RandomObjectSelector(objects);
}
BackgroundLayerController::Object BackgroundLayerController::RandomObjectSelector(const std::vector<Object>& objects) {
    return Engine::Random::Element(objects);
}
BackgroundLayerController::Object BackgroundLayerController::SequentialObjectSelector(
    const std::vector<Object>& objects) {
    // Wraps by the present size, so the index stays in range when FillIn has dropped a template.
    // From -1, three pieces come as 0, 1, 2, 0.
    _objectSelectorIndex = (_objectSelectorIndex + 1) % static_cast<int>(objects.size());
    return objects[_objectSelectorIndex];
}
// The caller must put the copy into _objects or destroy it, for the destructor clears up what is
// listed there.
BackgroundLayerController::Object BackgroundLayerController::Spawn(const Object& original) {
    const Object object = Engine::Copy(*original, _parent.Get());
    object->SetMaterial(_sharedMaterial);
    object->SetName(original->Name());
    return object;
}

// The backdrop

void BackgroundController::OnCreated() {
    _themeUpdate = _routeGenerationSystem->OnThemeUpdate.Subscribe({this, &BackgroundController::OnThemeUpdate});
}
void BackgroundController::OnRemoved() {
    _themeUpdate.End();
    _layers.clear();
}

void BackgroundController::OnThemeUpdate(const Engine::Ref<ThemeConfig>& config) {
    // Without a material the old layers stay as they are.
    if (!_baseMaterial) {
        Engine::LogError("A base material is required in the BackgroundController");
        return;
    }
    _distanceFromPlayer = config->DistanceFromPlayer;
    _layers.clear();
    for (const BackgroundLayer& layer : config->BackgroundLayers)
        if (auto made = BackgroundLayerController::CreateLayerController(GetTransform(), layer, *_baseMaterial)) {
            made->Prepare(config->Limits);
            _layers.push_back(std::move(made));
        }
}

void BackgroundController::OnUpdate() {
    if (!_mainCharacterSystem || _runPaused->Value())
        return;
    const auto runner = _mainCharacterSystem->MainCharacter();
    if (!runner)
        return;
    const CharacterMotor& motor = *runner->Motor();
    // Follows z alone, so changing lanes or jumping doesn't shift the horizon.
    GetTransform().SetPosition({0.0f, 0.0f, motor.WorldBodyCenterPosition().z + _distanceFromPlayer});
    // At 100 units a second and 0.02 seconds a layer gets 2; with a speed of 0.05 it slides 0.1 to
    // the right.
    for (const auto& layer : _layers)
        layer->Update(motor.Velocity.z * Engine::Time::Delta());
}

void Describe(Engine::TypeBuilder<BackgroundLayerObject>& type) {
    type.Base<Engine::Component>().Field<&BackgroundLayerObject::_renderer>();
}
void Describe(Engine::TypeBuilder<BackgroundController>& type) {
    type.Base<Engine::Component>()
        .Field<&BackgroundController::_runPaused>()
        .Field<&BackgroundController::_routeGenerationSystem>()
        .Field<&BackgroundController::_mainCharacterSystem>()
        .Field<&BackgroundController::_baseMaterial>();
}
static const Engine::Described<BackgroundLayerObject> backgroundLayerObject;
static const Engine::Described<BackgroundController> backgroundController;

}  // namespace QARVO::Dunrail
