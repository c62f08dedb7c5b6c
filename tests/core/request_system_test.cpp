/*
 * Puts a small request system into the harness for the game's rules and checks which requests
 * reach CarryOut. A request is an entity with a component; the test makes several, withdraws some
 * before time goes on, and then looks at the signals and errors that come out.
 */
#include "core/systems/request_system.h"

#include "core/binding/system_registry.h"
#include "core/signals/game.h"
#include "rules_test.h"
#include "survival/generated/buff_action_context.h"
#include "survival/generated/buff_action_matcher.h"
#include "survival/generated/remove_buff_component.h"

namespace {

using Game::Signals::SignalPlayerLevelUp;

// Tells of each request with a signal, and fails on that for no buff.
struct RemoveBuffSystem final : ARequestSystem<BuffActionEntity> {
  INJECT(RemoveBuffSystem(BuffActionContext& requests, inject::SignalBus& signals))
      : ARequestSystem(requests, BuffActionMatcher::RemoveBuff()), signals(signals) {}

  void CarryOut(BuffActionEntity& request) override {
    if (request.removeBuff().BuffUid == Uid::Empty) throw types::Error("No buff");
    // The level carries the number of the buff, so the recorded signal tells which request it came
    // from.
    signals.Fire(SignalPlayerLevelUp{std::int32_t(request.removeBuff().BuffUid)});
  }

  inject::SignalBus& signals;
};

using RequestSystemTest = RulesTest;

TEST_F(RequestSystemTest, CarriesOutOnceWhatIsStillAskedFor) {
  Use([](SystemRegistry& registry) { registry.Add<RemoveBuffSystem>(); });
  Start();
  const auto& carriedOut = Record<SignalPlayerLevelUp>();
  const auto ask = [&](int buff) {
    BuffActionEntity* const request = contexts().buffAction().CreateEntity();
    request->AddRemoveBuff(Uid(buff));
    return request;
  };
  // Both of these are withdrawn before the step, one by its mark and one by losing its component.
  // Of 1, 2, -1 and 3 only the last leads to a signal.
  ask(1)->isDestroyed(true);
  ask(2)->RemoveRemoveBuff();
  const BuffActionEntity* const failing = ask(-1);
  ask(3);
  Step(2);

  ASSERT_EQ(carriedOut.size(), 1u);
  EXPECT_EQ(carriedOut[0].Level, 3);
  // A request whose CarryOut throws is ended too, so it gives one error and is not tried again.
  EXPECT_FALSE(failing->isEnabled());
  EXPECT_THAT(TakeErrors(), testing::ElementsAre(testing::HasSubstr("No buff")));
}

}  // namespace
