/*
 * Plays frames of the composed loop and compares the calls of its probes with the expected order.
 * The probes implement different sets of hooks, so the lists show which phase reaches which system
 * and what a pause or an exception leaves out.
 */
#include "main_loop_fixture.h"

namespace {

using namespace Ecs::Interfaces;
using namespace Probes;

TEST_F(MainLoop, RunsEveryPhaseAtItsMomentUnlessPaused) {
  Bind<IGizmoSystem>("a");
  Bind<IGuiSystem, ecs::ICleanupSystem>("b");
  Bind<IFixedSystem, ILateSystem, ecs::IExecuteSystem>("c");  // late, and therefore not fixed
  Bind<ILateFixedSystem, ecs::IExecuteSystem>("d");
  Bind<IFixedSystem>("e");
  IBootstrap& loop = Compose();
  Frame();
  Frame();
  const Calls all{"e.Fixed", "d.LateFixed", "c.Execute", "d.Execute",
                  "c.Late",  "b.Cleanup",   "b.Gui",     "a.Gizmo"};
  EXPECT_EQ(Frame(), all);

  loop.Pause(true);
  EXPECT_EQ(Frame(), Calls{});
  loop.Pause(false);
  EXPECT_EQ(Frame(), all);
}

TEST_F(MainLoop, AFailingRuleKeepsNoOtherFromItsTurn) {
  const auto failing = Bind<ecs::IExecuteSystem, ILateFixedSystem>("a");
  Bind<ecs::IExecuteSystem, ILateFixedSystem, ecs::ICleanupSystem>("b");
  Compose();
  Frame();
  Frame();
  failing->also = [] { throw types::Error("No wood"); };
  // b.LateFixed is missing, because the error of a ends the late fixed round; in the execute phase
  // b still gets its turn. The next frame is complete again.
  EXPECT_EQ(Frame(), (Calls{"a.LateFixed", "a.Execute", "b.Execute", "b.Cleanup"}));
  EXPECT_EQ(log_.troubles, (Calls{"[LateFixedManager] Error in MainBootstrap: No wood", "No wood"}));

  failing->also = nullptr;
  EXPECT_EQ(Frame(), (Calls{"a.LateFixed", "b.LateFixed", "a.Execute", "b.Execute", "b.Cleanup"}));
}

}  // namespace
