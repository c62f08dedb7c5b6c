/*
 * Puts into words what a scene object is and how the placing of a construction stands. The
 * narrator hands itself to the phone on Initialize and withdraws on Dispose. Titles start from the
 * entity linked to the object; remarks combine the placement service, which knows what is being
 * placed, with the preview, which knows where. It reads the game's state and changes none of it.
 */
#include "engine/device/narrator.h"

#include <fmt/format.h>

#include "actions/player_state.h"
#include "core/db/items/objects.h"
#include "core/find_entities.h"
#include "core/generated/object_type_component.h"
#include "core/values/vectors.h"
#include "crafting/construction_preview_service.h"
#include "crafting/placement_service.h"
#include "engine/device/device.h"
#include "engine/device/phone.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/position_component.h"
#include "presentation/linked_entity_repository.h"
#include "ui/hud/registration.h"
#include "ui/status/enemy_parameters.h"

namespace Game::Ui {
namespace {

using ::Db::EObjectType;

class Narrator final : public engine::Narrator,
                       public Implements<inject::IInitializable, inject::IDisposable> {
 public:
  INJECT(Narrator(GameContext& game, ::Ecs::Utils::ILinkedEntityRepository& links,
                  ::Db::Objects::IObjectsSettingBase& objects,
                  Models::Placement::IPlacementService& placement,
                  Models::Constructions::IConstructionPreviewService& preview))
      : game_(game), links_(links), objects_(objects), placement_(placement), preview_(preview) {}

  void Initialize() override { engine::Device::Current().phone().narrator(this); }
  // The phone was given a bare pointer, so it has to be withdrawn before this object is destroyed.
  void Dispose() override { engine::Device::Current().phone().narrator(nullptr); }

  std::string TitleOf(const engine::SceneObject& thing) const override {
    const GameEntity* const entity = links_.TryGet(thing.InstanceId());
    // A crate that belongs to the scene has a name there that says more than "Container".
    if (!entity || (entity->isDropContainer() && thing.name() != types::EnumName(EObjectType::DropContainer)))
      return "";
    // Death counts as lying for an AI alone, fake death for anyone. Lying also takes precedence
    // over being felled.
    const bool isLying = entity->isFakeDead() || (entity->isAi() && entity->isDead());
    // The qualifier is needed because the member of the same name hides the free function.
    return Ui::TitleOf(*entity, objects_) +
           (isLying ? " on the ground" : entity->isResourceDestroying() ? ", felled" : "");
  }

  std::vector<std::string> Remarks() const override {
    // None stands both for not placing and for nothing to place, and either way there is no
    // remark.
    const EObjectType placed = ::Ecs::Utils::IsPlacing(game_) ? Placed() : EObjectType::None;
    if (placed == EObjectType::None) return {};
    const std::string& title = objects_.GetObject(placed).Title;
    const auto ghost = preview_.GhostPosition();
    if (!ghost) return {fmt::format("{} has no place where you look", title)};
    // Height is left out: an offset of (3, 1, 4) reads as 5.0 m. The player's entity must exist by
    // now.
    const types::Vector3 way = Utils::NoY(*ghost - game_.playerEntity()->position().Value);
    return {fmt::format("{} {} stand {:.1f} m ahead", title, preview_.IsValidPlacement() ? "can" : "cannot",
                        way.Length())};
  }

 private:
  // An object being moved comes before one newly chosen. If its uid no longer leads to an entity,
  // the placement service's own type is used.
  EObjectType Placed() const {
    const auto movedUid = placement_.ChangePlaceObjectUid();
    const GameEntity* const moved = movedUid ? GetEntityWithUid(game_, *movedUid) : nullptr;
    return moved ? moved->objectType().Value : placement_.PlacementObject();
  }

  const GameContext& game_;
  const ::Ecs::Utils::ILinkedEntityRepository& links_;
  const ::Db::Objects::IObjectsSettingBase& objects_;
  const Models::Placement::IPlacementService& placement_;
  const Models::Constructions::IConstructionPreviewService& preview_;
};

}  // namespace
}  // namespace Game::Ui

void Modules::Ui::Hud::BindNarrator(inject::Container& container) {
  using namespace Game::Ui;
  // Bound by its interfaces alone, so the container does not offer it under its class.
  container.BindInterfaces<Narrator>().Single();
}
