// Where pieces may stand in the buildings that there are, and what comes down with one that is destroyed.

#include <algorithm>
#include <limits>

#include "actions/action_requests.h"
#include "actions/generated/action_context.h"
#include "core/find_entities.h"
#include "core/generated/object_type_component.h"
#include "core/values/flags.h"
#include "crafting/building/registration.h"
#include "crafting/building/support_tables.h"
#include "crafting/building_grid.h"
#include "crafting/constructions_map.h"
#include "crafting/constructions_service.h"
#include "game_model/generated/attached_entities_component.h"
#include "game_model/generated/bounds_component.h"
#include "game_model/generated/constructions_map_component.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/game_matcher.h"
#include "game_model/generated/parent_component.h"
#include "game_model/generated/place_component.h"
#include "game_model/generated/position_component.h"
#include "game_model/generated/rotation_component.h"
#include "game_model/generated/uid_component.h"
#include "inject/container.h"
#include "world/game_entities.h"

namespace Game::Models::Constructions {

// Dereferences without a check, so call it only on a result that names a building. A default
// result holds null.
ConstructionsMap& FindContainerResult::ConstructionsMap() const {
  return *ContainerEntity->constructionsMap().Value;
}

namespace {

using ::Core::Utils::FlagUtils::Has;
using namespace ::Db::Constructions;
using namespace ConstructionPlaceUtils;
using ::Db::EObjectType;
using types::Vector3;

// A building has no bounds until it has its view.
bool Contains(const GameEntity& container, const Vector3& localPoint) {
  return container.hasBounds() && container.bounds().Value.Contains(localPoint);
}

// Looks for a cell beyond a building's bounds in the buildings attached to it. Only positions are
// added and subtracted, so a building's rotation plays no part.
class AttachedContainerService final : public Implements<IAttachedContainerService> {
 public:
  INJECT(AttachedContainerService(GameContext& game)) : game_(game) {}

  bool Find(const GameEntity& from, const ConstructionPlace& place, FindContainerResult& result) override {
    // Cleared first, so that a failed search leaves a null building and no stale cell from the
    // caller.
    result = {};
    if (!from.hasAttachedEntities()) return false;
    const Vector3 target = from.position().Value + AsVector3(place);
    float lowestWeight = std::numeric_limits<float>::infinity();
    for (const Uid uid : from.attachedEntities().Value) {
      GameEntity* const neighbour = GetEntityWithUid(game_, uid);
      if (!neighbour) continue;
      // The same point as seen from the neighbour. With buildings at x 10 and 16, a point at 8 in
      // the first lies at 18 in the world and at 2 in the second.
      const Vector3 local = target - neighbour->position().Value;
      // Where several neighbours contain the point, the one whose origin is nearest wins; on a tie
      // the earlier one in the list stays.
      if (!Contains(*neighbour, local) || local.SquaredLength() >= lowestWeight) continue;
      lowestWeight = local.SquaredLength();
      result = {neighbour, AsPlace(local)};
    }
    return result.ContainerEntity != nullptr;
  }

 private:
  const GameContext& game_;
};

// Answers whether a piece may stand, move or stay. Each cell is looked up through Locate, so
// support and loads can also be found in an attached building, and the answers come from the maps
// as they are at the time of the call.
class ConstructionsService final : public Implements<IConstructionsService> {
 public:
  INJECT(ConstructionsService(GameContext& game, ActionContext& actions, IConstructionsBase& settings,
                              IAttachedContainerService& attached))
      : game_(game),
        actions_(actions),
        settings_(settings),
        attached_(attached),
        containers_(game.GetGroup(GameMatcher::ConstructionContainer().NoneOf(GameMatcher::Destroyed()))) {}

