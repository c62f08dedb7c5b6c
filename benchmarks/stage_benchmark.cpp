/*
 * Times whole device frames on a stage of 100 actors, one camera and a grass system of 50,000
 * particles. The asset text is written to the device's persistent folder, loaded through Resources
 * and instantiated by name. Each actor's update drives its animator; the animator's states then
 * call Step, which plays a sound, and enter Sparks, which plays particles. The classes and the
 * message that the assets name are registered before anything is loaded.
 */
#include <benchmark/benchmark.h>

#include "allocations.h"
#include "engine/animation/animator.h"
#include "engine/audio/audio_listener.h"
#include "engine/audio/audio_source.h"
#include "engine/content/resources.h"
#include "engine/device/device.h"
#include "engine/objects/instantiate.h"
#include "engine/objects/messages.h"
#include "engine/particles/particle_system.h"
#include "engine/rendering/camera.h"
#include "io/files.h"

namespace {

constexpr int ActorCount = 100;
constexpr int GrassCount = 50'000;

// Names here are tied to the code below: the classes Actor and Sparks, the method Step, the
// parameters Speed and Attack, and the property _Alpha. A change on one side needs the same change
// on the other. The grass's maxParticles equals GrassCount.
constexpr const char* Assets = R"({
  "AudioClip": {"A step on the sand of the beach": {"length": 0.3}},
  "Material": {"Skin": {"_Alpha": 1}},
  "AnimatorController": {"Actor": {
    "parameters": {"Attack": "Trigger", "Speed": "Float"},
    "layers": [
      {"states": [{"name": "Idle"}, {"name": "Blow", "length": 0.5, "behaviours": [{"class": "Sparks"}]}],
       "transitions": [{"to": "Blow", "when": "Attack"}, {"to": "Idle", "after": 1}]},
      {"states": [{"name": "Stand"}, {"name": "Walk", "loops": true, "events": [{"at": 0.5, "method": "Step"}]}],
       "transitions": [{"to": "Walk", "when": "Speed > 0.1"}]}]}},
  "Template": {
    "Actor": {"components": [
      {"class": "Actor"}, {"class": "Animator", "controller": "Actor"}, {"class": "MeshRenderer", "material": "Skin"},
      {"class": "AudioSource", "clip": "A step on the sand of the beach"},
      {"class": "ParticleSystem", "burst": 10, "rate": 30, "duration": 0.2, "lifetime": 0.2}]},
    "Grass": {"components": [{"class": "ParticleSystem", "maxParticles": 50000, "lifetime": 100000}]},
    "Camera": {"tag": "MainCamera", "components": [{"class": "Camera"}, {"class": "BlurEffect"}]}}})";

// Walks, strikes, sounds, fades and asks where it is on the screen.
class Actor final : public engine::Component {
 public:
  void OnUpdate() override {
    auto& animator = *object().Get<engine::Animator>();
    // A speed of 1 is above the 0.1 that the second layer asks for, so the actor goes from Stand
    // to Walk and stays there.
    animator.SetFloat(engine::Animator::Hash("Speed"), 1);
    // Set anew in each frame, so the next blow can begin as soon as the first layer is back in
    // Idle.
    animator.SetTrigger("Attack");
    const types::Vector3 point = engine::Camera::Main()->WorldToViewportPoint(object().position());
    object().Get<engine::MeshRenderer>()->material()->SetFloat(engine::Material::PropertyId("_Alpha"),
                                                               point.x);
  }
  // Called by name from the event at 0.5 in the Walk state. The argument belongs to the message's
  // signature and is not needed.
  void Step(int) { object().Get<engine::AudioSource>()->Play(); }
};

// Attached to the Blow state, so each entry into it starts the actor's own particle system.
class Sparks final : public engine::StateBehaviour {
 public:
  void OnStateEnter(engine::Animator& animator, const engine::StateInfo&) override {
    animator.object().Get<engine::ParticleSystem>()->Play();
  }
};

// Whole frames with animators, sounds, particles, materials and a camera at work.
void SteadyFrameOfTheStage(benchmark::State& state) {
  engine::RegisterComponent<Actor>();
  engine::RegisterMessage("Step", &Actor::Step);
  engine::RegisterStateBehaviour<Sparks>();
  engine::Device device;
  io::WriteText(device.settings().persistentData / "stage.assets.json", Assets);
  engine::Resources resources(device.settings().persistentData);
  const auto make = [&](std::string_view name) -> engine::SceneObject& {
    // The name must be one of the templates in Assets, as the result of Load is dereferenced at
    // once.
    return engine::Instantiate(*resources.Load<engine::Template>(name));
  };
  // Actor::OnUpdate dereferences the main camera, so a camera has to be there before the first
  // frame.
  make("Camera");
  for (int i = 0; i < ActorCount; ++i) make("Actor").position({2.0f * i, 0, 5});
  auto& grass = *make("Grass").Get<engine::ParticleSystem>();
  // The grass template names neither a burst nor a rate, so its particles are emitted by hand.
  for (int i = 0; i < GrassCount; ++i) grass.Emit();

  const auto playASecond = [&] {
    for (int frame = 0; frame < 30; ++frame) device.Step();
  };
  // One second passes uncounted, so that what is allocated only at the start stays out of the
  // figure below.
  playASecond();
  state.counters["allocations"] = CountAllocations(playASecond);
  // Read after two played seconds. A count of zero would show that the chain from Speed through
  // Walk and Step to the audio source had not worked.
  state.counters["sounds"] = static_cast<double>(engine::AudioListener::Current().PlayedCount());
  for (auto _ : state) device.Step();
}
BENCHMARK(SteadyFrameOfTheStage);

}  // namespace
