// How a marked object gets its marker on the HUD, and how that follows it.

#include <vector>

#include "actions/generated/action_context.h"
#include "core/binding/system_registry.h"
#include "core/db/presentation/icons.h"
#include "core/db/presentation/marker.h"
#include "core/find_entities.h"
#include "core/generated/object_type_component.h"
#include "core/loop/hooks.h"
#include "core/systems/request_system.h"
#include "core/uid_generator.h"
#include "engine/objects/scene_object.h"
#include "game_model/generated/enemy_type_component.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/game_matcher.h"
#include "game_model/generated/marked_component.h"
#include "game_model/generated/owner_component.h"
#include "game_model/generated/position_component.h"
#include "game_model/generated/uid_component.h"
#include "presentation/canvas_holder.h"
#include "presentation/generated/marker_context.h"
#include "presentation/generated/marker_info_component.h"
#include "presentation/generated/marker_matcher.h"
#include "presentation/generated/marker_position_listener.h"
#include "presentation/generated/offset_component.h"
#include "presentation/generated/rect_transform_component.h"
#include "presentation/generated/set_marker_visible_component.h"
#include "presentation/linkable.h"
#include "presentation/marker_service.h"
#include "presentation/markers/marker_entities.h"
#include "presentation/markers/registration.h"
#include "ui/marker_view_controller.h"
#include "world/game_entities.h"

namespace Ecs::Marker {

// Adding the owner is what the set-up systems below react to. They dereference the info, so it
// must not be null. The view comes later, from MarkerInstantiateSystem, and the position stays at
// the origin until MarkerPositionSystem has placed the marker.
MarkerEntity* MarkerExtensions::CreateMarker(MarkerContext& context,
                                             std::shared_ptr<::Db::Marker::MarkerInfo> info, Uid owner,
                                             float offset) {
  MarkerEntity* const marker = context.CreateEntity();
  marker->AddUid(UidGenerator::Next());
  marker->AddMarkerInfo(std::move(info));
  marker->AddOwner(owner);
  marker->AddPosition({});
  marker->AddOffset(offset);
  marker->isVisible(true);
  return marker;
}

// A linear search that reads the owner of each marker unchecked, so the set passed in must hold
// only markers that have one, as the groups from LiveMarkers do.
MarkerEntity* MarkerExtensions::OwnerHasMarker(ecs::Entities<MarkerEntity> markers, Uid owner) {
  for (MarkerEntity* marker : markers) {
    if (marker->owner().Uid == owner) return marker;
  }
  return nullptr;
}

namespace {

using ::Db::Marker::EMarkerType;
using ::Db::Marker::MarkerInfo;
using ::Game::Models::Marker::IMarkerService;
using types::Vector2;
using types::Vector3;

// The markers that have an owner and these components, and are not flagged destroyed.
template <class... Matchers>
ecs::Group<MarkerEntity>& LiveMarkers(MarkerContext& markers, const Matchers&... with) {
  // Flagging a marker destroyed takes it out of these groups. A loop that sets the flag must
  // therefore run over a copy.
  return markers.GetGroup(
      MarkerMatcher::AllOf(MarkerMatcher::Owner(), with...).NoneOf(MarkerMatcher::Destroyed()));
}

// Null once no entity bears the uid any more; a marker refers to its owner by uid and can outlive
// it, so callers check.
GameEntity* OwnerOf(const MarkerEntity& marker, const GameContext& game) {
  return GetEntityWithUid(game, marker.owner().Uid);
}

// Guards the calls of GetPosition on an owner below.
bool HasPlace(const GameEntity& entity) { return entity.hasPosition() || entity.hasTransform(); }

// --- marking

class AddMarkerSystem final : public AAddedSystem<GameEntity> {
 public:
  // Watches for the mark being put on an entity of the game. The existing markers are those not
  // flagged destroyed, so an owner whose last marker is on its way out gets a fresh one.
  INJECT(AddMarkerSystem(GameContext& game, MarkerContext& markers))
      : AAddedSystem(game, GameMatcher::Marked()),
        markers_(markers),
        existing_(LiveMarkers(markers, MarkerMatcher::MarkerInfo())) {}

