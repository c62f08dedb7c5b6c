#pragma once

#include <functional>
#include <memory>

#include "persistence/files/save_step.h"
#include "persistence/general_state.h"

namespace Game::Models::Persistence {

template <class T>
struct IByteConverter {
  virtual ~IByteConverter() = default;
  // On a thread of its own, which rests between slices of work. Nobody may change the state until the bytes
  // or the error have come.
  virtual SaveStep ToBytes(std::shared_ptr<const T> state, std::function<void(ByteFormatter::Bytes)> onBytes,
                           SaveStep::OnError onError) = 0;
  // From the pool. An error when the bytes end early; any that are left over are ignored.
  virtual std::shared_ptr<T> FromBytes(ByteFormatter::Bytes bytes) = 0;
};

using IGeneralStateByteConverter = IByteConverter<::Ecs::Access::GeneralState>;

}  // namespace Game::Models::Persistence
