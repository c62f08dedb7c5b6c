/*
 * Lets cases read and set the player's attributes, both as the entities hold them and as the
 * status bars show them. The plain getters and setters work on the player of the attribute
 * context, while those for fill, alpha and blinking read the indicators of the vitals view. Each
 * call looks its target up afresh, so nothing goes stale between scenes, and a missing target ends
 * in a NullReferenceError. SubstituteResources belongs before the start of the game, which then
 * finds these doubles registered.
 */
#include "scenarios/harness/player_attribute_utils.h"

#include "core/binding/resource_substitute.h"
#include "core/contexts.h"
#include "core/db/tables/player.h"
#include "game_model/generated/game_context.h"
#include "scenarios/doubles/saves.h"
#include "scenarios/harness/gameplay_utils.h"
#include "survival/generated/active_max_health_component.h"
#include "survival/generated/active_max_hunger_component.h"
#include "survival/generated/active_max_stamina_component.h"
#include "survival/generated/active_max_thirst_component.h"
#include "survival/generated/attribute_context.h"
#include "survival/generated/health_component.h"
#include "survival/generated/hunger_component.h"
#include "survival/generated/stamina_component.h"
#include "survival/generated/thirst_component.h"
#include "survival/generated/vitality_component.h"
#include "types/log.h"
#include "ui/status/vitals.h"

namespace Tests::Playable::Gameplay::Utils {
namespace {

// Brings fractions to a scale of 100: a bar filled to 0.75 reads as 75.
constexpr float FullBar = 100;

// Turns a pointer that may be null into a reference, or throws with the name in the message, as in
// "There is no player in the game".
template <class T>
T& Required(T* found, const char* name) {
  if (!found) throw types::NullReferenceError(std::string("There is no ").append(name));
  return *found;
}

// When the view is missing, the log gets the warning of VitalParametersView first, and then this
// throws.
Game::Ui::VitalParametersView& Vitals() {
  return Required(PlayerAttributeUtils::VitalParametersView(), "active VitalParametersView");
}

}  // namespace

void PlayerAttributeUtils::SubstituteResources() {
  using namespace Db::Player::Attributes;
  DiUtil::Test::Extensions::ResourceSubstitute::AddSubstitute<Game::Models::Persistence::IGeneralStateDao>(
      std::make_shared<Helpers::Mock::InMemoryGeneralStateDao>());
  // The table is kept in a member as well as registered, so a case can read the very values that
  // the game is given.
  playerAttributesBase_ =
      Plugins::UITest::LoadAsset<Impls::PlayerAttributesBase>(PLAYER_ATTRIBUTES_BASE_PATH);
  DiUtil::Test::Extensions::ResourceSubstitute::AddSubstitute<IPlayerAttributesBase>(playerAttributesBase_);
  Gameplay::Utils::GameplayUtils::MakeTutorialCompleted();
}

AttributeEntity& PlayerAttributeUtils::Player() {
  return Required(Contexts::sharedInstance().attribute().playerEntity(), "player among the attributes");
}

float PlayerAttributeUtils::Hunger() { return Player().hunger().Value; }
// The setters pass the value on as it is, without holding it to the active maximum: Hunger(150)
// asks for 150 even where ActiveMaxHunger() is 100.
void PlayerAttributeUtils::Hunger(float value) { Player().ReplaceHunger(value); }
float PlayerAttributeUtils::Health() { return Player().health().Value; }
void PlayerAttributeUtils::Health(float value) { Player().ReplaceHealth(value); }
float PlayerAttributeUtils::Stamina() { return Player().stamina().Value; }
void PlayerAttributeUtils::Stamina(float value) { Player().ReplaceStamina(value); }
float PlayerAttributeUtils::Thirst() { return Player().thirst().Value; }
void PlayerAttributeUtils::Thirst(float value) { Player().ReplaceThirst(value); }
float PlayerAttributeUtils::Vitality() { return Player().vitality().Value; }
void PlayerAttributeUtils::Vitality(float value) { Player().ReplaceVitality(value); }
float PlayerAttributeUtils::ActiveMaxHunger() { return Player().activeMaxHunger().Value; }
float PlayerAttributeUtils::ActiveMaxHealth() { return Player().activeMaxHealth().Value; }
float PlayerAttributeUtils::ActiveMaxStamina() { return Player().activeMaxStamina().Value; }
float PlayerAttributeUtils::ActiveMaxThirst() { return Player().activeMaxThirst().Value; }

// Asks the game context, not the attribute context that the getters above use. It throws once that
// context has no player entity, so it tells of a death only while the entity is still there.
bool PlayerAttributeUtils::HasPlayerDeath() {
  return Required(Contexts::sharedInstance().game().playerEntity(), "player in the game").isPlayerDead();
}

// The one lookup here that answers with null instead of throwing, so callers can test whether the
// view is there.
Game::Ui::VitalParametersView* PlayerAttributeUtils::VitalParametersView() {
  auto* const view = Plugins::UITest::TryFind<Game::Ui::VitalParametersView>();
  if (!view) types::Log::Warning("Can't find VitalParametersView on the scene");
  return view;
}

float PlayerAttributeUtils::HealthUI() { return GetHealthImageProgressFillAmount() * FullBar; }
float PlayerAttributeUtils::StaminaUI() { return GetStaminaImageProgressFillAmount() * FullBar; }

float PlayerAttributeUtils::GetHealthImageProgressFillAmount() {
  return Vitals().HealthIndicator->ImageProgress->fillAmount();
}

float PlayerAttributeUtils::GetStaminaImageProgressFillAmount() {
  return Vitals().StaminaIndicator->ImageProgress->fillAmount();
}

// Handed on unscaled, unlike the bars and thresholds: an alpha of 0.5 stays 0.5.
float PlayerAttributeUtils::GetHungerCanvasGroupAlpha() {
  return Vitals().HungerIndicator->CanvasGroup->alpha();
}

float PlayerAttributeUtils::GetThirstCanvasGroupAlpha() {
  return Vitals().ThirstIndicator->CanvasGroup->alpha();
}

// Scaled like HealthUI, so a threshold of 0.25 on the indicator comes back as 25.
float PlayerAttributeUtils::GetHungerIndicatorBlinkThreshold() {
  return Vitals().HungerIndicator->BlinkThreshold * FullBar;
}

float PlayerAttributeUtils::GetThirstIndicatorBlinkThreshold() {
  return Vitals().ThirstIndicator->BlinkThreshold * FullBar;
}

}  // namespace Tests::Playable::Gameplay::Utils
