/*
 * Plays the real game under load: a village full of objects, a crowd of enemies kept at its
 * number, and a player steered by touch. The constructor of Game starts the match, arms the player
 * and scatters the objects, and only then makes the horde, the fingers and the collectors of
 * blows, so that the preparation does not count as deeds. Play repeats PlayFrame, which tends the
 * player and the horde, steers, calls the given step and adds up what came of it. The player's
 * death or a logged warning or error ends the run with an exception.
 */
#include "crowded_village.h"

#include <algorithm>
#include <cmath>
#include <deque>

#include "actions/action_requests.h"
#include "actions/generated/action_context.h"
#include "composition/game_classes.h"
#include "core/find_entities.h"
#include "core/loop/main_bootstrap.h"
#include "ecs/collector.h"
#include "engine/canvas/pointer.h"
#include "engine/device/device.h"
#include "engine/rendering/camera.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/game_matcher.h"
#include "game_model/generated/max_durability_component.h"
#include "game_model/generated/transform_component.h"
#include "game_model/generated/uid_component.h"
#include "inject/context.h"
#include "inventory/container_destroy_service.h"
#include "inventory/container_entities.h"
#include "inventory/container_requests.h"
#include "inventory/generated/container_item_context.h"
#include "project_root.h"
#include "scenarios/harness/fresh_process.h"
#include "survival/generated/attribute_context.h"
#include "touch_screen/finger.h"
#include "world/game_entities.h"
#include "world/location/respawn_services.h"
#include "world/object_service.h"

namespace {

using Core::Models::MatchMode::EMatchMode;
using Db::EObjectType;
using types::Vector2;
using types::Vector3;

// He walks for one turn and fights for the next.
constexpr int TurnSeconds = 10;
constexpr int CorpseSeconds = 5;
// More than all enemies together deal in a second.
constexpr float PlayerHealth = 5000;

Contexts& All() { return Contexts::sharedInstance(); }
GameEntity& Player() { return *All().game().playerEntity(); }
// Drops the height, so that lengths and angles are taken on the ground alone.
Vector3 Level(const Vector3& vector) { return {vector.x, 0, vector.z}; }

template <class Service>
Service& Resolve() {
  // Usable only once the first scene has brought up its GameContext, which is after Start.
  return inject::SceneContext::Find("GameContext")->container()->Resolve<Service>();
}

// A straight way on level ground.
struct Walk {
  Vector3 from, to;

  static Walk On(CrowdedVillage::Ground ground) {
    // The street gives 48 metres to walk, the house only 4.
    if (ground == CrowdedVillage::Ground::Street) return {{0, 0, 2}, {0, 0, 50}};
    return {{11.6f, 0, 24}, {11.6f, 0, 28}};
  }
  // Relies on from.z being less than to.z, as On returns them. Steer swaps the ends later, so this
  // is asked before play begins.
  bool Passes(const Vector3& place) const {
    constexpr float Margin = 4;
    return std::abs(place.x - from.x) < Margin && place.z > from.z - Margin && place.z < to.z + Margin;
  }
};

// Three metres apart all over the land, half of them loot, and made as the location makes its own.
void Scatter(const Walk& keptFree) {
  constexpr EObjectType Kinds[] = {EObjectType::Tree,  EObjectType::Plank, EObjectType::StoneBoulder,
                                   EObjectType::Stone, EObjectType::Plant, EObjectType::Rope};
  // Columns run from x = -78 to 78 and rows go up from z = 0: spot 0 is at (-78, 0) and spot 53 at
  // (-78, 3).
  constexpr int InARow = 53;
  constexpr float RespawnSeconds = 300;
  // The scattered objects belong to the location, which is the one entity with an enemy count.
  const Uid location = All().game().GetGroup(GameMatcher::EnemyCount()).RequireSingle()->uid().Value;
  for (int spot = 0, made = 0; made < CrowdedVillage::Objects; ++spot) {
    const Vector3 place =
        Vector3{static_cast<float>(spot % InARow - InARow / 2), 0, static_cast<float>(spot / InARow)} * 3;
    // A spot on the way uses up no object, so the full number is still made, only further out.
    if (keptFree.Passes(place)) continue;
    GameEntity& object =
        *Resolve<Game::Services::IObjectService>().SpawnLoot(Kinds[made++ % std::size(Kinds)], place);
    object.AddOwner(location);
    object.isCanBeInteracted(true);
    object.isLoot(!object.isResource());
    // Loot is finished here. Resources also get what they need to grow again at the same place.
    if (object.isLoot()) continue;
    object.AddInitialPosition(place);
    object.AddRespawnTime(RespawnSeconds);
    All().action().CreateEntity()->AddRespawnResource(object.uid().Value);
  }
}

// One on the stick, one on the touch pad and one for the interact button.
class Fingers {
 public:
  explicit Fingers(engine::Device& device) : device_(device), pointers_(device.Part<engine::Pointers>()) {}

