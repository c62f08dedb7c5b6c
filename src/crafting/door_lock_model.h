/*
 * Holds the list of objects and amounts that a door's lock asks for, given once at construction
 * and read through an interface.
 */
#pragma once

#include <utility>
#include <vector>

#include "core/values/objects.h"
#include "types/record.h"

namespace Game::Models::Doors {

// What fills one slot of a lock.
struct DoorLockObjectsVo {
  ::Db::EObjectType ObjectType = ::Db::EObjectType::None;
  int Amount = 0;

  RECORD(DoorLockObjectsVo, (ObjectType), (Amount))
  RECORD_ATTRIBUTES(types::GivenAsList{})
};

class IDoorLockModel {
 public:
  virtual ~IDoorLockModel() = default;
  // Gives a reference into the model, so it must not be used after the model is gone.
  virtual const std::vector<DoorLockObjectsVo>& LockObjects() const = 0;
};

class DoorLockModel final : public IDoorLockModel {
 public:
  explicit DoorLockModel(std::vector<DoorLockObjectsVo> lockObjects) : lockObjects_(std::move(lockObjects)) {}

  const std::vector<DoorLockObjectsVo>& LockObjects() const override { return lockObjects_; }

 private:
  // Nothing changes it after construction, so readers need no copy.
  std::vector<DoorLockObjectsVo> lockObjects_;
};

}  // namespace Game::Models::Doors
