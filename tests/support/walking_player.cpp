/*
 * Puts a player into the rules who is steered by touches on the screen, as a user would do it. The
 * constructor and UseInteractions only register systems, bindings and fakes, so both must come
 * before Start, which composes the rules, lays the ground, makes the cameras and shows the
 * controls. HoldStick, Swipe and Tap only move fingers; the test has to step the rules before it
 * looks at Position, Body or Camera. Windows that are opened or left are noted in hud_.
 */
#include "walking_player.h"

#include "actions/module.h"
#include "core/db/items/weapons.h"
#include "core/uid_generator.h"
#include "engine/animation/animator.h"
#include "engine/canvas/canvas.h"
#include "engine/device/device.h"
#include "engine/objects/instantiate.h"
#include "engine/objects/layers.h"
#include "engine/physics/colliders.h"
#include "game_canvas.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/position_component.h"
#include "game_model/generated/transform_component.h"
#include "install_audio.h"
#include "presentation/cameras/scene_cameras.h"
#include "presentation/linking/registration.h"
#include "presentation/module.h"
#include "ui/input/input_views.h"
#include "ui/weapon_crosshair_handler.h"
#include "windows/binding.h"
#include "world/game_entities.h"
#include "world/match/registration.h"
#include "world/module.h"
#include "world/objects/registration.h"
#include "world/player/registration.h"

namespace {

using SimpleUi::EWindowLayer;
using types::Vector2;
using types::Vector3;

// The stick and the pad have a finger each, so the player can look around while he walks.
constexpr int StickFinger = 0;
constexpr int PadFinger = 1;
// Screen points that have to lie on the views of BindControls, or the touches miss them.
constexpr Vector2 OnStick{300, 250};
constexpr Vector2 OnPad{1400, 500};
// How many pixels the finger moves for a tilt of length 1.
constexpr float RingRadius = 120;

// Fills the contract for the interaction systems without drawing anything.
struct NoCrosshair final : Game::Ui::Interact::IWeaponCrosshairHandler {
  void Initialize(Game::Ui::Interact::InteractView&) override {}
  void OnShoot() override {}
  void OnHit() override {}
};

engine::Pointers& Fingers() { return engine::Device::Current().Part<engine::Pointers>(); }

void BindControls(inject::Container& container) {
  // The UI camera holder must get the camera of the same canvas that carries the views.
  engine::SceneObject& canvas = MakeGameCanvas();
  container.BindInterfaces<Game::Models::Camera::Impl::UiCameraHolder>()
      .WithArguments(canvas.Get<engine::Canvas>()->worldCamera())
      .Single();
  SimpleUi::BindViews(container, canvas, {"MoveView", "TouchpadView"});
  SimpleUi::BindUiSignals(container, EWindowLayer::Local);
}

}  // namespace

WalkingPlayer::WalkingPlayer(RunningRules& rules) : rules_(rules) {
  namespace Presentation = Modules::Presentation;
  rules.UseSurvival();
  rules.UseInventory();
  rules.Use(Modules::Actions::RegisterInputSystems, Modules::World::RegisterPlayerSystems,
            Presentation::Linking::RegisterSystems);
  rules.Use(BindControls, InstallAudio, Modules::World::Match::BindInGameSettings,
            Modules::World::Objects::BindBacklight, Modules::World::Player::BindMoveService,
            Presentation::BindGameServices, Presentation::BindPools);
  // One object answers for all three contracts, so a test finds what they were told in one place.
  rules.Fake<ISwimController>(hud_);
  rules.Fake<IStealthModeController>(hud_);
  rules.Fake<IDamageOverlay>(hud_);
}

// Must be called before Start, since Use and LeaveOut throw once the rules are composed.
void WalkingPlayer::UseInteractions() {
  using namespace Modules;
  rules_.Use(Actions::RegisterInteractionSystems, World::Objects::RegisterNoiseSystems,
             World::Objects::RegisterLifetimeSystems, World::Objects::RegisterAttachmentSystems);
  rules_.Use(Actions::BindGameServices, World::Objects::BindNoiseService, World::Objects::BindFactories,
             World::Objects::BindPreviews);
  rules_.Fake<Game::Ui::Interact::IWeaponCrosshairHandler>(std::make_shared<NoCrosshair>());
  // Nobody would take their requests.
  rules_.LeaveOut("AddSpriteFromMarkerForInteractingObjectSystem");
  rules_.LeaveOut("RemoveSpriteFromMarkerForInteractingObjectSystem");
}