  // False while a window is in the way, as a corpse's is after a blow at it; they close that first.
  bool TakeHold() {
    // The window decides what happens: once it is gone both fingers go down, when one appears they
    // are lifted, and on the frames after that the close button is tapped until it has gone.
    const bool isFree = !All().game().isWindowOpened();
    if (isFree && !holds_) {
      // Without a stick or a touch pad on the screen, value() throws and the run ends.
      pointers_.Press(stick_ = PointOf("Stick").value(), OnStick);
      pointers_.Press(pad_ = PointOf("TouchpadView").value(), OnPad);
      // The button may not be on the screen at this moment. Its last known point is then kept.
      button_ = PointOf("Button - Interact").value_or(button_);
    } else if (!isFree && holds_) {
      pointers_.Release(OnStick);
      pointers_.Release(OnPad);
    } else if (!isFree) {
      if (const auto close = PointOf("Close")) Tap(*close);
    }
    return holds_ = isFree;
  }

  // Measured from where the finger went down, so a false argument brings the stick back to rest.
  void Walk(bool forward) { pointers_.Move(stick_ + Vector2{0, forward ? 200.f : 0.f}, OnStick); }

  // A part of the way, since the camera follows a frame late.
  void TurnTowards(const Vector3& point) {
    constexpr float PixelsPerDegree = 3;
    const engine::SceneObject& eye = engine::Camera::Main()->object();
    const Vector3 way = point - eye.position();
    // First the turn to the side, then the tilt, which is positive when the point is higher than
    // the gaze. With a level gaze at 90 degrees from up and a point at 80, the finger goes 10 * 3
    // = 30 pixels up.
    const Vector2 degrees{SignedAngle(Level(eye.forward()), Level(way), Vector3::Up),
                          Angle(Vector3::Up, eye.forward()) - Angle(Vector3::Up, way)};
    // The finger goes on from where it last was. It returns to the middle of the pad only when
    // TakeHold presses again.
    pointers_.Move(pad_ = pad_ + degrees * PixelsPerDegree, OnPad);
  }

  void Interact() { Tap(button_); }

 private:
  enum { OnStick, OnPad, OnButton };

  std::optional<Vector2> PointOf(std::string_view nameEnd) {
    // The first reachable control whose name ends this way wins.
    for (const touch_screen::Control& control : touch_screen::Look(device_).Reachable()) {
      if (control.name.ends_with(nameEnd)) return control.point;
    }
    return std::nullopt;
  }

  void Tap(const Vector2& point) {
    // Pressed and released before the device steps again, with a finger of its own, so that the
    // stick and the pad stay held.
    pointers_.Press(point, OnButton);
    pointers_.Release(OnButton);
  }

