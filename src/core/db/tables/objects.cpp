/*
 * Looks up object settings by type, and picks a template for an object from those listed for it.
 * The pick relies on OnLoaded having rejected objects without templates.
 */
#include "core/db/tables/objects.h"

#include "core/db/find.h"
#include "engine/device/device.h"

namespace Db::Objects {
namespace {

constexpr const char* NoSettings = "[ObjectsSettingBase] No settings for object: ";

}  // namespace

int Vo::StationSettingVo::GetUnlockPrice(int slotIndex) const {
  const SlotIndexToUnlockPrice* price =
      Find(SlotIndexToUnlockPriceList, &SlotIndexToUnlockPrice::SlotIndex, slotIndex);
  // A slot without a row costs 0, so a caller cannot tell it from one that is listed as free.
  return price ? price->CoinsPrice : 0;
}

namespace Impls {

const Vo::ObjectSettingVo& ObjectsSettingBase::GetObject(EObjectType type) const {
  // The key is a member of the base ObjectVo, so the same member pointer serves all three settings
  // lists.
  return Get(objectSettings, &Vo::ObjectVo::type, type, NoSettings);
}

std::vector<const Vo::ObjectSettingVo*> ObjectsSettingBase::GetObjectsByPredicate(
    const std::function<bool(const Vo::ObjectSettingVo&)>& predicate) const {
  std::vector<const Vo::ObjectSettingVo*> found;
  for (const Vo::ObjectSettingVo& object : objectSettings) {
    // The pointers lead into objectSettings, so they hold as long as it is not resized. A patch
    // overwrites records in place, and its new values show through them.
    if (predicate(object)) found.push_back(&object);
  }
  return found;
}

const Vo::ConsumableObjectVo& ObjectsSettingBase::GetConsumable(EObjectType type) const {
  return Get(consumableSettings, &Vo::ObjectVo::type, type, NoSettings);
}

const Vo::StationSettingVo& ObjectsSettingBase::GetStationSetting(EObjectType type) const {
  return Get(stationSettings, &Vo::ObjectVo::type, type, NoSettings);
}

bool ObjectBase::Contains(EObjectType type) const { return Find(objects, &Vo::ObjectVo::type, type); }

// With several templates, two calls for the same type can give different ones, and each call moves
// the device's random generator on.
const engine::Template& ObjectBase::Get(EObjectType type) const {
  const auto& templates =
      Db::Get(objects, &Vo::ObjectVo::type, type, "[ObjectBase] No object in base: ").Prefabs;
  // No draw without a choice, or each new kind of object would shift all that chance decides after it.
  if (templates.size() == 1) return *templates.front();
  const int count = static_cast<int>(templates.size());
  return *templates.at(engine::Device::Current().random().Range(0, count));
}

void ObjectBase::OnLoaded() {
  for (const Vo::ObjectData& object : objects) {
    // Get depends on this: with an empty list it would have nothing to choose from.
    if (object.Prefabs.empty()) throw types::Error(types::Format("{0} needs a template", object.type));
  }
}

}  // namespace Impls
}  // namespace Db::Objects
