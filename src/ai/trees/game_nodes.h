#pragma once

#include <functional>
#include <string>

#include "behaviour/tree_builder.h"

namespace MvUtils::RandomProvider {
struct IRandomProvider;
}
namespace MvUtils::TimeProvider {
struct ITimeProvider;
}

// The game's own kinds of nodes. Each function adds one to the innermost open parent, or opens one.
namespace Game::Models::Ai::Utils::BehaviourTreeBuilderExtensions {

using behaviour::TreeBuilder;
using MvUtils::RandomProvider::IRandomProvider;
using MvUtils::TimeProvider::ITimeProvider;
using Logic = std::function<void()>;

// A sequence that goes through its children from the first one in every tick, so that earlier conditions
// guard a running action.
TreeBuilder& Repeater(TreeBuilder& tree, std::string name);
// A selector that does the same, so that a more urgent child takes over from a running one. That one is left
// as it is, to go on later or to be ended with the pass.
TreeBuilder& SelectorRepeater(TreeBuilder& tree, std::string name);

TreeBuilder& Do(TreeBuilder& tree, std::string name, Logic start, std::function<behaviour::Status()> update,
                Logic exit = {});

// These succeed once the game's clock is past the delay, in seconds. The continue logic runs in every tick
// before that.
TreeBuilder& WaitTime(TreeBuilder& tree, std::string name, const ITimeProvider& time, float delay,
                      Logic continueLogic = {});
TreeBuilder& WaitTime(TreeBuilder& tree, std::string name, const ITimeProvider& time, float delay,
                      Logic startLogic, Logic continueLogic);
// Asks for the delay at every start.
TreeBuilder& WaitCustomTime(TreeBuilder& tree, std::string name, const ITimeProvider& time,
                            std::function<float()> delay, Logic continueLogic = {});

// Asks for the chance, from 0 to 1, at every tick.
TreeBuilder& RandomChance(TreeBuilder& tree, std::string name, IRandomProvider& random,
                          std::function<float()> chance);

}  // namespace Game::Models::Ai::Utils::BehaviourTreeBuilderExtensions