  engine::Device& device_;
  engine::Pointers& pointers_;
  bool holds_ = false;
  Vector2 stick_, pad_, button_;
};

// Keeps the enemies at their number.
class Horde {
 public:
  // Gives how many were killed since the last frame.
  int Replenish(int frame) {
    // Read before the collector is cleared below, or the kills would be lost.
    const auto killed = static_cast<int>(died_.count());
    for (const GameEntity* enemy : died_.entities())
      corpses_.push_back({enemy->uid().Value, frame + CorpseSeconds * CrowdedVillage::FramesPerSecond});
    died_.ClearCollectedEntities();
    // Every corpse waits equally long, so the queue is in order of time and only its front needs a
    // look. One killed at frame 100 is cleared away at frame 250.
    for (; !corpses_.empty() && corpses_.front().lastFrame <= frame; corpses_.pop_front())
      ClearAway(corpses_.front().uid);
    while (living_.size() < CrowdedVillage::Enemies) Spawn();
    return killed;
  }

  // Of those that stand; null when there is none.
  const GameEntity* Nearest() const {
    const auto distance = [player = GetPosition(Player())](const GameEntity* enemy) {
      return Distance(GetPosition(*enemy), player);
    };
    const GameEntity* nearest = nullptr;
    for (const GameEntity* enemy : living_) {
      // An enemy that only seems dead still belongs to the living group, so it has to be left out
      // here.
      if (!enemy->isFakeDead() && (!nearest || distance(enemy) < distance(nearest))) nearest = enemy;
    }
    return nearest;
  }

  // Only who has a body in the scene and a tree to decide by.
  void Count(CrowdedVillage::Deeds& deeds) const {
    constexpr float NearMetres = 15;
    const Vector3 player = GetPosition(Player());
    for (const GameEntity* enemy : living_) {
      if (!enemy->hasTransform() || !enemy->hasBTree()) continue;
      ++deeds.living;
      // The condition adds 1 or 0.
      deeds.near += !enemy->isFakeDead() && Distance(GetPosition(*enemy), player) < NearMetres;
    }
  }

  // A crowd would hem the player in, so who bars his way is put behind him.
  void MakeWay(const Vector3& goal) const {
    const Vector3 player = GetPosition(Player()), ahead = Level(goal - player).Normalized();
    for (GameEntity* enemy : living_) {
      // Whoever is within a metre of a point 0.6 metres ahead goes 4 metres behind. For a player
      // at z = 10 walking towards z = 50, that is around z = 10.6 and then z = 6. Membership of
      // the group does not depend on the position, so it can be walked meanwhile.
      if (Level(GetPosition(*enemy) - player - ahead * 0.6f).Length() < 1)
        enemy->ReplacePosition(player - ahead * 4);
    }
  }

  // Who has lost the player takes up the chase again.
  void Rouse() const {
    for (GameEntity* enemy : living_) {
      if (!enemy->hasTarget() && !enemy->isFakeDead()) enemy->AddTarget(Player().uid().Value);
    }
  }

 private:
  struct Corpse {
    Uid uid;
    int lastFrame;
  };

  void Spawn() {
    constexpr float Metres = 10;
    // One radian further for each enemy, which spreads them all round the player: the first at (0,
    // 10), the second at about (8.4, 5.4).
    const auto angle = static_cast<float>(spawned_);
    const Vector3 place =
        Level(GetPosition(Player())) + Vector3{std::sin(angle), 0, std::cos(angle)} * Metres;
    // Takes the three kinds of enemy in turn.
    CreateAi(game_, Db::Ai::EEnemyType{spawned_++ % 3}, place);
  }

  void ClearAway(Uid corpse) {
    // A copy, since destroying containers changes the set of entities with this owner.
    for (GameEntity* loot : ecs::Copy(GetEntitiesWithOwner(game_, corpse))) {
      if (loot->isDropContainer())
        Resolve<Game::Models::Container::IContainerDestroyService>().DestroyContainer(*loot);
    }
    // The game may have removed the body by itself in the meantime.
    if (GameEntity* body = GetEntityWithUid(game_, corpse)) body->isDestroyed(true);
  }

