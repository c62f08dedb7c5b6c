/*
 * Lets scene files bind components by the name of an interface. Registration fills a table of
 * contracts, decoding a file turns a name into a copy of its entry, and InstallAll calls the bind
 * function of each entry that a SceneBinding lists.
 */
#include "inject/scene_binding.h"

#include "engine/objects/class_names.h"

namespace inject {
namespace {

// Made on first use, so contracts can be registered even during static initialisation.
engine::ClassNames<SceneContract>& Registered() {
  static engine::ClassNames<SceneContract> contracts;
  return contracts;
}

class SceneContractType final : public types::ValueTypeFor<SceneContract, types::CodedType> {
 public:
  SceneContractType() : ValueTypeFor(types::ValueKind::Coded) {}

  std::string Encode(const void* value) const override { return As(value).type.FullName(); }
  void Decode(void* value, std::string_view text) const override {
    const SceneContract* contract = nullptr;
    try {
      contract = Registered().Find(text);
    } catch (const types::InvalidOperationError& ambiguous) {
      // An ambiguous name and an unknown one both reach the reader as a FormatError.
      throw types::FormatError(ambiguous.what());
    }
    if (!contract)
      throw types::FormatError("\"" + std::string(text) + "\" is no interface that scenes may bind");
    As(value) = *contract;
  }
};

}  // namespace

void detail::RegisterSceneContract(const SceneContract& contract) { Registered().Add(contract); }

void SceneBinding::InstallAll(Container& container, std::span<engine::SceneObject* const> roots) {
  for (const engine::SceneObject* root : roots) {
    for (SceneBinding* binding : root->GetAllInChildren<SceneBinding>(engine::Inactive::Included)) {
      // A decorator's scene comes by twice for one container: the decorator's pass binds, and the
      // context's pass finds the mark and skips. Another container binds the components again and
      // takes over the mark.
      if (binding->IsDestroyed() || binding->installedIn_.lock().get() == &container) continue;
      binding->installedIn_ = container.weak_from_this();
      for (const SceneContract& contract : binding->contracts) {
        if (contract.bind(container, binding->object())) continue;
        throw types::InvalidOperationError("No component of \"" + binding->object().name() +
                                           "\" implements " + contract.type.Name());
      }
    }
  }
}

}  // namespace inject

const types::ValueType& types::Describe<inject::SceneContract>::Type() {
  static const inject::SceneContractType type;
  return type;
}
