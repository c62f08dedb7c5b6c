/*
 * Shows buffs through particle systems that are gathered once when the view is created. The pool
 * plays them when it hands a view out and stops them when the view comes back.
 */
#include "survival/buffs/buff_views.h"

#include "engine/particles/particle_system.h"

namespace Game::Models::Buffs::View {

void ABuffView::OnCreated() {
  const auto found = object().GetAllInChildren<engine::ParticleSystem>();
  // Replaces the whole list, so a second call would not leave the same effect in it twice.
  buffEffects_.assign(found.begin(), found.end());
}

void ABuffView::SetParent(engine::SceneObject& transform) {
  object().SetParent(&transform);
  // Drops the pose left over from the previous parent.
  object().localPosition({});
  object().localRotation({});
}

void ABuffView::SetActivated(const Effects& effects, bool activated, bool clear) {
  for (const auto& effect : effects) {
    if (activated) {
      effect->Play();
    } else {
      effect->Stop();
      if (clear) effect->Clear();
    }
  }
}

void ABuffViewPool::OnSpawned(const engine::Handle<ABuffView>& view) {
  TransformMemoryPool::OnSpawned(view);
  view->SetActivated(true);
}

void ABuffViewPool::OnDespawned(const engine::Handle<ABuffView>& view) {
  // Otherwise it would follow its last character, and go with it.
  view->object().SetParent(nullptr);
  TransformMemoryPool::OnDespawned(view);
  view->SetActivated(false);
}

}  // namespace Game::Models::Buffs::View