 private:
  // In units of the canvas, not of the world; Lift converts it when the marker is placed.
  static constexpr float HudUnitsAboveOwner = 85;

  // The marked entity must have a uid, which is read unchecked. One marker serves an owner however
  // often it is marked: a second mark swaps the info and keeps the entity, with its view and
  // offset.
  void OnAdded(GameEntity& marked) override {
    const Uid owner = marked.uid().Value;
    if (MarkerEntity* marker = OwnerHasMarker(existing_, owner)) {
      marker->ReplaceMarkerInfo(marked.marked().Info);
      // So that it is set up anew.
      marker->ReplaceOwner(owner);
    } else {
      CreateMarker(markers_, marked.marked().Info, owner, HudUnitsAboveOwner);
    }
  }

  MarkerContext& markers_;
  ecs::Group<MarkerEntity>& existing_;
};

// Takes the markers away when the mark is removed from an entity that lives on. Owners that die or
// vanish are dealt with by RemoveMarkerIfNoOwnerSystem.
class RemoveMarkerSystem final : public ecs::AReactiveSystemWithPool<GameEntity> {
 public:
  INJECT(RemoveMarkerSystem(GameContext& game, MarkerContext& markers))
      : AReactiveSystemWithPool(game, GameMatcher::Marked().Removed()), markers_(markers) {}

 private:
  // An entity may have been marked again since the removal was noted, and then keeps its marker.
  // The uid is required because Execute looks the markers up by it.
  bool Filter(GameEntity* entity) override { return !entity->hasMarked() && entity->hasUid(); }

  void Execute(const std::vector<GameEntity*>& owners) override {
    for (const GameEntity* owner : owners) {
      for (MarkerEntity* marker : GetEntitiesWithOwner(markers_, owner->uid().Value))
        marker->isDestroyed(true);
    }
  }

  MarkerContext& markers_;
};

// Checks the owners at every run instead of waiting for an event, since an owner can die with its
// mark still on it, or be gone altogether.
class RemoveMarkerIfNoOwnerSystem final : public Implements<ecs::IExecuteSystem> {
 public:
  INJECT(RemoveMarkerIfNoOwnerSystem(GameContext& game, MarkerContext& markers))
      : game_(game), markers_(LiveMarkers(markers)) {}

  void Execute() override {
    // Setting the flag changes the group, so the loop runs over a copy. The buffer is a member so
    // that its memory is reused.
    markers_.CopyTo(buffer_);
    for (MarkerEntity* marker : buffer_) {
      const GameEntity* const owner = OwnerOf(*marker, game_);
      if (!owner || owner->isDestroyed() || owner->isDead()) marker->isDestroyed(true);
    }
  }

 private:
  GameContext& game_;
  ecs::Group<MarkerEntity>& markers_;
  std::vector<MarkerEntity*> buffer_;
};

// --- setting up

// Deals with a marker when it is new, and again whenever its owner is marked anew.
class AMarkerSetUpSystem : public AAddedSystem<MarkerEntity> {
 protected:
  // Listens for the owner component, not for the info: replacing the owner, even by the same uid,
  // is how AddMarkerSystem asks for another set-up.
  explicit AMarkerSetUpSystem(MarkerContext& markers) : AAddedSystem(markers, MarkerMatcher::Owner()) {}

 private:
  // Final, so that a derived system supplies SetUp alone. SetUp can run several times for one
  // marker, which is why the systems below replace components where adding them twice would clash.
  void OnAdded(MarkerEntity& marker) final { SetUp(marker, *marker.markerInfo().Value); }
  virtual void SetUp(MarkerEntity& marker, const MarkerInfo& info) = 0;
};

class MarkerInstantiateSystem final : public AMarkerSetUpSystem {
 public:
  INJECT(MarkerInstantiateSystem(MarkerContext& markers, ::Game::Marker::IMarkerViewController& views))
      : AMarkerSetUpSystem(markers), markers_(markers), views_(views) {}

