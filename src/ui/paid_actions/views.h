/*
 * Holds the widgets of the popups that offer a paid step, and hands them out through small
 * interfaces, one for each way of paying. The payment handlers know just these interfaces, so a
 * view accepts a payment by deriving from its interface and returning its button. Show begins in
 * AActionView with the message, and views that display a price write it to a text of their own.
 * The getters dereference their handles, which must therefore be set before a controller is
 * initialized.
 */
#pragma once

#include <string>

#include "engine/canvas/widgets.h"
#include "windows/view.h"

// Ask whether the player wants a step that he has to pay for; there is a button for each way of paying.
namespace Game::Ui::Actions {

struct IActionView {
  virtual ~IActionView() = default;
  // Writes the question and, where the view has a place for it, the price.
  virtual void Show(const std::string& message, int value) = 0;
};

// Deriving from this is what makes the controller take an ad handler for the view; the check is
// made at compile time.
struct IActionForVideoView {
  virtual ~IActionForVideoView() = default;
  virtual engine::Button& GetVideoAdButton() const = 0;
};

struct IActionForCoinsView {
  virtual ~IActionForCoinsView() = default;
  virtual engine::Button& GetCoinsButton() const = 0;
  virtual engine::Text& GetCoinsCount() const = 0;
};

struct IActionForKeysView {
  virtual ~IActionForKeysView() = default;
  virtual engine::Button& GetKeysButton() const = 0;
  virtual engine::Text& GetKeysCount() const = 0;
};

class AActionView : public Extends<SimpleUi::UiView, IActionView> {
 public:
  engine::Handle<engine::Button> CloseArea;
  engine::Handle<engine::Text> Message;
  engine::Handle<engine::Button> CloseButton;

  using UiView::Show;
  // The message must be written unchanged, since the controller compares this text with that of an
  // offer that is over. The value is ignored because there is no place for a price here.
  void Show(const std::string& message, int /*value*/) override { Message->text(message); }

  RECORD(AActionView, (CloseArea), (Message), (CloseButton))
};

class ActionForVideoView final : public Extends<AActionView, IActionForVideoView> {
 public:
  engine::Handle<engine::Button> VideoAdButton;

  engine::Button& GetVideoAdButton() const override { return *VideoAdButton; }

  RECORD_EXTENDS(ActionForVideoView, AActionView, (VideoAdButton))
};

// What the three views with a button for coins have in common.
class ACoinsActionView : public Extends<AActionView, IActionForCoinsView> {
 public:
  engine::Handle<engine::Button> CoinsButton;
  engine::Handle<engine::Text> CoinsCount;

  engine::Button& GetCoinsButton() const override { return *CoinsButton; }
  engine::Text& GetCoinsCount() const override { return *CoinsCount; }

  using AActionView::Show;
  void Show(const std::string& message, int value) override {
    // Qualified, as a plain call would come back to this override.
    AActionView::Show(message, value);
    CoinsCount->text(std::to_string(value));
  }

  RECORD_EXTENDS(ACoinsActionView, AActionView, (CoinsButton), (CoinsCount))
};

class ActionForCoinsView final : public ACoinsActionView {};

// The value shown is the price in coins; the ad has none to show.
class VideoAdOrCoinsView final : public Extends<ACoinsActionView, IActionForVideoView> {
 public:
  engine::Handle<engine::Button> VideoAdButton;

  engine::Button& GetVideoAdButton() const override { return *VideoAdButton; }

  RECORD_EXTENDS(VideoAdOrCoinsView, ACoinsActionView, (VideoAdButton))
};

// Its price is shown in keys alone.
class KeysCoinsOrAdsView final : public Extends<ACoinsActionView, IActionForKeysView, IActionForVideoView> {
 public:
  engine::Handle<engine::Button> KeysButton;
  engine::Handle<engine::Text> KeysCount;
  engine::Handle<engine::Button> VideoAdButton;

  engine::Button& GetKeysButton() const override { return *KeysButton; }
  engine::Text& GetKeysCount() const override { return *KeysCount; }
  engine::Button& GetVideoAdButton() const override { return *VideoAdButton; }

  using AActionView::Show;
  void Show(const std::string& message, int value) override {
    // Passes over ACoinsActionView::Show, which would write the price to CoinsCount too. With a
    // value of 3, KeysCount reads "3" and CoinsCount keeps the text it had.
    AActionView::Show(message, value);
    KeysCount->text(std::to_string(value));
  }

  RECORD_EXTENDS(KeysCoinsOrAdsView, ACoinsActionView, (KeysButton), (KeysCount), (VideoAdButton))
};

}  // namespace Game::Ui::Actions
