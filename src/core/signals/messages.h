#pragma once

#include <functional>
#include <memory>
#include <string>

#include "core/values/objects.h"
#include "engine/content/assets.h"
#include "types/enums.h"
#include "types/maths.h"

// What the screens are asked to tell the player, or to ask.
namespace Game::Signals {

struct SignalAlert {
  std::string Message;
};

struct SignalConfirmation {
  // Of the button that confirms.
  enum class Color { Green = 0, Red = 1 };

  std::string Message;
  std::function<void()> ExecuteAction;
  Color ButtonColor = Color::Green;
};

struct SignalInfoMessage {
  std::string Message;
};

struct SignalShowDialogPopup {
  std::string Description;
  std::function<void()> Complete;
  // Later dialogs wait until the player has dismissed it, and only the latest of them follows.
  bool StaysUntilRead = false;
};

struct SignalDisplayConsent {
  std::function<void()> Accept;
  std::function<void()> Refuse;
};

struct SignalDisplayAdAndComplete {};

// A line of the game log.
struct SignalDisplayLog {
  std::string Message;
  bool DisplayShadow = false;
  std::shared_ptr<engine::Sprite> Icon;
};

struct SignalShowNotification {
  std::string Message;
};

struct SignalShowItemInfo {
  ::Db::EObjectType ItemType{};
  types::Vector3 SlotWorldPosition;
};

struct SignalCloseItemInfo {};

}  // namespace Game::Signals
