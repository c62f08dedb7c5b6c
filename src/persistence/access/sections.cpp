#include "persistence/access/sections.h"

#include <tuple>

#include "inject/container.h"
#include "persistence/access/access.h"
#include "persistence/general_state_pool.h"
#include "persistence/module.h"

namespace Ecs::Access {
namespace {

// Has each section copied by the access that is bound for its type.
class GeneralStateAccess final : public Extends<inject::Injected, IAccess<GeneralState>> {
 public:
  void Inject(inject::Container& container) override {
    std::apply([&](auto&... sections) { container.Fill(sections...); }, sections_);
  }

  void ReadState(const GeneralState& state) override {
    ForEachSection(
        state, [this]<class T>(const T& section) { std::get<IAccess<T>*>(sections_)->ReadState(section); });
  }
  void WriteState(GeneralState& state) override {
    ForEachSection(state,
                   [this]<class T>(T& section) { std::get<IAccess<T>*>(sections_)->WriteState(section); });
  }

 private:
  template <class... Sections>
  using AccessesOf = std::tuple<IAccess<Sections>*...>;

  AccessesOf<InventoryState, EquipmentState, InboxState, std::vector<DropContainerState>,
             std::vector<InnerDropContainerState>, PlayerAttributeState, std::vector<ContainerItemState>,
             EnvironmentState, SkillState, std::vector<DoorState>, std::vector<GameDropContainerState>,
             std::vector<LootState>, std::vector<ResourceState>>
      sections_;
};

}  // namespace
}  // namespace Ecs::Access

void Modules::Persistence::BindAccess(inject::Container& container) {
  using namespace Ecs::Access;
  BindContainerSections(container);
  BindPlayerSections(container);
  BindWorldSections(container);
  container.BindInterfaces<GeneralStateAccess>().Single();
  inject::BindPool<GeneralStatePool>(container);
}