  // Considers only buildings whose bounds contain the player, so null means that he stands in
  // none, or that there is no player.
  GameEntity* GetClosestContainer() override {
    const GameEntity* const player = game_.playerEntity();
    if (!player) return nullptr;
    GameEntity* closest = nullptr;
    float lowestWeight = std::numeric_limits<float>::max();
    for (GameEntity* container : containers_) {
      const Vector3 local = player->position().Value - container->position().Value;
      if (!Contains(*container, local)) continue;
      // Measured from the centre of the bounds, not from the building's origin, so where bounds
      // overlap he gets the building he is deeper inside.
      const float weight = (local - container->bounds().Value.center).SquaredLength();
      if (weight > lowestWeight) continue;
      lowestWeight = weight;
      closest = container;
    }
    return closest;
  }

  bool IsFloor(const GameEntity& construction) const override {
    return SettingsOf(construction).sectionType == ESectionType::Floor;
  }

  // The result is filled in even when the answer is no, and may name a neighbour instead of the
  // container. With ownUid an existing piece is tried elsewhere: its own cell counts as free, it
  // can't support itself, and its loads must stay up.
  bool CanBuild(GameEntity& container, EObjectType objectType, const ConstructionPlace& place,
                int rotationPlace, FindContainerResult& result, std::optional<Uid> ownUid) override {
    if (!IsPlaceAvailable(container, place, result, ownUid)) return false;
    const ConstructionSettingVo& setting = settings_.Get(objectType);
    const ESectionType section = setting.sectionType;
    const GameEntity* const own = ownUid ? GetEntityWithUid(game_, *ownUid) : nullptr;
    if (!IsValidPlace(section, place) || !HasSupportObject(container, section, place, rotationPlace, own))
      return false;
    // What the piece would hold up from its new place and rotation. A load found among these cells
    // needs no other support.
    const Places held = GetSupportedPointsBySection(section, place, setting.supportType, rotationPlace);
    return !own || CanLeave(container, *own, held);
  }

  // Only a floor is held back by its loads: one occupied cell among those it supports is enough to
  // refuse, even if that load has other support.
  bool CanMove(GameEntity& container, EObjectType objectType, const ConstructionPlace& place,
               const types::Quaternion& rotation) override {
    if (objectType == EObjectType::Balloon) return false;
    const ConstructionSettingVo& setting = settings_.Get(objectType);
    if (setting.sectionType != ESectionType::Floor) return true;
    return std::ranges::none_of(
        GetSupportedPointsBySection(setting.sectionType, place, setting.supportType, rotation),
        [&](const ConstructionPlace& point) { return OccupantOf(container, point) != nullptr; });
  }

  void ConstructionDestroyed(GameEntity& construction) override {
    // Comes before the building is looked up, so the surfaces are rebaked even if the building is
    // already gone.
    Ecs::Action::RebakeAllSurfaces(actions_, GetPosition(construction));
    GameEntity* const container = GetEntityWithUid(game_, construction.parent().Uid);
    if (!container || container->isDestroyed()) return;

    const ConstructionPlace place = construction.place().Value;
    // Must come before the loads are checked: OccupantOf reads this map, and the piece would
    // otherwise still count as their support.
    container->constructionsMap().Value->Remove(place);
    construction.isNoSupport(true);
    // Asks for every section, whatever the piece's own supportType. That can't bring down too
    // much, since each occupant is tested for support before it is marked.
    for (const ConstructionPlace& point : GetSupportedPointsBySection(
             SettingsOf(construction).sectionType, place, AllSections, construction.rotation().Value)) {
      GameEntity* const held = OccupantOf(*container, point);
      // Marks only what rested directly on the piece. A load that has another support left stays
      // unmarked.
      if (held && !IsSupported(*container, *held)) held->isNoSupport(true);
    }
  }

 private:
  const ConstructionSettingVo& SettingsOf(const GameEntity& construction) const {
    return settings_.Get(construction.objectType().Value);
  }

  // In this building, or beyond its bounds in a neighbour.
  std::optional<FindContainerResult> Locate(GameEntity& container, const ConstructionPlace& place) const {
    // The building itself comes first; the neighbours are asked only when its bounds don't contain
    // the point.
    FindContainerResult cell{&container, place};
    if (Contains(container, ToVector3(place)) || attached_.Find(container, place, cell)) return cell;
    return std::nullopt;
  }

