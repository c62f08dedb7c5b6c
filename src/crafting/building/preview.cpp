// The ghost of the piece that is being placed.

#include <algorithm>
#include <array>
#include <map>
#include <vector>

#include "core/db/items/objects.h"
#include "core/utils/scene/layers.h"
#include "core/utils/scene/ray_casts.h"
#include "crafting/building/registration.h"
#include "crafting/building/support_tables.h"
#include "crafting/building_grid.h"
#include "crafting/construction_preview_service.h"
#include "crafting/constructions_service.h"
#include "engine/objects/layers.h"
#include "engine/particles/particle_system.h"
#include "engine/rendering/renderers.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/look_direction_component.h"
#include "game_model/generated/look_height_component.h"
#include "game_model/generated/offset_component.h"
#include "game_model/generated/position_component.h"
#include "inject/factory.h"
#include "inject/scene_objects.h"
#include "presentation/objects/building_trigger_view.h"
#include "types/log.h"
#include "types/text.h"

namespace Game::Models::Constructions {
namespace {

using namespace ::Db::Constructions;
using namespace ConstructionPlaceUtils;
using ::Db::EObjectType;
using ::Ecs::Views::Linkable::Impl::BuildingTriggerView;
using types::Quaternion;
using types::Vector3;
using Utils::Raycast::IRayCastProvider;

// Where ghosts wait while they are not shown.
constexpr Vector3 InvisiblePoint{0, -9000, 0};

class PreviewObject {
 public:
  PreviewObject(engine::SceneObject& root, BuildingTriggerView& trigger) : root_(&root), trigger_(&trigger) {
    for (auto* renderer : root.GetAllInChildren<engine::MeshRenderer>()) renderers_.emplace_back(renderer);
  }

  engine::SceneObject& Transform() const { return *root_; }
  // It notices what is in its way from the one until the other.
  void Initialize() { trigger_->Initialize(); }
  void Dispose() { trigger_->Dispose(); }
  bool HasCollisions() const { return trigger_->HasCollisions(); }
  types::Bounds Room() const { return trigger_->buildingTrigger->bounds(); }

  void SetMaterial(const std::shared_ptr<engine::Material>& material) {
    for (const auto& renderer : renderers_) renderer->material(material);
  }

