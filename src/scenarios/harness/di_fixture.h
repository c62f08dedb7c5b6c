#pragma once

#include <memory>
#include <vector>

#include "inject/container.h"
#include "inject/service.h"
#include "runner/cases.h"

namespace Tests::Abstracts {

// For cases that do without the game: a bare container with the framework of the windows and what the class
// installs.
class MvDiUnitTestFixture : public runner::Scenario {
 public:
  // Whether the set-up ends with Initialize.
  bool AutoInitialize = true;

  void SetUp() override;
  virtual void Install(inject::Container& container) = 0;
  void TearDown() override;

  // Of all services, once.
  void Initialize();

 protected:
  std::shared_ptr<inject::Container> container_;

 private:
  std::vector<inject::IInitializable*> initializables_;
  std::vector<inject::IDisposable*> disposables_;
  bool isInitialized_ = false;
};

}  // namespace Tests::Abstracts
