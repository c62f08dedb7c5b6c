/*
 * Holds what model views have in common, a list of persistent buffs filled on demand and the way
 * back to a pool, and registers the concrete views and animator callbacks with the engine.
 */
#include "presentation/model_view.h"

#include "presentation/characters/callback_state_machines.h"
#include "presentation/characters/model_views.h"
#include "presentation/characters/registration.h"
#include "survival/buffs/persistent_buffs.h"

namespace Ecs::Views::Linkable::Impl::Ai {

const AModelView::PersistentBuffList& AModelView::PersistentBuffs() {
  // The object is searched only while no list is held, so a buff component added after the first
  // call does not show up in it.
  if (!persistentBuffs_) {
    const auto found = object().GetAll<::Game::Models::Buffs::Persistent::APersistentBuff>();
    persistentBuffs_.emplace(found.begin(), found.end());
  }
  return *persistentBuffs_;
}

void AModelView::Dispose() {
  // A model that was given no despawn callback is left as it is.
  if (despawn_) despawn_(*this);
}

}  // namespace Ecs::Views::Linkable::Impl::Ai

void Modules::Presentation::Characters::RegisterClasses() {
  using namespace Ecs::Views::Linkable::Impl::Characters;
  engine::RegisterComponent<PlayerModelView>();
  engine::RegisterComponent<ZombieModelView>();

  using namespace Ecs::Views::Linkable::Impl::Ai::Animation::Behaviours;
  engine::RegisterStateBehaviour<AttackCallbackStateMachine>();
  engine::RegisterStateBehaviour<ImpactCallbackStateMachine>();
  engine::RegisterStateBehaviour<WakeCallbackStateMachine>();
  engine::RegisterStateBehaviour<UseToolCallbackStateMachine>();
}
