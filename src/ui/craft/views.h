/*
 * Declares the widgets of the craft screens and the small amount of behaviour that belongs to
 * them. Most classes are just handles listed in RECORD, which controllers fill and subscribe to.
 * Recipe cells add a set of looks, and Notification adds a timed message that the by-hand panel
 * passes on to. By-hand and station crafting share base views and extend them with what only one
 * of them shows.
 */
#pragma once

#include <string>

#include "engine/canvas/canvas.h"
#include "ui/containers/cells/item_grid.h"
#include "ui/visibility.h"

// The views of the craft screens, but for a station's slots.
namespace Game::Ui::Craft {

// --- recipes and ingredients

// A grid of recipes. The list of a recipe's ingredients is an AContainerView too.
class ACraftContainerView : public Container::AContainerView {};
// This type and the next add no members. They exist so that each grid controller can name a view
// type of its own as template argument and be registered with it.
class BlueprintCraftContainerView final : public ACraftContainerView {};
class StationCraftContainerView final : public ACraftContainerView {};

// A cell is in one state at a time: a selected recipe cannot also look locked or green.
enum class EBlueprintCraftState { Default, Selected, Locked, Green };

// A recipe of the player's own.
class BlueprintContainerItemView final : public Container::ContainerItemView {
 public:
  engine::Handle<engine::Image> actualBackgroundImage;
  engine::Handle<engine::Text> itemNameText;
  engine::Handle<engine::Image> greenImage;
  engine::Handle<engine::CanvasGroup> canvasGroup;

  // Passing false gives Default, whatever the cell showed before. A cell that was Locked or Green
  // loses that look and needs SetState again to get it back.
  void SetSelect(bool value) override;
  // Sets the look and nothing else; a Locked cell is drawn at 0.3 alpha, but this does not stop it
  // from being pressed.
  void SetState(EBlueprintCraftState state);
  void SetTitle(std::string title) { itemNameText->text(std::move(title)); }

  // For whoever lays the template out.
  void EditorSetStateDefault() { SetState(EBlueprintCraftState::Default); }
  void EditorSetStateSelected() { SetState(EBlueprintCraftState::Selected); }
  void EditorSetStateLocked() { SetState(EBlueprintCraftState::Locked); }
  void EditorSetStateGreen() { SetState(EBlueprintCraftState::Green); }

  // Lists the fields this class adds; those of ContainerItemView come in through the base named as
  // second argument.
  RECORD_EXTENDS(BlueprintContainerItemView, ContainerItemView, (actualBackgroundImage), (itemNameText),
                 (greenImage), (canvasGroup))
};

// An ingredient. Its counter brings its own size and colours.
class BlueprintCraftResourceItemView final : public Container::ContainerItemView {
 public:
  // Has a default of 22, while the two colours below are given no value here.
  int availableTextSize = 22;
  types::Color hasRequiredResources;
  types::Color noRequiredResources;

  RECORD_EXTENDS(BlueprintCraftResourceItemView, ContainerItemView, (availableTextSize),
                 (hasRequiredResources), (noRequiredResources))
};

// --- the panel that starts a craft

class CraftItemResultView : public SimpleUi::UiView {
 public:
  engine::Handle<engine::Image> ImageIcon;
  engine::Handle<engine::Text> TextTitle;
  engine::Handle<engine::Text> TextDescription;
  engine::Handle<engine::Text> TextCount;
  ::Db::EObjectType ObjectType = ::Db::EObjectType::None;

  RECORD(CraftItemResultView, (ImageIcon), (TextTitle), (TextDescription), (TextCount))
};

class BlueprintCraftItemResultView final : public CraftItemResultView {};

// What both start panels have in common. The by-hand panel adds a notification and the station
// panel a remaining time, so shared controller code can rely on just these four handles.
class ACraftStartView : public SimpleUi::UiView {
 public:
  engine::Handle<engine::SceneObject> CraftPanelRoot;
  // The ingredients.
  engine::Handle<Container::AContainerView> ContainerSource;
  // Typed as the base, so that a BlueprintCraftItemResultView fits here as well.
  engine::Handle<CraftItemResultView> ItemResult;
  engine::Handle<engine::Button> ButtonStart;

