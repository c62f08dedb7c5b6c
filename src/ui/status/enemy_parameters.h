#pragma once

#include <string>

#include "core/uid.h"
#include "game_model/generated/game_entity.h"
#include "game_model/generated/target_listener.h"
#include "game_model/generated/target_removed_listener.h"
#include "survival/generated/attribute_health_listener.h"
#include "ui/linkable_view.h"
#include "ui/status/indicators.h"
#include "ui/ui_initializable.h"
#include "windows/controller.h"

class AttributeContext;
class GameContext;

namespace Db::Objects {
struct IObjectsSettingBase;
}

namespace Game::Ui {

// What the screens call the thing or the enemy; empty when it has no name.
std::string TitleOf(const GameEntity& entity, const ::Db::Objects::IObjectsSettingBase& objects);

// Name and health of the player's target. It is linked to the player.
class EnemyParametersView final : public ::Core::Utils::GameLinkableUiView,
                                  public virtual inject::Injected,
                                  public ITargetListener,
                                  public ITargetRemovedListener,
                                  public IAttributeHealthListener {
 public:
  engine::Handle<engine::SceneObject> Root;
  engine::Handle<engine::Text> TextEnemyName;
  engine::Handle<HudIndicatorViewWithInfo> HealthIndicator;

  void Inject(inject::Container& container) override;

  void Listen(GameEntity* entity) override;
  void Reset() override;

  void OnTarget(GameEntity* player, Uid targetUid) override;
  void OnTargetRemoved(GameEntity* /*player*/) override { Reset(); }
  void OnHealth(AttributeEntity* target, float value) override;

  RECORD(EnemyParametersView, (Root), (TextEnemyName), (HealthIndicator))

 private:
  Uid cachedTargetUid_ = Uid::Empty;
  GameContext* game_ = nullptr;
  AttributeContext* attribute_ = nullptr;
  ::Db::Objects::IObjectsSettingBase* objectsSettingBase_ = nullptr;
};

class EnemyParametersViewController final
    : public Extends<SimpleUi::UiController<EnemyParametersView>, MvUtils::Interfaces::IUiInitializable> {
 public:
  INJECT(EnemyParametersViewController(GameContext& game)) : game_(game) {}

  void InitializeUi() override;

  // The tutorial does not call these: the bar stays while it runs.
  void HandleStartTutorial() { View().Unlink(); }
  void HandleCompleteTutorial() { InitializeUi(); }

 private:
  GameContext& game_;
};

}  // namespace Game::Ui
