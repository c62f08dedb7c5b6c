/*
 * Copies a whole snapshot by visiting its sections and handing each to the access bound for its
 * type. GeneralStateAccess keeps only the container and looks the accesses up at each copy, so
 * Inject has to come before the first one. BindServices gathers the sections' bindings, this
 * access and the pool.
 */
#include "persistence/access/registration.h"

#include "inject/container.h"
#include "persistence/access/access.h"
#include "persistence/general_state_pool.h"

namespace Ecs::Access {
namespace {

// Has each section copied by the access that is bound for its type.
class GeneralStateAccess final : public Extends<inject::Injected, IAccess<GeneralState>> {
 public:
  void Inject(inject::Container& container) override { container_ = &container; }

  void ReadState(const GeneralState& state) override {
    ForEachSection(state, [this]<class T>(const T& section) { AccessTo<T>().ReadState(section); });
  }
  void WriteState(GeneralState& state) override {
    ForEachSection(state, [this]<class T>(T& section) { AccessTo<T>().WriteState(section); });
  }

 private:
  template <class Section>
  IAccess<Section>& AccessTo() const {
    // The section's type alone picks the access, so two sections can't share one type.
    return container_->Resolve<IAccess<Section>>();
  }

  inject::Container* container_ = nullptr;
};

}  // namespace
}  // namespace Ecs::Access

void Modules::Persistence::Access::BindServices(inject::Container& container) {
  using namespace Ecs::Access;
  BindContainerSections(container);
  BindPlayerSections(container);
  BindWorldSections(container);
  container.BindInterfaces<GeneralStateAccess>().Single();
  inject::BindPool<GeneralStatePool>(container);
}
