/*
 * Gathers the program's cases, sorted by class name, as Listing objects are constructed.
 */
#include "runner/cases.h"

#include <algorithm>

namespace runner {
namespace {

std::vector<Case>& Listed() {
  // Created on first use, since Listing objects in different sources are initialised in no fixed
  // order.
  static std::vector<Case> cases;
  return cases;
}

}  // namespace

std::string Case::FullName() const { return std::string(className).append(".").append(name); }

const std::vector<Case>& AllCases() { return Listed(); }

Listing::Listing(const Case& listed) {
  Listed().insert(std::ranges::upper_bound(Listed(), listed.className, {}, &Case::className), listed);
}

}  // namespace runner