  RECORD(ACraftStartView, (CraftPanelRoot), (ContainerSource), (ItemResult), (ButtonStart))
};

// A line that fades in, stays for a moment and fades out.
class Notification final : public engine::Component {
 public:
  // Display picks this colour when its success flag is true and errorColor when it is false.
  types::Color successColor;
  types::Color errorColor;
  engine::Handle<engine::CanvasGroup> canvasNotification;
  engine::Handle<engine::Image> imageBackground;
  engine::Handle<engine::Text> textNotification;

  // Keeps the line invisible until the first Display, whatever alpha the layout was saved with.
  void OnCreated() override { canvasNotification->alpha(0); }
  // In place of the one that shows.
  void Display(std::string text, bool success);

  RECORD(Notification, (successColor), (errorColor), (canvasNotification), (imageBackground),
         (textNotification))
};

class BlueprintCraftStartView final : public ACraftStartView {
 public:
  engine::Handle<Notification> notificationView;

  // Lets a controller show a message without knowing of the Notification component. The handle is
  // used without a check, so the layout has to provide it.
  void DisplayNotification(std::string text, bool success) {
    notificationView->Display(std::move(text), success);
  }

  // For whoever lays the template out.
  void DisplayError() { DisplayNotification("Inventory is full", false); }
  // The text is a fixed sample with markup in it, for judging how a message looks; it does not
  // come from a real craft.
  void DisplaySuccess() { DisplayNotification("You crafted <b>5</b>  Wooden floor.", true); }

  RECORD_EXTENDS(BlueprintCraftStartView, ACraftStartView, (notificationView))
};

class StationCraftStartView final : public ACraftStartView {
 public:
  // The by-hand panel has no such text, so code that fills it has to work with this class and not
  // with ACraftStartView.
  engine::Handle<engine::Text> TextRemainingTime;

  RECORD_EXTENDS(StationCraftStartView, ACraftStartView, (TextRemainingTime))
};

// --- the offer of missing ingredients

class FrictionlessCraftView final
    : public Extends<SimpleUi::UiView, ::Core::Utils::Ui::Visibility::IUiVisibility> {
 public:
  // A second way out beside ButtonClose, so a controller that closes the offer has two buttons to
  // attend to.
  engine::Handle<engine::Button> CloseArea;
  engine::Handle<engine::Text> TextItemCountForAds;
  engine::Handle<engine::Text> TextItemCountForCoins;
  engine::Handle<engine::Text> TextCoinsCount;
  engine::Handle<engine::Button> ButtonClose;
  // The offer can be taken in two ways, for an ad or for coins, and each has its own button and
  // its own item count text.
  engine::Handle<engine::Button> ButtonAddResourcesForAd;
  engine::Handle<engine::Button> ButtonAddResourcesForCoins;
  // A collection and not a single cell, because a craft can lack several kinds of ingredient at
  // once.
  engine::Handle<Container::CollectionContainerItem> LackingItems;
  engine::Handle<engine::Image> ResultItem;

  RECORD(FrictionlessCraftView, (CloseArea), (TextItemCountForAds), (TextItemCountForCoins), (TextCoinsCount),
         (ButtonClose), (ButtonAddResourcesForAd), (ButtonAddResourcesForCoins), (LackingItems), (ResultItem))
};

// --- laid out, but shown by no window

class LackingItemsRow final : public SimpleUi::UiView {
 public:
  engine::Handle<Container::ContainerItemView> ContainerItemView;
  engine::Handle<engine::Text> AddItemsCount;
  engine::Handle<engine::Text> TextItemCoinsCount;

  RECORD(LackingItemsRow, (ContainerItemView), (AddItemsCount), (TextItemCoinsCount))
};

class StationUpgradeView final : public SimpleUi::UiView {
 public:
  engine::Handle<engine::Text> TextName;
  engine::Handle<engine::Text> TextLevel;
  engine::Handle<engine::Text> TextLevelPrevious;
  engine::Handle<engine::Text> TextLevelNext;
  engine::Handle<engine::Slider> SliderProgress;

  RECORD(StationUpgradeView, (TextName), (TextLevel), (TextLevelPrevious), (TextLevelNext), (SliderProgress))
};

}  // namespace Game::Ui::Craft