 private:
  void SetUp(MarkerEntity& marker, const MarkerInfo& info) override {
    // A marker that is set up anew keeps the view it has; AddLink would otherwise meet a link that
    // is already there.
    if (marker.hasLink()) return;
    Views::Linkable::ILinkable& view = views_.CreateMarker(info);
    view.Link(&marker, markers_);
    // The link admits the marker to the distance, position and direction systems, whose groups all
    // require it.
    marker.AddLink(&view);
  }

  MarkerContext& markers_;
  ::Game::Marker::IMarkerViewController& views_;
};

class MarkerDistanceAddSystem final : public AMarkerSetUpSystem {
 public:
  INJECT(MarkerDistanceAddSystem(MarkerContext& markers)) : AMarkerSetUpSystem(markers) {}

 private:
  void SetUp(MarkerEntity& marker, const MarkerInfo& info) override {
    // The zero is a starting value. Having the component at all is what brings the marker into the
    // group of MarkerDistanceSystem, which fills in the real distance.
    if (info.Type == EMarkerType::Distance) marker.ReplaceDistance(0);
  }
};

class MarkerCircleSpriteSystem final : public AMarkerSetUpSystem {
 public:
  INJECT(MarkerCircleSpriteSystem(MarkerContext& markers, GameContext& game,
                                  ::Db::Icons::IIconsDatabase& icons))
      : AMarkerSetUpSystem(markers), game_(game), icons_(icons) {}

 private:
  // The first source that applies wins: the sprite of the info, the icon of its object type, then
  // the owner's enemy type, then the owner's object type. So a mark with neither sprite nor object
  // type, put on an enemy, shows the icon of that enemy. The owner may be gone by now, hence the
  // null checks; if nothing applies, the sprite is left as it was.
  void SetUp(MarkerEntity& marker, const MarkerInfo& info) override {
    if (info.Type != EMarkerType::Circle) return;
    const GameEntity* const owner = OwnerOf(marker, game_);
    if (info.Sprite)
      marker.ReplaceSprite(info.Sprite);
    else if (info.ObjectType != ::Db::EObjectType::None)
      marker.ReplaceSprite(icons_.GetIconObject(info.ObjectType));
    else if (owner && owner->hasEnemyType())
      marker.ReplaceSprite(icons_.GetIconObject(owner->enemyType().Value));
    else if (owner && owner->hasObjectType())
      marker.ReplaceSprite(icons_.GetIconObject(owner->objectType().Value));
  }

  GameContext& game_;
  ::Db::Icons::IIconsDatabase& icons_;
};

class MarkerDistanceSpriteSystem final : public AMarkerSetUpSystem {
 public:
  INJECT(MarkerDistanceSpriteSystem(MarkerContext& markers)) : AMarkerSetUpSystem(markers) {}

 private:
  void SetUp(MarkerEntity& marker, const MarkerInfo& info) override {
    // Unlike a circle, a distance marker does not fall back on an icon of its owner.
    if (info.Type == EMarkerType::Distance && info.Sprite) marker.ReplaceSprite(info.Sprite);
  }
};

class MarkerInQuestSystem final : public AMarkerSetUpSystem {
 public:
  INJECT(MarkerInQuestSystem(MarkerContext& markers)) : AMarkerSetUpSystem(markers) {}

 private:
  void SetUp(MarkerEntity& marker, const MarkerInfo& info) override {
    // The quest is optional in the info; without one the marker is left untouched.
    if (info.QuestUid) marker.ReplaceInQuest(*info.QuestUid);
  }
};

// --- requests

class SetMarkerVisibleSystem final : public ARequestSystem<MarkerEntity> {
 public:
  INJECT(SetMarkerVisibleSystem(MarkerContext& markers))
      : ARequestSystem(markers, MarkerMatcher::SetMarkerVisible()), markers_(markers) {}