 private:
  engine::Handle<engine::SceneObject> root_;
  engine::Handle<BuildingTriggerView> trigger_;
  std::vector<engine::Handle<engine::MeshRenderer>> renderers_;
};

// Each kind has one ghost, which lasts as long as the factory. It comes armed.
struct IConstructionPreviewFactory : Implements<inject::IFactory<PreviewObject*, EObjectType>> {};

class ConstructionPreviewFactory final
    : public Implements<IConstructionPreviewFactory, inject::IInitializable> {
 public:
  INJECT(ConstructionPreviewFactory(inject::Container& container, ::Db::Objects::IObjectBase& objects))
      : container_(container), objects_(objects) {}

  void Initialize() override { triggerLayer_ = engine::Layers::Index(::Utils::Layers::BuildingTrigger); }

  PreviewObject* Create(EObjectType type) override {
    auto ghost = ghosts_.find(type);
    if (ghost == ghosts_.end()) ghost = ghosts_.emplace(type, Make(objects_.Get(type))).first;
    ghost->second.Initialize();
    return &ghost->second;
  }

 private:
  PreviewObject Make(const engine::Template& original) {
    using engine::Inactive;
    if (!original.Root().GetInChildren<BuildingTriggerView>(Inactive::Included)) {
      throw types::InvalidOperationError(
          types::Format("[ConstructionPreviewFactory] {0} has no BuildingTriggerView", original.name()));
    }
    const engine::CopySettings::Pose away{InvisiblePoint, Quaternion::Identity};
    engine::SceneObject& root = inject::Instantiate(container_, original, {.pose = away});
    for (auto* collider : root.GetAllInChildren<engine::Collider>(Inactive::Included)) {
      if (collider->object().layer() != triggerLayer_) engine::Destroy(*collider);
    }
    for (auto* particles : root.GetAllInChildren<engine::ParticleSystem>(Inactive::Included))
      engine::Destroy(*particles);
    return {root, *root.GetInChildren<BuildingTriggerView>(Inactive::Included)};
  }

  inject::Container& container_;
  const ::Db::Objects::IObjectBase& objects_;
  std::map<EObjectType, PreviewObject> ghosts_;
  int triggerLayer_ = 0;
};

// --- where the player aims: at a level that goes by how steeply he looks

// In metres from the eye.
constexpr float MAX_PLACEMENT_DISTANCE = 4;
// The height of the look's direction above which he means the storey overhead, and from which down the one
// below.
constexpr float LookingUp = 0.35f;
constexpr float LookingDown = -0.75f;

ConstructionPlace CeilBySectionType(ESectionType sectionType, const ConstructionPlace& place) {
  switch (sectionType) {
    case ESectionType::Floor:
    case ESectionType::Wall:
      return place + 2 * ConstructionPlace::Up;
    case ESectionType::None:
    case ESectionType::Pillar:
    case ESectionType::Stairs:
      return place + 3 * ConstructionPlace::Up;
  }
  ThrowUnknownSection("sectionType", sectionType);
}

ConstructionPlace LookDownRoundPlaceBySectionType(ESectionType sectionType, const ConstructionPlace& place) {
  switch (sectionType) {
    case ESectionType::Floor:
    case ESectionType::Wall:
      return place + 2 * ConstructionPlace::Down;
    case ESectionType::None:
    case ESectionType::Stairs:
      return place + ConstructionPlace::Down;
    case ESectionType::Pillar:
      return place;
  }
  ThrowUnknownSection("sectionType", sectionType);
}

Vector3 RoundPosition(ESectionType sectionType, const types::Ray& look) {
  const ConstructionPlace eye = ToClosestPlace(Floor(look.origin), sectionType);
  if (look.direction.y > LookingUp) return ToVector3(CeilBySectionType(sectionType, eye));
  if (look.direction.y <= LookingDown) return ToVector3(LookDownRoundPlaceBySectionType(sectionType, eye));
  return ToVector3(eye);
}

// In the building's space. A level that is out of reach gives a point in the air.
std::optional<Vector3> Cast(ESectionType sectionType, const types::Ray& look) {
  const auto enter = types::Plane::Through(RoundPosition(sectionType, look), Vector3::Up).Meet(look);
  if (!enter) return std::nullopt;
  return look.origin + look.direction * std::min(*enter, MAX_PLACEMENT_DISTANCE);
}

class ConstructionPreviewService final : public Implements<IConstructionPreviewService> {
 public:
  INJECT(ConstructionPreviewService(GameContext& game, IConstructionsService& constructions,
                                    IConstructionsBase& settings, IConstructionPreviewFactory& factory,
                                    IRayCastProvider& rayCasts))
      : game_(game),
        constructions_(constructions),
        settings_(settings),
        factory_(factory),
        rayCasts_(rayCasts) {}

  bool IsValidPlacement() const override { return isValid_; }
  GameEntity* ContainerEntity() const override { return cell_.ContainerEntity; }
  ConstructionPlace Place() const override { return cell_.LocalPlace; }
  Quaternion Rotation() const override { return rotation_; }
  std::optional<Vector3> GhostPosition() const override {
    if (!ghost_ || ghost_->Transform().position() == InvisiblePoint) return std::nullopt;
    return ghost_->Transform().position();
  }

  void Show(EObjectType type, const Quaternion& objectRotation, std::optional<Uid> ignoredUid) override {
    if (type != type_) Begin(type, objectRotation);
    GameEntity* const container = cell_.ContainerEntity = constructions_.GetClosestContainer();
    if (!container) return HideObject();
    const Vector3 offset = container->position().Value;
    const std::optional<Vector3> hit = Cast(section_, EyeRay(offset));
    if (!hit) return HideObject();

    const ConstructionPlace place = ToClosestPlace(*hit, section_);
    if (std::exchange(loggedPlace_, place) != place)
      types::Log::Info(types::Format("[{0}] {1}", "ConstructionPreviewService", place.ToString()));
    rotation_ = GetRotationBySection(section_, place, rotationPlace_);
    const bool canBuild = constructions_.CanBuild(*container, type, place, rotationPlace_, cell_, ignoredUid);
    isValid_ = canBuild && !ghost_->HasCollisions();

    ghost_->Initialize();
    ghost_->Transform().SetPose((canBuild ? ToVector3(place) : *hit) + offset, rotation_);
    isValid_ = isValid_ && !IsBuried() && !ShutsPlayerIn();
    ghost_->SetMaterial(isValid_ ? settings_.PreviewSuccess() : settings_.PreviewFail());
  }

