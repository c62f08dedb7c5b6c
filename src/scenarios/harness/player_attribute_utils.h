#pragma once

#include <memory>

#include "scenarios/harness/ui_test.h"

class AttributeEntity;

namespace Db::Player::Attributes {
struct IPlayerAttributesBase;
}
namespace Game::Ui {
class VitalParametersView;
}

namespace Tests::Playable::Gameplay::Utils {

// For the cases about the player's body: his attributes, what the HUD shows of them, and a table of their
// rules in which everything happens soon. All of it acts at once.
class PlayerAttributeUtils : public Plugins::UITest::UiTest {
 public:
  static constexpr const char* PLAYER_ATTRIBUTES_BASE_PATH =
      "BaseGameLoop/PlayerAttributes/PlayerAttributesBase";

  // Registers that table.
  void SubstituteResources() override;

  // A NullReferenceError while there is none.
  static AttributeEntity& Player();

  // A write is a replace: listeners and systems hear of it.
  static float Hunger();
  static void Hunger(float value);
  static float Health();
  static void Health(float value);
  static float Stamina();
  static void Stamina(float value);
  static float Thirst();
  static void Thirst(float value);
  static float Vitality();
  static void Vitality(float value);
  static float ActiveMaxHunger();
  static float ActiveMaxHealth();
  static float ActiveMaxStamina();
  static float ActiveMaxThirst();
  static bool HasPlayerDeath();

  // Null, with a warning, while it is not shown; the readings below then raise a NullReferenceError.
  static Game::Ui::VitalParametersView* VitalParametersView();
  // A full bar reads 100.
  static float HealthUI();
  static float StaminaUI();
  // Whether the warning can be seen at all.
  static bool HasHungerIndicator() { return GetHungerCanvasGroupAlpha() != 0; }
  static bool HasThirstIndicator() { return GetThirstCanvasGroupAlpha() != 0; }
  // From 0 to 1.
  static float GetHealthImageProgressFillAmount();
  static float GetStaminaImageProgressFillAmount();
  static float GetHungerCanvasGroupAlpha();
  static float GetThirstCanvasGroupAlpha();
  // On the scale of HealthUI.
  static float GetHungerIndicatorBlinkThreshold();
  static float GetThirstIndicatorBlinkThreshold();

 protected:
  std::shared_ptr<Db::Player::Attributes::IPlayerAttributesBase> playerAttributesBase_;
};

}  // namespace Tests::Playable::Gameplay::Utils
