#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/device/device.h"
#include "held_ad.h"
#include "inventory/container_entities.h"
#include "inventory/generated/container_action_context.h"
#include "inventory/generated/container_context.h"
#include "inventory/stacks.h"
#include "presentation/camera_holders.h"
#include "rules_test.h"
#include "touch_screen/finger.h"
#include "ui/containers/views.h"

using namespace Game::Ui::Container;
using enum Db::EObjectType;
using testing::ElementsAre;
using testing::IsEmpty;

// The screens of the containers on their real templates, over an empty HUD and with the real rules. The
// player has 10 slots and can buy 15 more. Apples stack to 10.
class ContainerScreens : public RulesTest {
 protected:
  struct Lens final : Game::Models::Camera::IPlayerCameraHolder {
    engine::Camera* GetCamera() const override { return nullptr; }
    engine::SceneObject* GetProjectilePlace() const override { return nullptr; }
    void SetCameraBlueEnabled(bool enabled) override { isBlurred = enabled; }
    void Update() override {}
    engine::VirtualCamera* GameVirtualCamera() const override { return nullptr; }
    void GameVirtualCamera(engine::VirtualCamera*) override {}

    bool isBlurred = false;
  };

  ContainerScreens();
  void SetUp() override;

  // --- arranging

  ContainerEntity& Container(Uid uid) { return GetContainer(contexts().container(), uid); }
  // With so many slots, and two more to buy.
  Uid MakeChest(int capacity);
  Uid MakeDropContainer();
  // Locked.
  Uid MakeCompartment(Uid dropContainer);
  ContainerItemEntity& Put(Uid container, int slot, Db::EObjectType kind, int count);

  // --- acting; each lets the frames pass in which the rules answer

  void Open(const std::string& window);
  void OpenChest(Uid chest);
  void OpenLoot(Uid dropContainer);
  void Do(const std::string& line);
  void Tap(const std::string& control) { Do("tap \"" + control + "\""); }
  void Drag(const std::string& from, const std::string& to) { Do("drag \"" + from + "\" to \"" + to + "\""); }

  // --- looking

  // What the slots show: "0:Wood*50 2:Apple*1"
  static std::string Shown(const ILinkableContainerView& view);
  template <class TView>
  std::string Shown() {
    return Shown(Get<TView>());
  }
  // Those of the inventory's that a finger can press: "Use Drop"
  static std::string Buttons();
  static bool CanPress(const std::string& control);
  static types::Vector2 PlaceOf(const std::string& control);
  static engine::Pointers& pointers() { return engine::Device::Current().Part<engine::Pointers>(); }
  // The top one first, without the HUD.
  std::vector<std::string> Windows();

  Uid inventory_;
  HeldAd ad_;
  Lens camera_;
};
