#pragma once

#include <cstdint>

#include "core/localization/localizer.h"
#include "core/uid.h"

// Identifiers and the texts of the game's languages live as long as the process. A test that counts on their
// first state begins with this.
class FreshProcess {
 public:
  explicit FreshProcess(std::int32_t nextUid = 0) {
    UidGenerator::current_ = nextUid;
    UidGenerator::used_.clear();

    using MvLocalization::Localizer;
    Localizer::defaultLocale_ = "en";
    Localizer::currentLocale_.clear();
    Localizer::localizations_.clear();
  }
};
