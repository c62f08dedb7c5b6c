/*
 * Turns calls to show or hide a buff's icon into lines of text in one list, to which derived tests
 * add their own, so that the order of both can be checked together.
 */
#pragma once

#include <string>
#include <utility>
#include <vector>

#include "survival/buff_model.h"
#include "survival/buff_requests.h"
#include "survival/buffs/apply_or_remove_buff_service.h"
#include "survival/generated/buff_context.h"
#include "survival/generated/buff_model_component.h"
#include "survival_test.h"
#include "ui/buffs_view_controller.h"

// Buffs without those that the player always has. It stands in for the row of icons.
class BuffsTest : public SurvivalTest, Game::Ui::Buffs::IBuffsViewController {
 protected:
  BuffsTest() {
    // The interface is a private base, so the conversion has to be made here, inside the class.
    Fake<IBuffsViewController>(static_cast<IBuffsViewController&>(*this));
    LeaveOut("InitializePlayerStaminaRegBuffsSystem");
    LeaveOut("PlayerIncreaseStaminaRegSpeedByThirstSystem");
  }

  void AddBuff(BuffEntity& buff) override { heard_.push_back("show " + buff.buffModel().Value->Name); }
  void RemoveBuff(BuffEntity& buff) override { heard_.push_back("hide " + buff.buffModel().Value->Name); }

  BuffActionContext& Requests() { return contexts().buffAction(); }
  Ecs::Buff::Services::IApplyOrRemoveBuffService& Service() {
    return Get<Ecs::Buff::Services::IApplyOrRemoveBuffService>();
  }
  // Hands over the list and leaves it empty, so a check sees only what came since the last one.
  std::vector<std::string> Heard() { return std::exchange(heard_, {}); }

  std::vector<std::string> heard_;
};
