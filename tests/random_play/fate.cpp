/*
 * Plays chance in random runs of the game: it changes the network, ads and store, sends the player
 * to other apps, gives and takes items, and leads him to things worth trying. LetFateAct makes a
 * new Fate for each call, so whatever lasts from one call to the next is kept in the Stage, its
 * dice and the Hands. Act rolls for each event by itself. Some events change the game directly or
 * by request, others give Hands an errand of looks, presses and waits that is played later.
 * PreparePhone chooses between a debug and a release build.
 */
#include "fate.h"

#include <fmt/format.h>

#include "core/binding/resource_substitute.h"
#include "core/contexts.h"
#include "core/db/items/objects.h"
#include "core/db/tables/services.h"
#include "core/db/world/enemies.h"
#include "core/find_entities.h"
#include "core/generated/object_type_component.h"
#include "crafting/furniture_factory.h"
#include "engine/content/resources.h"
#include "engine/device/phone.h"
#include "engine/device/prefs.h"
#include "engine/objects/scene_object.h"
#include "engine/physics/colliders.h"
#include "game_model/generated/coins_component.h"
#include "game_model/generated/count_component.h"
#include "game_model/generated/enemy_type_component.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/game_matcher.h"
#include "game_model/generated/transform_component.h"
#include "game_model/generated/uid_component.h"
#include "inventory/container_entities.h"
#include "inventory/container_requests.h"
#include "inventory/container_service.h"
#include "inventory/generated/container_item_context.h"
#include "inventory/stacks.h"
#include "kits/ad_kit.h"
#include "kits/store.h"
#include "monetization/ads/ad_emulator_settings.h"
#include "survival/attribute_requests.h"
#include "survival/generated/attribute_action_context.h"
#include "survival/generated/attribute_context.h"
#include "survival/generated/health_component.h"
#include "world/game_entities.h"

namespace random_play {
namespace {

using Db::EObjectType;
using types::Vector3;

constexpr std::size_t MostEnemies = 12;
constexpr std::array Weapons{EObjectType::FightingAxe, EObjectType::WoodenSpear, EObjectType::Shotgun,
                             EObjectType::Ak47};
// The chest is listed twice, so it is drawn two times out of three.
constexpr std::array Furniture{EObjectType::Chest, EObjectType::Chest, EObjectType::Furnace};

Contexts& All() { return Contexts::sharedInstance(); }
GameEntity& Player() { return *All().game().playerEntity(); }

std::vector<Vector3> Floors() {
  std::vector<Vector3> floors;
  for (const GameEntity* piece : All().game().GetGroup(GameMatcher::Place())) {
    if (piece->objectType().Value == EObjectType::WoodenFloor) floors.push_back(GetPosition(*piece));
  }
  return floors;
}

class Fate {
 public:
  Fate(Stage& stage, Hands& hands) : stage_(stage), dice_(stage.dice), hands_(hands) {}

  // The order of the checks is the rule here. Events of the device can happen on any screen, gifts
  // and wounds need a player in a game, and whatever moves him or presses buttons waits until the
  // last errand is over. Building needs "Placement" on top and is therefore tried before the check
  // for a HUD that stands alone.
  void Act() {
    if (Every(20)) ChangeAds();
    if (Every(30)) ChangeStore();
    if (Every(45)) LeaveApp();
    if (!stage_.IsInGame() || !All().game().playerEntity()) return;

    if (Every(4)) GiveItem();
    if (Every(25)) ChangeCoins();
    // In the sandbox neither enemies nor changes of health are sent.
    if (!stage_.IsSandbox()) {
      if (Every(30)) SendEnemy();
      if (Every(25)) Wound();
    }
    if (hands_.HaveErrand()) return;
    if (stage_.game.HasOnTop("Placement") && Every(0.5f)) Build();
    if (!stage_.ShowsHudAlone()) return;
    if (Every(1)) MakeRoom();
    if (Every(0.3f)) Fight();
    // Swimming takes longer than a press.
    if (Every(Player().hasInWater() ? 5 : 0.7f)) GoToSomething();
    if (Every(20)) TakeOut(dice_.OneOf(Weapons), "PutOn");
    // Furniture cannot be placed without a floor, so a floor is taken out as long as there is
    // none.
    if (Every(6)) TakeOut(Floors().empty() ? EObjectType::WoodenFloor : dice_.OneOf(Furniture), "Placement");
    if (Every(5)) PutUpChest();
    if (Every(60)) hands_.Run({Press{"Button - Menu"}, Press{"Main menu"}});
  }

 private:
  // On average.
  bool Every(float seconds) { return dice_.Chance(1 / (30 * seconds)); }