  // Must stay first, since the group and the collector below are initialised from it.
  GameContext& game_ = All().game();
  const ecs::Group<GameEntity>& living_ =
      game_.GetGroup(GameMatcher::Ai().NoneOf(GameMatcher::Dead(), GameMatcher::Destroyed()));
  ecs::Collector<GameEntity> died_{game_, GameMatcher::Dead().Added()};
  std::deque<Corpse> corpses_;
  int spawned_ = 0;
};

// Empties the collector as it counts, so that no blow is added twice.
int Take(ecs::Collector<GameEntity>& collector) {
  const auto count = static_cast<int>(collector.count());
  collector.ClearCollectedEntities();
  return count;
}

}  // namespace

class CrowdedVillage::Game {
 public:
  explicit Game(const Setting& setting) : walk_(Walk::On(setting.ground)) {
    Start(setting.mode);
    Arm(setting);
    Player().transform().Value->position(walk_.from + Vector3::Up * 0.5f);
    Scatter(walk_);
    // Gives the game a second to take in the new objects before the surfaces are baked around
    // them.
    Wait(1);
    Ecs::Action::RebakeAllSurfaces(All().action(), GetPosition(Player()));
    if (setting.mode == EMatchMode::Regular) {
      // Only the regular match has a horde. It starts empty and fills up to its number in the
      // first PlayFrame.
      Resolve<::Game::Services::IAiRespawnService>().DestroyAll();
      horde_.emplace();
    }
    fingers_.emplace(device);
    blows_.emplace(All().game(), GameMatcher::PlayerExecuteAttack().Added());
    enemyBlows_.emplace(All().game(), GameMatcher::AiAttacking().Added());
  }

  void PlayFrame(const std::function<void()>& step) {
    if (frame_ % FramesPerSecond == 0) Nurse();
    if (horde_) deeds.kills += horde_->Replenish(frame_);
    if (horde_ && frame_ % (TurnSeconds * FramesPerSecond) == 0) horde_->Rouse();
    if (fingers_->TakeHold()) Steer();
    // Taken right before the step, so that only the way made within it counts.
    const Vector3 before = GetPosition(Player());
    step();
    ++frame_;
    ++deeds.frames;
    // Counted after the step, since an enemy spawned just before it may still lack a body or a
    // tree.
    if (horde_) horde_->Count(deeds);
    deeds.metres += Level(GetPosition(Player()) - before).Length();
    deeds.blows += Take(*blows_);
    deeds.enemyBlows += Take(*enemyBlows_);
    if (Player().isPlayerDead()) throw types::InvalidOperationError("The player has died");
    if (!trouble_.empty()) throw types::InvalidOperationError("The game has logged: " + trouble_);
  }

 private:
  const FreshProcess process_;
  std::string trouble_;
  // Keeps only the first message, as later ones often follow from it. It is declared before the
  // device, so that it also hears what is logged while the device starts.
  const types::Log::Listening listening_ = types::Log::Listen([this](const types::LogEntry& entry) {
    if (entry.kind != types::LogKind::Log && trouble_.empty()) trouble_ = entry.message;
  });

 public:
  engine::Device device{{.content = ShippedContent()}};
  Deeds deeds;

 private:
  void Wait(int seconds) {
    // Steps the device without PlayFrame, so neither the frame number nor the deeds move on.
    for (int frame = 0; frame < seconds * FramesPerSecond; ++frame) device.Step();
  }

  void Start(EMatchMode mode) {
    LoadFirstScene(device);
    // The project context may take some frames to appear. The mode is set as soon as it does,
    // before the seconds in which the match gets going.
    for (int frame = 0; frame < FramesPerSecond && !inject::ProjectContext::Find(); ++frame) device.Step();
    if (const inject::Context* project = inject::ProjectContext::Find())
      project->container()->Resolve<Core::Models::MatchMode::IMatchModeService>().SetMode(mode);
    Wait(4);
    if (!All().game().playerEntity())
      throw types::InvalidOperationError("The game did not start: " + trouble_);
  }

