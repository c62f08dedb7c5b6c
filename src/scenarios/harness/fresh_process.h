#pragma once

#include <cstdint>

#include "core/binding/resource_substitute.h"
#include "core/contexts.h"
#include "core/localization/localizer.h"
#include "core/uid.h"
#include "core/uid_generator.h"
#include "core/utils/scene/layers.h"
#include "engine/objects/layers.h"
#include "quests/mission_entities.h"

// The shared contexts, identifiers, the texts of the game's languages, substitutes and layers live as long as
// the process. A scenario or a test that counts on their first state begins with this.
class FreshProcess {
 public:
  explicit FreshProcess(std::int32_t nextUid = 0) {
    Contexts::sharedInstance(nullptr);

    UidGenerator::current_ = nextUid;
    UidGenerator::used_.clear();

    using MvLocalization::Localizer;
    Localizer::defaultLocale_ = "en";
    Localizer::currentLocale_.clear();
    Localizer::localizations_.clear();

    DiUtil::Test::Extensions::ResourceSubstitute::Clear();

    Ecs::Mission::TutorialRunning = false;

    engine::Layers::RemoveAdded();
    Utils::Layers::Register();
  }
};