 private:
  // The uid names the owner, not a marker, and all markers of that owner are switched. Without a
  // marker the request has no effect. Visibility is separate from isActive, which
  // MarkerPositionSystem sets, so a hidden marker is still moved along.
  void CarryOut(MarkerEntity& request) override {
    const auto& [owner, visible] = request.setMarkerVisible();
    for (MarkerEntity* marker : GetEntitiesWithOwner(markers_, owner)) marker->isVisible(visible);
  }

  MarkerContext& markers_;
};

class PressedMarkerSystem final : public AAddedSystem<MarkerEntity> {
 public:
  INJECT(PressedMarkerSystem(MarkerContext& markers, ActionContext& actions))
      : AAddedSystem(markers, MarkerMatcher::Pressed()), actions_(actions) {}

 private:
  // OnAdded reads the owner, so a pressed marker without one is passed over.
  bool Filter(MarkerEntity* marker) override { return AAddedSystem::Filter(marker) && marker->hasOwner(); }

  void OnAdded(MarkerEntity& marker) override {
    // Cleared at once, so that the next press adds the flag again and is noticed.
    marker.isPressed(false);
    // Replaces the target of an earlier press, if there is one.
    actions_.ReplaceLookTo(marker.owner().Uid, {});
  }

  ActionContext& actions_;
};

// --- following, late in the frame

class MarkerDistanceSystem final : public Implements<Interfaces::ILateSystem> {
 public:
  INJECT(MarkerDistanceSystem(GameContext& game, MarkerContext& markers))
      : game_(game), markers_(LiveMarkers(markers, MarkerMatcher::Distance(), MarkerMatcher::Link())) {}

  void Late() override {
    const GameEntity* const player = game_.playerEntity();
    // Without a player who has a position, the distances keep their last values.
    if (!player || !player->hasPosition()) return;
    // Replacing the distance leaves each marker in the group, so no copy is needed here.
    for (MarkerEntity* marker : markers_) {
      const GameEntity* const owner = OwnerOf(*marker, game_);
      // Measured to the owner itself, in units of the world; the offset in the marker's info is
      // not added, as it is for the position.
      if (owner && HasPlace(*owner))
        marker->ReplaceDistance(types::Distance(player->position().Value, GetPosition(*owner)));
    }
  }

 private:
  GameContext& game_;
  ecs::Group<MarkerEntity>& markers_;
};

// Writes positions in place and tells the views itself: by an event they would lag a frame behind the camera.
class MarkerPositionSystem final : public Implements<Interfaces::ILateSystem> {
 public:
  INJECT(MarkerPositionSystem(GameContext& game, MarkerContext& markers, IMarkerService& service))
      : game_(game), service_(service), markers_(LiveMarkers(markers, MarkerMatcher::Link())) {}

  // Places all markers first and tells the listeners afterwards, so that a listener that looks at
  // other markers finds them placed for this frame too. The copy keeps both loops on the same
  // markers, whatever the listeners do to the group.
  void Late() override {
    markers_.CopyTo(buffer_);
    for (MarkerEntity* marker : buffer_) {
      const GameEntity* const owner = OwnerOf(*marker, game_);
      // Such a marker stays where it is; RemoveMarkerIfNoOwnerSystem flags it.
      if (!owner) continue;
      // The info's offset is added in the world, before projection, whereas the marker's own
      // offset is added on the HUD by Lift.
      if (HasPlace(*owner)) Place(*marker, GetPosition(*owner) + marker->markerInfo().Value->Offset);
      // An owner without a place, for now, turns its marker inactive but does not remove it.
      marker->isActive(HasPlace(*owner));
    }
    for (MarkerEntity* marker : buffer_) TellListeners(*marker);
  }