  void RotateLeft() override { Rotate(false); }
  void RotateRight() override { Rotate(true); }

  void Hide() override {
    if (!ghost_) return;
    HideObject();
    ghost_ = nullptr;
    type_ = EObjectType::None;
    rotation_ = Quaternion::Identity;
    rotationPlace_ = 0;
    loggedPlace_.reset();
  }

 private:
  // In metres: so deep a piece may stand in sloping ground.
  static constexpr float MostBuried = 0.2f;
  // In metres above that.
  static constexpr float HighestHouseFloor = 0.5f;
  // In metres: as far as he can have to the edge of his tile.
  static constexpr float WayOut = 3;

  void Begin(EObjectType type, const Quaternion& objectRotation) {
    Hide();
    section_ = settings_.Get(type).sectionType;
    cell_.LocalPlace = ToClosestPlace(InvisiblePoint, section_);
    rotationPlace_ = GetRotationFromQuaternion(section_, cell_.LocalPlace, objectRotation);
    ghost_ = factory_.Create(type);
    type_ = type;
  }

  // In the space of a building that stands there.
  types::Ray EyeRay(const Vector3& origin) const {
    const GameEntity& player = *game_.playerEntity();
    const GameEntity& camera = *game_.cameraEntity();
    Vector3 eye = player.position().Value + Vector3::Up * player.lookHeight().Value;
    if (camera.hasOffset()) eye += camera.offset().Value;
    return {eye - origin, camera.lookDirection().Value.Normalized()};
  }

  void Rotate(bool toRight) {
    if (ghost_) rotationPlace_ = RotatePlace(section_, rotationPlace_, toRight);
  }

  // The ground is a surface, which no trigger notices from within, and floors are in no trigger's way. Only a
  // floor can come to lie under that of a house: all else stands on floors.
  bool IsBuried() const {
    const float highest = ghost_->Transform().position().y + MostBuried;
    const types::Bounds room = ghost_->Room();
    for (const float x : {room.Min().x, room.Max().x}) {
      for (const float z : {room.Min().z, room.Max().z}) {
        if (rayCasts_.GetMapPositionByRayCast(x, z).y > highest) return true;
        const types::Ray down{{x, highest + HighestHouseFloor, z}, -Vector3::Up};
        if (section_ == ESectionType::Floor &&
            rayCasts_.Raycast(down, HighestHouseFloor, ::Utils::LayerMasks::Floor(),
                              engine::Triggers::Ignored))
          return true;
      }
    }
    return false;
  }

  // Stairs lift whoever stands in their lower half. From below the upper one he must get out by the back or a
  // side.
  bool ShutsPlayerIn() const {
    if (section_ != ESectionType::Stairs) return false;
    const engine::SceneObject& stairs = ghost_->Transform();
    const Vector3 player = game_.playerEntity()->position().Value + Vector3::Up / 2;
    if (!ghost_->Room().Contains(player) || stairs.InverseTransformPoint(player).x > 0) return false;
    return std::ranges::all_of(
        std::array{Vector3::Left, Vector3::Forward, Vector3::Back}, [&](const Vector3& way) {
          return rayCasts_
              .Raycast({player, stairs.TransformDirection(way)}, WayOut,
                       ::Utils::LayerMasks::AllWithoutPlayer(), engine::Triggers::Ignored)
              .has_value();
        });
  }

  void HideObject() {
    isValid_ = false;
    ghost_->Dispose();
    ghost_->Transform().position(InvisiblePoint);
  }

  const GameContext& game_;
  IConstructionsService& constructions_;
  const IConstructionsBase& settings_;
  IConstructionPreviewFactory& factory_;
  IRayCastProvider& rayCasts_;

  // Of the kind that is shown; there is a ghost unless that is None.
  EObjectType type_ = EObjectType::None;
  ESectionType section_ = ESectionType::None;
  PreviewObject* ghost_ = nullptr;
  int rotationPlace_ = 0;

  FindContainerResult cell_;
  Quaternion rotation_;
  bool isValid_ = false;
  // A cell gets its line when the look reaches it, not in every frame.
  std::optional<ConstructionPlace> loggedPlace_;
};

}  // namespace
}  // namespace Game::Models::Constructions

void Modules::Crafting::Building::BindPreview(inject::Container& container) {
  using namespace Game::Models::Constructions;
  container.BindInterfaces<ConstructionPreviewFactory, ConstructionPreviewService>().Single();
}
