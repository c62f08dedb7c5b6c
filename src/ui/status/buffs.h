/*
 * Declares the buff row from the single icon up to the controller that others call. The controller
 * keeps no list of its own and reads the buffs from the context at each change, while the icons
 * hear the countdown directly from their buff entities.
 */
#pragma once

#include "core/uid.h"
#include "engine/canvas/widgets.h"
#include "survival/generated/buff_countdown_listener.h"
#include "survival/generated/buff_countdown_removed_listener.h"
#include "survival/generated/buff_entity.h"
#include "tween/tween.h"
#include "ui/buffs_view_controller.h"
#include "ui/linkable_collections.h"
#include "ui/ui_initializable.h"
#include "windows/controller.h"

class BuffContext;

namespace Game::Ui::Buffs {

// The icon of one buff. It blinks when the buff nears its end.
class BuffElement final : public ::Core::Utils::LinkableUiView<BuffEntity>,
                          public IBuffCountdownListener,
                          public IBuffCountdownRemovedListener {
 public:
  engine::Handle<engine::Image> imageIcon;

  void Listen(BuffEntity* buff) override;
  void Reset() override;

  void OnCountdown(BuffEntity* buff, float secondsLeft) override;
  // Stops the blinking but does not hide the icon; that is the work of Reset().
  void OnCountdownRemoved(BuffEntity* /*buff*/) override { tweener_.Kill(); }

  RECORD(BuffElement, (imageIcon))

 private:
  // Also tells OnCountdown that blinking has begun, so that it starts no second tween.
  tween::Tween tweener_;
};

class LinkableBuffsElements final
    : public ::Ecs::Views::Linkable::Impl::Ui::UiLinkableMonoCollectionBase<BuffEntity, BuffElement> {};

class BuffsView final : public SimpleUi::UiView {
 public:
  engine::Handle<LinkableBuffsElements> Buffs;

  RECORD(BuffsView, (Buffs))
};

class BuffsViewController final : public Extends<SimpleUi::UiController<BuffsView>, IBuffsViewController,
                                                 MvUtils::Interfaces::IUiInitializable> {
 public:
  INJECT(BuffsViewController(BuffContext& buffs)) : buffs_(buffs) {}

  void InitializeUi() override;
  void AddBuff(BuffEntity& buff) override { RebuildFor(buff); }
  // Takes the same path as adding: the row is built anew, and the buff passed in is needed only
  // for its owner's uid, which it must still have.
  void RemoveBuff(BuffEntity& buff) override { RebuildFor(buff); }
  void ClearAllBuffs() { View().Buffs->Clear(); }

 private:
  void RebuildFor(const BuffEntity& changed);

  BuffContext& buffs_;
};

}  // namespace Game::Ui::Buffs