  void Arm(const Setting& setting) {
    const EObjectType weapon = setting.weapon;
    // The regular match already hands out the bat, so only other weapons and other modes need a
    // request.
    const bool isInStartKit = setting.mode == EMatchMode::Regular && weapon == EObjectType::BaseballBat;
    if (!isInStartKit)
      CreateAddItemInContainer(All().containerAction(), {weapon, 1, GetInventoryUid(All().container())});
    Wait(1);
    touch_screen::Finger finger(device);
    // The weapon is put on as a player would do it, by taps in the inventory. Each window gets a
    // second to follow.
    const std::string controls[] = {"Inventory", types::EnumName(weapon), "Button - PutOn", "Button - Close"};
    for (const std::string& control : controls) {
      finger.Do("tap \"" + control + "\"");
      Wait(1);
    }
  }

  void Nurse() {
    AttributeEntity& body = *All().attribute().playerEntity();
    // The maxima are raised first, so that the health is at no time above them.
    body.ReplacePermanentMaxHealth(PlayerHealth);
    body.ReplaceActiveMaxHealth(PlayerHealth);
    body.ReplaceHealth(PlayerHealth);
    for (ContainerItemEntity* item : All().containerItem().entities()) {
      if (item->hasMaxDurability()) item->ReplaceDurability(item->maxDurability().Value);
    }
  }

  void Steer() {
    constexpr int FramesBetweenPresses = 6;
    constexpr float ChestHeight = 1.3f;
    // With 300 frames to a turn, frames 0 to 299 are for walking and 300 to 599 for fighting.
    const bool fights = frame_ / (TurnSeconds * FramesPerSecond) % 2 == 1;
    // Null while he walks, in the sandbox, or when no enemy stands. He then looks towards the end
    // of his way.
    const GameEntity* const foe = fights && horde_ ? horde_->Nearest() : nullptr;
    if (Level(walk_.to - GetPosition(Player())).Length() < 1.5f) std::swap(walk_.from, walk_.to);
    if (!fights && horde_) horde_->MakeWay(walk_.to);
    fingers_->Walk(!fights);
    fingers_->TurnTowards((foe ? GetPosition(*foe) : walk_.to) + Vector3::Up * ChestHeight);
    // Every sixth frame makes five presses a second.
    if (fights && frame_ % FramesBetweenPresses == 0) fingers_->Interact();
  }

  Walk walk_;
  int frame_ = 0;
  // These point into the device and the game, so they are declared after the device and destroyed
  // before it.
  std::optional<Fingers> fingers_;
  std::optional<Horde> horde_;
  std::optional<ecs::Collector<GameEntity>> blows_, enemyBlows_;
};

CrowdedVillage::CrowdedVillage(const Setting& setting) {
  RegisterGameClasses();
  game_ = std::make_unique<Game>(setting);
}

// Defined here because the unique_ptr needs the complete Game to delete it.
CrowdedVillage::~CrowdedVillage() = default;

void CrowdedVillage::Play(int seconds, const std::function<void()>& step) {
  for (int frame = 0; frame < seconds * FramesPerSecond; ++frame) game_->PlayFrame(step);
}

void CrowdedVillage::Play(int seconds) {
  Play(seconds, [this] { device().Step(); });
}

CrowdedVillage::Deeds CrowdedVillage::TakeDeeds() { return std::exchange(game_->deeds, {}); }

int CrowdedVillage::CountObjects() const {
  return static_cast<int>(std::ranges::count_if(All().game().entities(), [](const GameEntity* entity) {
    return entity->hasTransform() && (entity->isLoot() || entity->isResource());
  }));
}

engine::Device& CrowdedVillage::device() { return game_->device; }
// Throws std::bad_cast if the scene is run by another bootstrap.
MainBootstrap& CrowdedVillage::loop() { return dynamic_cast<MainBootstrap&>(Resolve<IBootstrap>()); }
