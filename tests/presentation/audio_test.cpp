#include "core/db/presentation/sounds.h"
#include "core/utils/storage/player_prefs.h"
#include "engine/audio/audio_source.h"
#include "engine/canvas/widgets.h"
#include "engine/objects/messages.h"
#include "presentation/audio/footsteps.h"
#include "presentation/audio/registration.h"
#include "presentation/mv_audio.h"
#include "presentation/ui_sounds.h"
#include "views_fixture.h"
#include "world/in_game_settings_service.h"

namespace {

using namespace Game::Utils::SoundFx;
using namespace MvUtils::MvAudio;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::StartsWith;

struct Audio : ViewsTest {
  // Gives the object an audio source of its own and ties the resolved helper to it, since a helper
  // needs a source to play through.
  std::shared_ptr<ISoundFxHelper> VoiceOf(engine::SceneObject& object) {
    auto voice = GameScene().ResolveShared<ISoundFxHelper>();
    voice->SetAudioSource(&object.Add<engine::AudioSource>());
    return voice;
  }
};

TEST_F(Audio, FindsEffectsByNameUnlessTheyAreSwitchedOff) {
  using Db::Sound::ESoundFxType;
  Start();
  IMvAudio& audio = Get<IMvAudio>();
  // Counts from 1, leaving out the enum's zero value; each remaining name must match a clip.
  for (int sound = 1; sound <= static_cast<int>(ESoundFxType::StoneMining); ++sound) {
    const std::string name = types::EnumName(static_cast<ESoundFxType>(sound));
    audio.PlayFx(name, 1);
    EXPECT_THAT(Heard(), ElementsAre(name));
  }
  // "Click" is an interface sound, so looking for it among the effects fails.
  EXPECT_THAT([&] { audio.PlayFx("Click", 1); },
              testing::ThrowsMessage<types::ArgumentError>(
                  "Ui clip with name Click in path Sound/Fx does not exist"));

  Get<IMvAudioSettings>().SoundFxEnabled(false);
  // An unknown name does not throw here, because the switch is checked before the clip is looked
  // up.
  audio.PlayUi("Unknown", 1);
  VoiceOf(*engine::SceneObject::Create())->Play(std::make_shared<engine::AudioClip>(), 1);
  EXPECT_THAT(Heard(), IsEmpty());
  // The default passed in is true, so false can only come from the stored setting.
  EXPECT_FALSE(Get<MvUtils::PlayerPrefs::IPlayerPrefsManager>().GetValue("soundfxon", true));
}

TEST_F(Audio, TheGameBeginsWithThePlayersSettings) {
  struct Chosen final : Game::Models::Settings::IInGameSettingsService {
    Db::InGameSettings::InGameSettingsVo& Settings() override { return settings; }
    void SaveSettings(const Db::InGameSettings::InGameSettingsVo& saved) override { settings = saved; }
    Db::InGameSettings::InGameSettingsVo settings{.SoundFxEnabled = true, .SoundFxVolume = 0.5f};
  };
  Fake<Game::Models::Settings::IInGameSettingsService>(std::make_shared<Chosen>());
  Use(Modules::Presentation::Audio::BindManager);
  Start();
  for (const auto* source : device().scenes().FindAll<engine::AudioSource>())
    EXPECT_FALSE(source->IsPlaying());
  EXPECT_TRUE(game().soundFxEntity()->isSoundFxEnabled());
  Get<IMvAudio>().PlayUi("Click", 0.5f);
  // The call's volume is multiplied by the player's: 0.5 * 0.5 = 0.25.
  EXPECT_EQ(engine::AudioListener::Current().LastPlayed().back().volume, 0.25f);

  // Discards the click, so that the next check hears only music.
  Heard();
  Get<IMvAudio>().PlayMusic();
  EXPECT_THAT(Heard(), IsEmpty());
  // Switching music on starts the track by itself, without another PlayMusic().
  Get<IMvAudioSettings>().MusicEnabled(true);
  EXPECT_THAT(Heard(), ElementsAre("Low Tide"));
}

struct Panel final : Extends<engine::Component, IMvUiSoundPlayable> {
  engine::Handle<engine::Button> Close;
  RECORD(Panel, (Close, UiSoundAttribute{"Click"}))
};

struct Clicks : Audio {
  // Leaves Close empty on purpose; a test that wants a working button sets it before Start(), when
  // the panel's controls are hooked up.
  Panel& BindPanel() {
    Project();
    Panel& panel = engine::SceneObject::Create()->Add<Panel>();
    Fake<IMvUiSoundPlayable>(panel);
    return panel;
  }
};

TEST_F(Clicks, SoundUntilTheSceneEnds) {
  Panel& panel = BindPanel();
  panel.Close = &panel.object().Add<engine::Button>();
  const auto click = [&] { engine::Send(panel.object(), &engine::PointerClickHandler::OnPointerClick, {}); };
  Start();
  click();
  EXPECT_THAT(Heard(), ElementsAre("Click"));
  End();
  // The panel and its button still exist, so the silence shows that the sound was unhooked when
  // the scene ended.
  click();
  EXPECT_THAT(Heard(), IsEmpty());
}

TEST_F(Clicks, NeedAControl) {
  BindPanel();
  Start();
  // With Close empty there is no control to attach to, which is logged with the panel's name
  // instead of thrown.
  EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("only to UI.Button, UI.Toggle, sound playable: Panel")));
}

TEST_F(Audio, StepsSoundLikeTheGroundUnlessThePlayerStandsStill) {
  Start();
  Show("Water");
  const auto walker = engine::SceneObject::Create();
  // Kept inactive until collider, receiver and handler are wired together, so that none of them
  // starts work half set up.
  walker->SetActive(false);
  auto& feet = walker->Add<engine::SphereCollider>();
  auto& receiver = walker->Add<SurfaceReceiver>();
  // The trigger is reached through its stored field name, so the cast must match the field's
  // declared type exactly.
  const types::Field& trigger = *types::RecordTypeOf<SurfaceReceiver>().FindStored("surfaceReceiverTrigger");
  *static_cast<engine::Handle<engine::Collider>*>(trigger.In(&receiver)) = &feet;
  GameEntity& entity = *game().CreateEntity();
  entity.AddVelocity({0.007f, 0, 0});
  walker->Add<FootstepHandler>().Init(&entity, VoiceOf(*walker), &receiver, [&](Db::ESurfaceType surface) {
    return Get<Db::Sound::IFootstepSoundBase>().GetRandomPlayerStepClip(surface);
  });
  walker->SetActive(true);
  const auto step = [&] {
    Step(2);
    engine::SendMessage(*walker, "PlayFootstep", 0);
    return Heard();
  };

  EXPECT_THAT(step(), ElementsAre(StartsWith("Step Water")));
  // The same slow movement of 0.007 that was audible a moment ago counts as standing still once
  // the entity is a player.
  entity.isPlayer(true);
  EXPECT_THAT(step(), IsEmpty());
  entity.ReplaceVelocity({0.1f, 0, 0});
  walker->position({20, 0, 0});
  EXPECT_THAT(step(), ElementsAre(StartsWith("Step Ground")));
  // A jump silences the steps even though the player is still moving fast enough.
  entity.AddJumpTime(0);
  EXPECT_THAT(step(), IsEmpty());
}

}  // namespace