  void ChangeAds() {
    using Libs::AdWrapper::EAdState;
    engine::Device& device = *stage_.device;
    device.phone().isReachable(dice_.Chance(0.8f));
    auto& kit = device.Part<kits::FakeAdKit>();
    kit.hasAds = dice_.Chance(0.9f);
    // The drawn index is cast to the enum, so the weights follow the order of its values. The
    // first ending comes in 3 of 6 cases, each other in 1 of 6.
    kit.ending = static_cast<kits::FakeAdKit::Ending>(dice_.ByWeight({3, 1, 1, 1}));
    for (const char* name : {"AdManagerEmulatorSettings", "InterstitialEmulatorSettings"}) {
      const auto emulator = device.resources().Load<Libs::AdWrapper::AdManagerEmulatorSettings>(name);
      emulator->adState = dice_.Chance(0.6f) ? EAdState::Complete : EAdState::Fail;
      // One delay in twenty is 25 seconds, far longer than the usual two at most.
      emulator->delayTimeS = dice_.Chance(0.05f) ? 25 : dice_.Between(0.0f, 2.0f);
    }
    stage_.Note("the network and the ads change");
  }

  void ChangeStore() {
    auto& store = stage_.device->Part<kits::FakeStore>();
    store.purchaseSeconds = dice_.Between(0.0f, 2.0f);
    // Cleared first, so that a failure lasts only until the next change unless it is drawn again.
    store.failure.reset();
    if (dice_.Chance(0.3f)) store.failure = dice_.OneOf(types::EnumValues<kits::PurchaseFailureReason>());
    // A late payment repeats an earlier purchase, so there must have been one.
    if (store.purchases.empty() || !dice_.Chance(0.3f)) return;
    store.AddPendingPurchase(dice_.OneOf(store.purchases));
    stage_.Count("late payments");
  }

