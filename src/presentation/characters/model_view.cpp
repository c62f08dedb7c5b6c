#include "presentation/model_view.h"

#include "survival/buffs/persistent_buffs.h"

namespace Ecs::Views::Linkable::Impl::Ai {

const AModelView::PersistentBuffList& AModelView::PersistentBuffs() {
  if (!persistentBuffs_) {
    const auto found = object().GetAll<::Game::Models::Buffs::Persistent::APersistentBuff>();
    persistentBuffs_.emplace(found.begin(), found.end());
  }
  return *persistentBuffs_;
}

void AModelView::Dispose() {
  if (despawn_) despawn_(*this);
}

}  // namespace Ecs::Views::Linkable::Impl::Ai
