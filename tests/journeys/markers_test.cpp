/*
 * Places marked entities relative to the camera and checks the markers the HUD gives them: where
 * they float, which way they point, what they show and when they go. A test changes the owner's
 * components, plays a few frames and then reads the marker view or the marker entity linked to
 * that owner. Positions are turned into world space when they are set, so they do not follow a
 * camera that moves later.
 */
#include <cmath>

#include "core/db/presentation/icons.h"
#include "core/db/presentation/marker.h"
#include "core/find_entities.h"
#include "core/uid_generator.h"
#include "game_model/generated/game_matcher.h"
#include "game_model/generated/position_component.h"
#include "game_model/generated/uid_component.h"
#include "played_game.h"
#include "presentation/camera_holders.h"
#include "presentation/generated/in_quest_component.h"
#include "presentation/generated/marker_context.h"
#include "ui/markers/marker_views.h"
#include "world/game_entities.h"

namespace {

using namespace Game::Marker::Views;
using Db::Marker::EMarkerType;
using Db::Marker::MarkerInfo;
using types::Vector3;

class Markers : public PlayedGame {
 protected:
  // Without notes, which have markers of their own.
  void Begin(const engine::DeviceSettings& settings = {}) {
    StartGame(settings);
    Play(1);
    // With the notes gone, the test's own marker is the first in its collection, which the tests
    // rely on when they take element 0.
    for (GameEntity* note : World().GetGroup(GameMatcher::Note())) note->isDestroyed(true);
    Play(0.1);
  }

  static engine::SceneObject& Eye() {
    return GameScene().Resolve<Game::Models::Camera::IPlayerCameraHolder>().GetCamera()->object();
  }
  static Game::Marker::Impls::MarkerView& View() {
    return GameScene().Resolve<Game::Marker::Impls::MarkerView>();
  }
  static ecs::Entities<MarkerEntity> Of(const GameEntity& owner) {
    return GetEntitiesWithOwner(Contexts::sharedInstance().marker(), owner.uid().Value);
  }