 private:
  // Needs the rectangle of the view, so a linked marker must have its RectTransform by now.
  void Place(MarkerEntity& marker, const Vector3& worldPoint) {
    const types::Rect rectangle = marker.rectTransform().Value->rect();
    const auto [seen, isTargetFront] = service_.GetMarkerScreenPosition(worldPoint);
    const Vector3 point{seen.x, seen.y, 0};
    // Front means more than ahead of the camera: the marker must also fit on the canvas. A target
    // ahead but out of view therefore counts as not front, and its marker goes to the edge. The
    // fit is tested at the target's point, before the lift.
    marker.isFront(isTargetFront && service_.IsScreenOverlayPoint(rectangle, point));
    // A target seen at (100, 50) with a lift of 40 puts the marker at (100, 90). At the edge there
    // is no lift.
    marker.position().Value =
        marker.isFront() ? point + Lift(marker) : service_.ClampScreenPoint(rectangle, point);
  }

  // The offset is one of the canvas, which has units of its own.
  static Vector3 Lift(const MarkerEntity& marker) {
    const engine::SceneObject& view = marker.rectTransform().Value->object();
    // Transforming the point applies the view's rotation and scale as well as its position;
    // subtracting the position leaves the bare shift. With a scale of 0.5 and no rotation, 85
    // units become 42.5.
    return view.TransformPoint(Vector3::Up * marker.offset().Value) - view.position();
  }

  static void TellListeners(MarkerEntity& marker) {
    // A listener may remove itself, or the whole component, while it is being told. The component
    // and its size are therefore looked up anew at each step; a range-based loop could be left
    // with dangling iterators.
    for (std::size_t at = 0;
         marker.hasMarkerPositionListener() && at < marker.markerPositionListener().value.size(); ++at) {
      if (IMarkerPositionListener* listener = marker.markerPositionListener().value[at])
        listener->OnPosition(&marker, marker.position().Value);
    }
  }

  GameContext& game_;
  IMarkerService& service_;
  ecs::Group<MarkerEntity>& markers_;
  std::vector<MarkerEntity*> buffer_;
};

// Works out where a marker's pointer should aim. It reads the position and the flags that
// MarkerPositionSystem writes, so it belongs after that system.
class MarkerDirectionSystem final : public Implements<Interfaces::ILateSystem> {
 public:
  INJECT(MarkerDirectionSystem(MarkerContext& markers, ::Game::Models::Canvas::ICanvasHolder& canvas))
      : canvas_(canvas), markers_(LiveMarkers(markers, MarkerMatcher::Link())) {}

  void Late() override {
    const types::Rect canvas = canvas_.GetRect();
    const Vector2 centre{canvas.x + canvas.width / 2, canvas.y + canvas.height / 2};
    for (MarkerEntity* marker : markers_) {
      // An inactive marker keeps its last direction.
      if (!marker->isActive() || !marker->hasPosition()) continue;
      const Vector2 position{marker->position().Value.x, marker->position().Value.y};
      // In front, the marker floats above its owner and so points straight down. At the edge it
      // points outwards from the centre: with the centre at (0, 0), a marker at (300, 400) gets
      // (0.6, 0.8).
      marker->ReplaceDirection(marker->isFront() ? Vector2{0, -1} : (position - centre).Normalized());
    }
  }

 private:
  ::Game::Models::Canvas::ICanvasHolder& canvas_;
  ecs::Group<MarkerEntity>& markers_;
};

}  // namespace
}  // namespace Ecs::Marker

void Modules::Presentation::Markers::RegisterSystems(SystemRegistry& registry) {
  using namespace Ecs::Marker;
  // The three late systems stand together, with the position ahead of the direction that is
  // derived from it.
  registry.Add<AddMarkerSystem, RemoveMarkerSystem, MarkerInstantiateSystem, MarkerDistanceAddSystem,
               SetMarkerVisibleSystem, MarkerCircleSpriteSystem, MarkerDistanceSpriteSystem,
               MarkerInQuestSystem, MarkerDistanceSystem, MarkerPositionSystem, MarkerDirectionSystem,
               PressedMarkerSystem, RemoveMarkerIfNoOwnerSystem>();
}
