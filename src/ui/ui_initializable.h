#pragma once

namespace MvUtils::Interfaces {

// A part of the screens that needs the player's entities.
struct IUiInitializable {
  virtual ~IUiInitializable() = default;
  // When the game starts: the player, his camera and his containers are there.
  virtual void InitializeUi() = 0;
};

}  // namespace MvUtils::Interfaces