  // For minutes or for days.
  void LeaveApp() {
    stage_.Count("visits to other apps");
    engine::Device& device = *stage_.device;
    // Focus goes before the pause and comes back after it. The clock moves in between, so the game
    // meets the whole absence as one jump when it wakes.
    device.SetFocused(false);
    device.SetPaused(true);
    // One visit in five may last up to 200,000 seconds, a little over two days; the others end
    // within 200 seconds.
    const float away = dice_.Between(0.0f, dice_.Chance(0.2f) ? 200'000.0f : 200.0f);
    device.clock().SetUtcNow(device.clock().UtcNow() + types::TimeSpan::FromSeconds(away));
    device.SetPaused(false);
    device.SetFocused(true);
  }

  void GiveItem() {
    using enum Db::Objects::ObjectGroupType;
    // Item stands twice among six entries and so comes up in a third of the draws, each other
    // group in a sixth.
    const auto group = dice_.OneOf(std::array{Item, Item, Consumable, Structure, Station, Tool});
    const auto kinds = stage_.project->Resolve<Db::Objects::IObjectsSettingBase>().GetObjectsByPredicate(
        [&](const auto& kind) { return kind.ObjectGroup == group; });
    const auto& kind = *dice_.OneOf(kinds);
    // From a single piece up to one full slot of this kind.
    Give(kind.type, dice_.Between(1, kind.MaxItemCountInSlot));
  }

  // The item's slot is pressed by the name of its type, and button then says what to do with it:
  // "PutOn" for weapons, "Placement" for what is to be built. Room is made first, because a full
  // bag might not take the item and the press would find nothing.
  void TakeOut(EObjectType type, const std::string& button) {
    MakeRoom();
    Give(type, 1);
    hands_.Run({Press{"Button - Inventory"}, Press{types::EnumName(type)}, Press{button},
                Press{"[CloseView] Button - Close"}});
  }

  void Give(EObjectType type, int count) {
    stage_.Note(fmt::format("he is given {} {}", count, types::EnumName(type)));
    // This makes a request, so the item is not yet in the bag when Give returns.
    CreateAddItemInContainer(
        All().containerAction(),
        {.ObjectType = type, .Count = count, .ContainerUid = GetInventoryUid(All().container())});
  }

  // Or the bag would be full for good.
  void MakeRoom() {
    using namespace Game::Models::Container;
    const Uid bag = GetInventoryUid(All().container());
    auto& containers = stage_.game->Resolve<IContainerService>();
    // A free slot has an index of 0 or more, so nothing is lost until the bag is full. Then each
    // stack goes whole with a chance of 0.3: of 20 stacks, 6 on average. It may happen that none
    // goes, and a later call tries again.
    if (containers.GetFreeSlotIndex(bag) >= 0) return;
    for (const ContainerItemEntity* stack : GetEntitiesWithInContainer(All().containerItem(), bag)) {
      if (!dice_.Chance(0.3f)) continue;
      stage_.Note("he loses " + types::EnumName(stack->objectType().Value));
      containers.RemoveItem(stack->objectType().Value, stack->count().Value, bag, {});
    }
  }

  void ChangeCoins() {
    // Either 100 more or all he has: with 250 coins the change is -250, which leaves 0 and never a
    // debt.
    const int change = dice_.Chance(0.5f) ? 100 : -All().attribute().playerEntity()->coins().Value;
    stage_.Note(fmt::format("his coins change by {}", change));
    All().attributeAction().CreateEntity()->AddChangeCoins({"Fate", {}}, Player().uid().Value, change);
  }

  void SendEnemy() {
    // The dead do not count towards the limit, so bodies that still lie about do not keep new
    // enemies away.
    const auto& living =
        All().game().GetGroup(GameMatcher::AllOf(GameMatcher::Ai()).NoneOf(GameMatcher::Dead()));
    if (living.size() >= MostEnemies || Player().hasInWater()) return;
    stage_.Note("an enemy comes");
    CreateAi(All().game(), dice_.OneOf(types::EnumValues<Db::Ai::EEnemyType>()),
             Around(GetPosition(Player()), 5));
  }

  // Behind any window, as hunger does.
  void Wound() {
    // Leans towards harm: of the range of 170, 110 are losses, so about two changes in three hurt
    // him, by up to 110.
    const float change = dice_.Between(-110.0f, 60.0f);
    stage_.Note(fmt::format("his health changes by {:.0f}", change));
    Ecs::AttributeAction::ChangeHealth(All().attributeAction(), Player().uid().Value, change);
  }

  void GoToSomething() {
    using Is = GameMatcher;
    // The weights below go by position, so a kind added here needs its weight at the same place.
    // They sum to 33: placed stations, last in the list, get 8 and containers 6. If there is
    // nothing of the drawn kind, this turn passes without an errand.
    const std::array<ecs::Matcher<GameEntity>, 12> kinds{
        Is::Loot(), Is::Resource(),      Is::DropContainer(), Is::Locked(),
        Is::Door(), Is::DoorLockModel(), Is::Station(),       Is::Place(),
        Is::Ai(),   Is::NoteModel(),     Is::Water(),         Is::AllOf(Is::Place(), Is::Station())};
    const auto& kind = kinds[dice_.ByWeight({2, 2, 6, 2, 1, 1, 3, 1, 2, 1, 4, 8})];
    std::vector<GameEntity*> things;
    for (GameEntity* thing : All().game().GetGroup(kind)) {
      // Without a transform there are no colliders to aim at.
      if (thing->hasTransform() && thing->transform().Value && !thing->isDead()) things.push_back(thing);
    }
    if (things.empty()) return;
    const GameEntity& thing = *dice_.OneOf(things);
    const auto colliders = thing.transform().Value->GetAllInChildren<engine::Collider>();
    if (colliders.empty()) return;

    const Vector3 place = GetPosition(thing);
    // Enemies are aimed at one unit above their position, other things at the middle of one of
    // their colliders, which may lie well off the thing's own position.
    const Vector3 point = thing.isAi() ? place + Vector3::Up : dice_.OneOf(colliders)->bounds().center;
    // He stands 1.2 away from the point he aims at, but at the height of the thing itself, so that
    // a high collider does not lift him into the air.
    GoTo(Around({point.x, place.y, point.z}, 1.2f), thing.transform().Value->name());
    if (thing.hasWater()) stage_.Count("swims");
    std::deque<Step> errand{Face{point}};
    // A second press would keep a container from opening after its search.
    for (int presses = thing.isDropContainer() ? 1 : dice_.Between(1, 6); presses > 0; --presses)
      errand.insert(errand.end(), {Press{"Button - Interact"},
                                   Wait{dice_.Between(0.0f, thing.isDropContainer() ? 8.0f : 1.0f)}});
    hands_.Run(std::move(errand));
  }

  // Deals with the first enemy that is alive and within 6, then returns, so one call starts at
  // most one fight. Without a weapon the errand is to put one on, and the blow waits for a later
  // call. An enemy with 80 health gets a change of -79 and keeps 1, so that a blow is still needed
  // to kill it.
  void Fight() {
    for (GameEntity* enemy : All().game().GetGroup(GameMatcher::Ai())) {
      const AttributeEntity* body = GetEntityWithUid(All().attribute(), enemy->uid().Value);
      if (!body || enemy->isDead() || enemy->isFakeDead()) continue;
      if (Distance(GetPosition(*enemy), GetPosition(Player())) > 6) continue;
      if (!FindEquippedItem(All().container(), All().containerItem(), Db::Objects::EEquipmentType::Weapon))
        return TakeOut(dice_.OneOf(Weapons), "PutOn");
      // So that a few blows can be the end of it.
      if (const float health = body->health().Value; health > 1)
        Ecs::AttributeAction::ChangeHealth(All().attributeAction(), enemy->uid().Value, 1 - health);
      // Or it would rise again several times.
      const auto& kind = stage_.project->Resolve<Db::Ai::IZombieSettingsBase>().Get(enemy->enemyType().Value);
      if (dice_.Chance(0.5f)) enemy->ReplaceAiWakeCount(static_cast<int>(kind.MaxWakeCount()));
      if (dice_.Chance(0.5f)) GoTo(Around(GetPosition(*enemy), 1), "an enemy");
      // Anywhere from low on the body to about head height, so that blows land in different
      // places.
      const Vector3 point = GetPosition(*enemy) + Vector3::Up * dice_.Between(0.3f, 1.6f);
      return hands_.Run({Face{point}, Press{"Button - Interact"}, Wait{0.6f}});
    }
  }

  // Furniture needs a floor and a steep look.
  void Build() {
    const std::vector<Vector3> floors = Floors();
    // With a floor at hand, seven tries in ten go there; the rest aim around a point up to 6 from
    // the origin.
    const bool isOnFloor = !floors.empty() && dice_.Chance(0.7f);
    const Vector3 middle = isOnFloor ? dice_.OneOf(floors) : Around({}, dice_.Between(0.0f, 6.0f));
    const Vector3 place = Around(middle, 1);
    GoTo(place + Vector3::Up * 0.3f, "a building site");
    // Goes one unit sideways to the middle and, on a floor, 1.4 down, which is about 54 degrees
    // below level. Elsewhere the drop of -0.5 to 1 gives anything from slightly upwards to 45
    // degrees down.
    const Vector3 look = middle - place + Vector3::Down * (isOnFloor ? 1.4f : dice_.Between(-0.5f, 1.0f));
    // The target is a hundred looks away, so the height of his eyes hardly changes the angle.
    hands_.Run({Face{place + look * 100}, Press{"Button - Interact"}});
  }

  // He seldom gets so far by himself before the game ends.
  void PutUpChest() {
    constexpr Db::Constructions::ConstructionPlace floor{-6, 0, 0}, chest{-7, 1, 0};
    for (const GameEntity* piece : All().game().GetGroup(GameMatcher::Place())) {
      // Any piece near the spot, such as the floor from an earlier call, stops a second building
      // there.
      if (Distance(GetPosition(*piece), {-3, 0, 0}) < 4) return;
    }
    stage_.Note("a chest is put up");
    const GameEntity& site = *All().game().GetGroup(GameMatcher::ConstructionContainer()).entities().First();
    auto& factory = stage_.game->Resolve<Game::Models::Constructions::IFurnitureFactory>();
    // The floor goes first, since the chest needs one.
    factory.Create(site, EObjectType::WoodenFloor, floor, {});
    factory.Create(site, EObjectType::Chest, chest, {});
  }

  void GoTo(const Vector3& place, const std::string& name) {
    stage_.Note(fmt::format("he is taken to {} at {}", name, place.ToString()));
    // Sets the position outright instead of letting him walk, a little above the ground so that he
    // does not start inside it.
    Player().transform().Value->position(place + Vector3::Up * 0.3f);
  }

  Vector3 Around(const Vector3& point, float distance) {
    // Turns a forward vector about the vertical axis by a random angle. The result is exactly
    // distance away, not merely within it, and at the same height as point.
    return point +
           types::Quaternion::FromEuler({0, dice_.Between(0.0f, 360.0f), 0}) * Vector3::Forward * distance;
  }

  Stage& stage_;
  Dice& dice_;
  Hands& hands_;
};

}  // namespace

// Half of the runs return early and keep the debug build. The others put the release settings in
// place of the resource bound for IBuildSetting, so this has to happen before the game reads them.
void PreparePhone(Stage& stage) {
  using namespace Db::BuildSetting;
  engine::Device& device = *stage.device;
  // Debug builds emulate ads; the others use the ad kit, and ask for consent in Europe.
  if (stage.dice.Chance(0.5f)) return;
  stage.Count("starts of a release build");
  DiUtil::Test::Extensions::ResourceSubstitute::AddSubstitute<IBuildSetting>(
      device.resources().Load<Impls::BuildSetting>("ReleaseBuildSetting"));
  // Stores an answer about the region, inside or outside the EU at even odds, stamped with the
  // device's own clock so that it is fresh when the game looks at it.
  device.prefs().SetText("GeoLoc",
                         fmt::format(R"({{"geoplugin_inEU": {}, "ts": {}}})", stage.dice.Between(0, 1),
                                     device.clock().UtcNow().ToUnixSeconds()));
}

void LetFateAct(Stage& stage, Hands& hands) { Fate(stage, hands).Act(); }

}  // namespace random_play
