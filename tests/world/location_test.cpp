/*
 * Builds a game around a loaded scene. The constructor registers the systems and services, loads
 * the scene, finds its LocationView and offers that view to the game as the location view holder.
 * It does not start the game: a test can still change tables or add places to the view, and then
 * calls Start itself.
 */
#include "location_test.h"

#include "engine/content/scenes.h"
#include "engine/device/device.h"
#include "install_audio.h"
#include "presentation/audio/registration.h"
#include "presentation/effects/registration.h"
#include "presentation/linking/registration.h"
#include "presentation/module.h"
#include "ray_casts.h"
#include "ui/equipment_view.h"
#include "world/location/registration.h"
#include "world/match/registration.h"
#include "world/objects/registration.h"

namespace {

// Stands in for the equipment screen: it reports a fixed number of slots and an empty item for
// whichever slot is asked.
struct EquipmentScreen final : IEquipmentView {
  explicit EquipmentScreen(int slots) : slots(slots) {}
  int EquipmentSlotsCount() const override { return slots; }
  EquipmentSlotInfo GetItem(Db::Objects::EEquipmentType) const override { return {}; }

  int slots;
};

}  // namespace

LocationTest::LocationTest(const std::string& scene) {
  using namespace Modules::World;
  using namespace Modules::Presentation;

  makesPlayer = false;
  UseSurvival();
  UseInventory();
  Use(Location::RegisterSpawnSystems, Location::RegisterSetUp, Location::RegisterContainers,
      Location::RegisterResourceSystems, Location::RegisterEnemyPopulation, Location::RegisterReviveSystem,
      Objects::RegisterLifetimeSystems, Objects::RegisterAttachmentSystems);
  Use(Location::BindAiRespawnService, Location::BindHouseService, Match::BindGameStateService,
      Location::BindReviveServices, Objects::BindFactories, Objects::BindBacklight, Objects::BindPreviews,
      Objects::BindNoiseService);
  Use(Linking::BindSpawning, Effects::BindFxHelper, Audio::BindSoundFxHelper, BindPools, BindRayCasts,
      InstallAudio);
  Fake<IEquipmentView>(std::make_shared<EquipmentScreen>(EquipmentSlots));

  engine::Scenes& scenes = engine::Device::Current().scenes();
  // The scene is not there at once after Load, so the game is stepped until it can be found.
  scenes.Load(scene);
  while (!scenes.Find(scene)) Step();
  // The view is looked for on the last root of the scene, so a test scene has to keep its
  // LocationView there.
  view_ = scenes.Get(scene).roots().back()->Get<LocationView>();
  Fake<Ecs::Views::Linkable::Impl::Location::ILocationViewHolder>(view_);
}

std::vector<GameEntity*> LocationTest::All(const ecs::Matcher<GameEntity>& matcher) {
  std::vector<GameEntity*> found;
  // The matches are copied out, so the caller may change entities while going through the result.
  Game().GetGroup(matcher.NoneOf(GameMatcher::Destroyed())).CopyTo(found);
  return found;
}
