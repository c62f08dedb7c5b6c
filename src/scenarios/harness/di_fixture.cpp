/*
 * Builds a fresh container for each set-up, binds the windows' framework and the derived class's
 * services, and runs their initialisation and disposal around the case.
 */
#include "scenarios/harness/di_fixture.h"

#include "windows/binding.h"

namespace Tests::Abstracts {

void MvDiUnitTestFixture::SetUp() {
  using SimpleUi::EWindowLayer;
  container_ = std::make_shared<inject::Container>();
  SimpleUi::BindUiSignals(*container_, EWindowLayer::Local);
  SimpleUi::BindUiSignals(*container_, EWindowLayer::Project);
  container_->BindInterfaces<SimpleUi::WindowsController>()
      .WithArguments(EWindowLayer::Local)
      .Cached()
      .NonLazy();
  container_->Bind<SimpleUi::WindowState>().Single();
  // Install comes before Fill and CreateRoots, so that the class's own bindings exist when
  // services are collected and roots are created.
  Install(*container_);
  container_->Fill(initializables_, disposables_);
  container_->CreateRoots();
  if (AutoInitialize) Initialize();
}

void MvDiUnitTestFixture::Initialize() {
  // Repeated calls do nothing, so a case may call this itself when AutoInitialize is off.
  if (isInitialized_ || initializables_.empty()) return;
  for (inject::IInitializable* service : initializables_) service->Initialize();
  isInitialized_ = true;
}

void MvDiUnitTestFixture::TearDown() {
  isInitialized_ = false;
  for (inject::IDisposable* service : disposables_) service->Dispose();
  container_->UnbindAll();
}

}  // namespace Tests::Abstracts