  // Null for a free cell.
  GameEntity* OccupantOf(GameEntity& container, const ConstructionPlace& place) const {
    const auto cell = Locate(container, place);
    if (!cell) return nullptr;
    const Uid uid = cell->ConstructionsMap().GetAttachedObject(cell->LocalPlace);
    return uid == Uid::Empty ? nullptr : GetEntityWithUid(game_, uid);
  }

  bool IsPlaceAvailable(GameEntity& container, const ConstructionPlace& place, FindContainerResult& result,
                        std::optional<Uid> ownUid) const {
    const auto cell = Locate(container, place);
    // For a cell in no building the result falls back to the container and place asked for, so the
    // caller still has something to show.
    result = cell.value_or(FindContainerResult{&container, place});
    if (!cell) return false;
    const ConstructionsMap& map = cell->ConstructionsMap();
    return map.IsEmpty(cell->LocalPlace) || (ownUid && map.ContainObject(cell->LocalPlace, *ownUid));
  }

  // Support has to agree from both sides: the piece must look for it at that point, and the
  // occupant there must accept the section and, as it is turned, reach this very cell.
  bool HasSupportObject(GameEntity& container, ESectionType section, const ConstructionPlace& place,
                        int rotationPlace, const GameEntity* without) const {
    for (const ConstructionPlace& point : GetSupportPoints(section, place, rotationPlace)) {
      const GameEntity* const support = OccupantOf(container, point);
      // A piece that is about to move is passed as without, so that it doesn't count here. Null
      // excludes nothing, as empty cells are skipped first.
      if (!support || support == without) continue;
      const ConstructionSettingVo& setting = SettingsOf(*support);
      if (!Has(setting.supportType, section)) continue;
      const Places held =
          GetSupportedPointsBySection(setting.sectionType, point, section, support->rotation().Value);
      if (std::ranges::find(held, place) != held.end()) return true;
    }
    // Reached when no piece gives support. A floor at y 0 still stands, while one at y 3 or a wall
    // at y 0 does not.
    return section == ESectionType::Floor && place.y == 0;  // on the ground
  }

  bool IsSupported(GameEntity& container, const GameEntity& piece,
                   const GameEntity* without = nullptr) const {
    const ESectionType section = SettingsOf(piece).sectionType;
    const ConstructionPlace place = piece.place().Value;
    // The entity keeps a quaternion, but the support tables take a rotation step, which depends on
    // section and place.
    const int rotationPlace = GetRotationFromQuaternion(section, place, piece.rotation().Value);
    return HasSupportObject(container, section, place, rotationPlace, without);
  }

  // Whether all that rests on this piece stays up when it goes elsewhere, from where it holds these cells.
  bool CanLeave(GameEntity& container, const GameEntity& piece, const Places& heldThen) const {
    const ConstructionSettingVo& setting = SettingsOf(piece);
    const Places heldNow = GetSupportedPointsBySection(setting.sectionType, piece.place().Value,
                                                       setting.supportType, piece.rotation().Value);
    // An empty cell passes at once. A load passes if something other than this piece holds it, or
    // if the piece will still hold that cell from its new position; a single load with neither
    // refuses the move.
    return std::ranges::all_of(heldNow, [&](const ConstructionPlace& point) {
      const GameEntity* const load = OccupantOf(container, point);
      return !load || IsSupported(container, *load, &piece) ||
             std::ranges::find(heldThen, point) != heldThen.end();
    });
  }

  const GameContext& game_;
  ActionContext& actions_;
  const IConstructionsBase& settings_;
  IAttachedContainerService& attached_;
  // The matcher leaves out destroyed buildings, so GetClosestContainer needs no check of its own
  // for them.
  const ecs::Group<GameEntity>& containers_;
};

}  // namespace
}  // namespace Game::Models::Constructions

// Both are bound by their interfaces as single instances; ConstructionsService gets the other one
// injected for its lookups in neighbours.
void Modules::Crafting::Building::BindSupportRules(inject::Container& container) {
  using namespace Game::Models::Constructions;
  container.BindInterfaces<ConstructionsService, AttachedContainerService>().Single();
}