void WalkingPlayer::Start() {
  // Comes first because the contexts' entities, the signals and the view controllers below need
  // the composed container. No frame has run yet, so the systems find the ground, cameras and game
  // mode in place at their first one.
  rules_.Compose();
  // With its centre at -1 and a height of 2, its top lies at height 0; it reaches 200 to each
  // side.
  Block({0, -1, 0}, {400, 2, 400}, "Ground").name("Ground");
  GameContext& game = rules_.contexts().game();
  CreateCamera(game);
  CreateVirtualCamera(game);
  game.SetGameMode(Game::Models::GameMode::Game);

  inject::SignalBus& signals = rules_.GameScene().signals();
  // Subscribed before the first frame, so windows opened during it are noted too. Openings and
  // "back" share one list, which keeps their order.
  signals.Subscribe<SimpleUi::SignalOpenWindow>(
      [hud = hud_](const SimpleUi::SignalOpenWindow& open) { hud->windows.push_back(open.Name); },
      EWindowLayer::Local);
  signals.Subscribe<SimpleUi::SignalBackWindow>(
      [hud = hud_](const SimpleUi::SignalBackWindow&) { hud->windows.push_back("back"); },
      EWindowLayer::Local);
  rules_.Get<Game::Ui::Input::MoveViewController>().Show();
  rules_.Get<Game::Ui::Input::TouchpadViewController>().Show();
  // The first of these frames also runs the initialise steps, so Start of the rules is not needed.
  rules_.Step(4);
}

void WalkingPlayer::HoldStick(Vector2 tilt) {
  // Presses only when the finger is not down yet; later calls drag the same finger, as a second
  // press would start a new touch.
  if (!std::exchange(holdsStick_, true)) Fingers().Press(OnStick, StickFinger);
  // Measured from the middle, not from the last place: a tilt of {0.5, 0} puts the finger at {360,
  // 250}.
  Fingers().Move(OnStick + tilt * RingRadius, StickFinger);
}

void WalkingPlayer::ReleaseStick() {
  // Does nothing when the stick is not held, so it may be called twice.
  if (std::exchange(holdsStick_, false)) Fingers().Release(StickFinger);
}

// The way is in pixels. No frame passes between press and release, so the whole swipe falls
// between two steps.
void WalkingPlayer::Swipe(Vector2 way) {
  Fingers().Press(OnPad, PadFinger);
  Fingers().Move(OnPad + way, PadFinger);
  Fingers().Release(PadFinger);
}

void WalkingPlayer::Tap(Vector2 pixel) {
  Fingers().Press(pixel, PadFinger);
  Fingers().Release(PadFinger);
}

engine::SceneObject& WalkingPlayer::Block(Vector3 center, Vector3 size, const char* layer) {
  engine::SceneObject& block = *engine::SceneObject::Create("Block");
  block.layer(engine::Layers::Index(layer));
  block.position(center);
  block.Add<engine::BoxCollider>().size(size);
  return block;
}

// Makes an item entity and puts it in the player's hands by its Uid, so the item has to carry that
// Uid before the player refers to it.
GameEntity& WalkingPlayer::Hold(Db::EObjectType type) {
  const auto& weapons = rules_.Get<Db::Weapons::IWeaponBase>();
  const Uid uid = UidGenerator::Next();
  GameEntity& item = *rules_.contexts().game().CreateEntity();
  item.AddUid(uid);
  item.AddObjectType(type);
  // Weapons point to their entry in the weapon table; anything else counts as a tool.
  if (weapons.IsWeapon(type))
    item.AddWeapon(&weapons.Get(type));
  else
    item.isTool(true);
  item.isEquipped(true);
  item.isInstantiate(true);
  rules_.Player().ReplaceItemInHands(uid);
  // Gives the systems a frame to take up the new item before the test goes on.
  rules_.Step();
  return item;
}

// Read from the position component, while Body gives the object in the scene.
Vector3 WalkingPlayer::Position() { return rules_.Player().position().Value; }

engine::SceneObject& WalkingPlayer::Body() { return *rules_.Player().transform().Value; }

engine::SceneObject& WalkingPlayer::Camera() {
  return *rules_.contexts().game().cameraEntity()->transform().Value;
}

// Looked up anew at each call, so it follows a change of body.
engine::Animator& WalkingPlayer::Animator() { return *Body().GetInChildren<engine::Animator>(); }
