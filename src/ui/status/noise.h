#pragma once

#include <vector>

#include "engine/canvas/widgets.h"
#include "engine/objects/scene_object.h"
#include "quests/tutorial_related_object.h"
#include "windows/controller.h"

// How near the player's noise has come to what calls a seeker.
namespace Game::Ui {

struct NoiseThreshold {
  // The highest level that has this colour.
  float Value = 0;
  types::Color Color;

  RECORD(NoiseThreshold, (Value), (Color))
  RECORD_ATTRIBUTES(types::GivenAsList{})
};

struct NoiseElement {
  engine::Handle<engine::Image> Image;
  // The first that the level does not pass counts; above all of them the image keeps its colour.
  std::vector<NoiseThreshold> Thresholds;

  RECORD(NoiseElement, (Image), (Thresholds))
};

class NoiseIndicatorView final : public SimpleUi::UiView {
 public:
  engine::Handle<engine::SceneObject> Root;
  std::vector<NoiseElement> noiseElements;

  // At 1 a seeker comes.
  void SetNoiseLevel(float level);

  // For trying a template out.
  void Test_SetLevel_0() { SetNoiseLevel(0); }
  void Test_SetLevel_1() { SetNoiseLevel(0.2f); }
  void Test_SetLevel_2() { SetNoiseLevel(0.58f); }
  void Test_SetLevel_4() { SetNoiseLevel(0.79f); }
  void Test_SetLevel_5() { SetNoiseLevel(0.88f); }
  void Test_SetLevel_6() { SetNoiseLevel(1); }
  void Test_SetLevel_7() { SetNoiseLevel(1.1f); }

  RECORD(NoiseIndicatorView, (Root), (noiseElements))
};

class NoiseIndicatorViewController final
    : public Extends<SimpleUi::UiController<NoiseIndicatorView>, inject::IInitializable,
                     Libs::MvTutorial::ITutorialRelatedObject> {
 public:
  void Initialize() override { View().SetNoiseLevel(0); }
  void HandleStartTutorial() override { View().Root->SetActive(false); }
  void HandleCompleteTutorial() override { View().Root->SetActive(true); }

  void SetNoiseLevel(float noise, float appearSeekerNoise) {
    View().SetNoiseLevel(noise / appearSeekerNoise);
  }
};

}  // namespace Game::Ui
