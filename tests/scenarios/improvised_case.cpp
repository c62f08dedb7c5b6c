/*
 * Plays any function as a case. A case is named by its type and method alone, so the steps wait in
 * a static, which the next Play overwrites.
 */
#include "improvised_case.h"

#include "composition/game_classes.h"
#include "project_root.h"

namespace Tests::Playable::Gameplay {
namespace {

struct Improvised final : UiTest {
  static inline Steps steps;

  void SubstituteResources() override {}
  Routine Play() { return steps(); }
};

}  // namespace

runner::Outcome Play(Steps steps) {
  RegisterGameClasses();
  Improvised::steps = std::move(steps);
  return runner::Run(runner::CaseOf<Improvised, &Improvised::Play>("Improvised", "Play"), ShippedContent());
}

}  // namespace Tests::Playable::Gameplay
