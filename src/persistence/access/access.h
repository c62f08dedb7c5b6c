#pragma once

namespace Ecs::Access {

// Copies between the game's entities and a snapshot, or one section of it.
template <class TState>
struct IAccess {
  virtual ~IAccess() = default;
  // Makes a new entity of every record, whatever entities there are. When one fails, those before it stay.
  virtual void ReadState(const TState& state) = 0;
  // Into a blank state.
  virtual void WriteState(TState& state) = 0;
};

}  // namespace Ecs::Access
