#pragma once

#include <optional>
#include <vector>

#include "actions/interact_info.h"
#include "engine/animation/animator.h"
#include "engine/canvas/canvas.h"
#include "engine/canvas/widgets.h"
#include "game_model/generated/game_entity.h"
#include "game_model/generated/interact_info_listener.h"
#include "inject/container.h"
#include "types/field_limits.h"
#include "ui/linkable_view.h"

// The button, the crosshair and the text that show what the player can interact with. What each shows for a
// kind of interaction is up to its processors.
namespace Game::Ui::Interact {

class InteractLinkableButton;
class InteractLinkableCrosshair;
class InteractLinkableText;

struct IInteractProcessor {
  virtual ~IInteractProcessor() = default;
  virtual bool CanProcess(const ::Ecs::Utils::InteractInfo& info) const = 0;
  virtual void ProcessInteractSuccess(const ::Ecs::Utils::IInteractParameters& parameters) = 0;
  // The interaction is not possible just now, for want of a tool for instance.
  virtual void ProcessInteractFail(const ::Ecs::Utils::IInteractParameters& parameters) = 0;
};

// Drives one view, so every view gets processors of its own.
template <class TView>
struct IInteractProcessorOf : Implements<IInteractProcessor> {
  virtual void Configure(TView& view) = 0;
};

using IInteractButtonProcessor = IInteractProcessorOf<InteractLinkableButton>;
using IInteractCrosshairProcessor = IInteractProcessorOf<InteractLinkableCrosshair>;
using IInteractTextProcessor = IInteractProcessorOf<InteractLinkableText>;

// Is linked to the entity of the InteractInfo. Each new value goes to all processors that want it; when none
// does, the view is reset.
class AInteractLinkableObject : public ::Core::Utils::GameLinkableUiView,
                                public virtual inject::Injected,
                                public IInteractInfoListener {
 public:
  void Listen(GameEntity* entity) override;
  void OnInteractInfo(GameEntity* entity, std::optional<::Ecs::Utils::InteractInfo> info) override;

 protected:
  template <class TView>
  void Configure(TView& self, inject::Container& container) {
    processors_.clear();
    for (auto* processor : container.ResolveAll<IInteractProcessorOf<TView>>()) {
      processor->Configure(self);
      processors_.push_back(processor);
    }
  }

 private:
  std::optional<::Ecs::Utils::InteractInfo> cachedInteractInfo_;
  std::vector<IInteractProcessor*> processors_;
};

class InteractLinkableButton final : public AInteractLinkableObject {
 public:
  engine::Handle<engine::Image> ImageIcon;
  engine::Handle<engine::SceneObject> ShadowTextInteract;
  engine::Handle<engine::Text> TextInteract;
  engine::Handle<engine::Image> ImageIconUnavailable;
  // A button without these has no bars, and keeps its look when there is nothing to do.
  engine::Handle<engine::SceneObject> DurabilityElements;
  engine::Handle<engine::Image> ImageFillDurability;
  engine::Handle<engine::Image> ImageFillReload;
  engine::Handle<engine::Button> ButtonInteract;
  engine::Handle<engine::CanvasGroup> ToolImageGroup;

  void Inject(inject::Container& container) override { Configure(*this, container); }
  void Reset() override;

  void SetAvailable(bool available);
  void ShowIcon(std::shared_ptr<engine::Sprite> icon);
  void SetBarsVisible(bool visible);
  // From 0 to 1.
  void FillBars(float durability, float reload);

  RECORD(InteractLinkableButton, (ImageIcon), (ShadowTextInteract), (TextInteract), (ImageIconUnavailable),
         (DurabilityElements, types::MayBeEmpty{}), (ImageFillDurability), (ImageFillReload),
         (ButtonInteract), (ToolImageGroup))
};

class InteractLinkableCrosshair final : public AInteractLinkableObject {
 public:
  engine::Handle<engine::SceneObject> DefaultCrosshairIcon;
  engine::Handle<engine::Image> InteractIcon;
  engine::Handle<engine::SceneObject> WeaponRecoil;
  // Has the float parameter "Aim".
  engine::Handle<engine::Animator> crosshairAnimator;
  engine::Handle<engine::CanvasGroup> hitIndicatorGroup;

  void Inject(inject::Container& container) override { Configure(*this, container); }
  void Reset() override;

  RECORD(InteractLinkableCrosshair, (DefaultCrosshairIcon), (InteractIcon), (WeaponRecoil),
         (crosshairAnimator), (hitIndicatorGroup))
};

// The name of what lies under the crosshair.
class InteractLinkableText final : public AInteractLinkableObject {
 public:
  engine::Handle<engine::Image> ShadowText;
  engine::Handle<engine::Text> Text;

  void Inject(inject::Container& container) override { Configure(*this, container); }
  void Reset() override { SetVisible(false); }

  void SetVisible(bool visible);

  RECORD(InteractLinkableText, (ShadowText), (Text))
};

}  // namespace Game::Ui::Interact