  // The place is given as the camera sees it.
  GameEntity& Marked(const MarkerInfo& info, const Vector3& place) {
    // The mark is added after the position, and the frames played here let the marker come into
    // being before the caller looks for it. The world keeps the entity.
    GameEntity& owner = *CreateWithUid(World());
    owner.AddPosition(Eye().TransformPoint(place));
    owner.AddMarked(std::make_shared<MarkerInfo>(info));
    Play(0.1);
    return owner;
  }
};

TEST_F(Markers, FloatAboveWhatIsInSightAndPointFromTheEdgeAtAllElse) {
  Begin();
  GameEntity& owner = Marked(MarkerInfo(EMarkerType::Exclamation), {});
  const AMarkerLinkableUiView& view = (*View().ExclamationMarkerCollection)[0];
  // In the camera's space z points ahead, and the HUD's origin is the middle of the screen. A
  // place 20 ahead floats 85 above the middle; one at -20, 15 lies some 53 degrees to the left, so
  // its marker sits at the edge, x = -902, with the pointer turned by -90. A place behind and
  // slightly to the right goes to the right edge.
  const struct {
    Vector3 place;
    Vector3 onHud;
    float pointerDegrees;
    bool isFront;
  } cases[] = {
      {{0, 0, 20}, {0, 85, 0}, 0, true},
      {{-20, 0, 15}, {-902, 0, 0}, -90, false},
      {{0, -30, 30}, {0, -482, 0}, 0, false},
      {{5, 0, -20}, {902, 0, 0}, 90, false},
  };
  for (const auto& [place, onHud, pointerDegrees, isFront] : cases) {
    SCOPED_TRACE(place.ToString());
    owner.ReplacePosition(Eye().TransformPoint(place));
    Play(0.1);
    EXPECT_LT(types::Distance(view.object().position(), onHud), 1) << view.object().position().ToString();
    const float turn = view.pointerRectTransform->object().localRotation().ToEuler().z;
    // Compares along the shorter way round, since a turn of -90 may be read back as 270.
    EXPECT_NEAR(types::DeltaAngle(turn, pointerDegrees), 0, 0.5);
    EXPECT_EQ(Of(owner).First()->isFront(), isFront);
  }
  EXPECT_EQ(view.canvasGroup->alpha(), 1);
  // An owner without a place has nowhere to be pointed at, so the view fades out.
  owner.RemovePosition();
  Play(0.1);
  EXPECT_EQ(view.canvasGroup->alpha(), 0);
}

TEST_F(Markers, KeepTheirTipsOnASmallScreen) {
  // With the origin in the middle, 800 by 480 leaves 400 to either side and 240 above and below,
  // the limits used for the corners.
  Begin({.screenSize = {800, 480}});
  GameEntity& owner = Marked(MarkerInfo(EMarkerType::Exclamation), {});
  const AMarkerLinkableUiView& view = (*View().ExclamationMarkerCollection)[0];
  const engine::SceneObject& tip = *view.pointerRectTransform->object().children()[0];
  // Seven by thirteen places, all 20 ahead, run from well inside the view to beyond its edges, so
  // the change from floating to pointing is crossed in all directions.
  for (float x = -24; x <= 24; x += 8) {
    for (float y = -12; y <= 12; y += 2) {
      owner.ReplacePosition(Eye().TransformPoint({x, y, 20}));
      Play(0.1);
      // The tip's two outer corners are tested and not its centre, which could be on the screen
      // while a corner is cut off.
      for (const float side : {-12.0f, 12.0f}) {
        const Vector3 corner = tip.TransformPoint({side, -8, 0});
        EXPECT_TRUE(std::abs(corner.x) < 400 && std::abs(corner.y) < 240) << x << ' ' << y;
      }
    }
  }
}

TEST_F(Markers, TellTheDistanceAndTurnThePlayerWhenTapped) {
  Begin();
  GameEntity& owner = Marked(MarkerInfo(EMarkerType::Distance), {});
  // Measured from the player, not from the camera, because the caption tells his distance: 12.4 is
  // shown as 12 m. The offset to the right gives the tap something to turn towards.
  owner.ReplacePosition(Player().position().Value + Eye().right() * 12.4f);
  Play(0.1);
  const auto controls = Screen().Reachable();
  const auto marker = std::ranges::find(controls, "Marker", &touch_screen::Control::name);
  ASSERT_NE(marker, controls.end());
  EXPECT_EQ(marker->caption, "Marker Flag, 12 m");
  Press("Marker");
  // The turn takes time, so the angle is read after three seconds.
  Play(3);
  EXPECT_LT(types::Angle(Eye().forward(), owner.position().Value - Eye().position()), 5);
}

TEST_F(Markers, AreOneForEachOwnerAndGoWithHisMarkOrHisLife) {
  Begin();
  auto& icons = GameScene().Resolve<Db::Icons::IIconsDatabase>();
  MarkerInfo info(EMarkerType::Circle);
  info.ObjectType = Db::EObjectType::Apple;
  GameEntity& owner = Marked(info, {0, 0, 20});
  const CircleLinkableItemMarkerView& view = (*View().CircleMarkerCollection)[0];
  EXPECT_EQ(view.itemImage->sprite(), icons.GetIconObject(Db::EObjectType::Apple));

  info.ObjectType = Db::EObjectType::Plank;
  info.QuestUid = UidGenerator::Next();
  // The marker info is copied into a new object each time, so changing the local one has no effect
  // until the component is replaced.
  owner.ReplaceMarked(std::make_shared<MarkerInfo>(info));
  Contexts::sharedInstance().marker().CreateEntity()->AddSetMarkerVisible(owner.uid().Value, false);
  Play(0.1);
  // A replaced mark must update the marker that is there: a second one would make this 2.
  ASSERT_EQ(Of(owner).size(), 1u);
  EXPECT_EQ(Of(owner).First()->inQuest().QuestUid, info.QuestUid);
  EXPECT_EQ(view.itemImage->sprite(), icons.GetIconObject(Db::EObjectType::Plank));
  EXPECT_FALSE(view.root->ActiveSelf());

  // Three ways to end are tried in the same frames: the mark is removed, its owner dies, its owner
  // is destroyed.
  GameEntity& dying = Marked(info, {0, 0, 20});
  GameEntity& vanishing = Marked(info, {0, 0, 20});
  owner.RemoveMarked();
  dying.isDead(true);
  vanishing.isDestroyed(true);
  Play(0.1);
  // Counts the whole context, so the command that hid the marker must have been used up as well.
  EXPECT_EQ(Contexts::sharedInstance().marker().count(), 0u);
  // The collection still holds the views of markers that have gone, and these must let taps
  // through to what lies beneath.
  for (const auto& old : View().CircleMarkerCollection->Items())
    EXPECT_FALSE(old->canvasGroup->blocksRaycasts());
}

}  // namespace
