// What the button, the crosshair and the text show for each kind of interaction.

#include <string>
#include <utility>

#include "actions/interact_parameters.h"
#include "core/db/items/objects.h"
#include "core/db/presentation/icons.h"
#include "core/find_entities.h"
#include "game_model/generated/game_context.h"
#include "ui/interact/linkable_objects.h"
#include "ui/interact/registration.h"

namespace Game::Ui::Interact {
namespace {

using namespace ::Ecs::Utils;
using ::Db::Icons::IIconsDatabase;
using ::Db::Icons::IInteractingIconBase;
using ::Db::Icons::InteractType;
using ::Db::Objects::IObjectsSettingBase;

// Answers to the types that are named, and leaves its view alone when an interaction fails.
template <class TView, InteractType... Types>
class AProcessor : public Implements<IInteractProcessorOf<TView>> {
 public:
  // Must be called before the first interaction, since View() dereferences the pointer unchecked.
  // AInteractLinkableObject does so while it collects its processors.
  void Configure(TView& view) final { view_ = &view; }
  // True if the type is one of the listed ones. For the types Loot and Resource this becomes Type
  // == Loot || Type == Resource.
  bool CanProcess(const InteractInfo& info) const final { return ((info.Type == Types) || ...); }
  // The view has been reset just before a failure is passed on, so doing nothing here leaves it in
  // its idle look. The name of a resource, for instance, disappears when the tool for it is
  // missing.
  void ProcessInteractFail(const IInteractParameters& /*parameters*/) override {}

 protected:
  TView& View() const { return *view_; }

 private:
  // Only that view calls the processor.
  TView* view_ = nullptr;
};

// --- the button

template <InteractType Type>
class AButtonProcessor : public AProcessor<InteractLinkableButton, Type> {
 protected:
  // Also undoes what a weapon may have left, as no Reset runs between two successes:
  // WeaponProcessor hides the word and shows the bars, so here the word is shown and the bars are
  // hidden.
  void Offer(std::shared_ptr<engine::Sprite> icon, const char* action, float durability = 0) {
    InteractLinkableButton& button = this->View();
    button.ShowIcon(std::move(icon));
    button.TextInteract->text(action);
    button.ShadowTextInteract->SetActive(true);
    button.SetBarsVisible(false);
    button.FillBars(durability, 0);
  }
};

// Shows the icon of a type of interaction, and a word for what a press will do.
template <InteractType Type, InteractType Icon = Type>
class AActionProcessor : public AButtonProcessor<Type> {
 public:
  // Final, so that a derived class decides only the word. The icon comes from the second template
  // argument, which is the handled type itself unless another is given.
  void ProcessInteractSuccess(const IInteractParameters& parameters) final {
    this->Offer(icons_.Get(Icon), Action(parameters));
  }

 protected:
  explicit AActionProcessor(IInteractingIconBase& icons) : icons_(icons) {}

 private:
  // The pointer must stay valid until Offer has set the text; string literals, as used below, meet
  // that.
  virtual const char* Action(const IInteractParameters& parameters) const = 0;

  IInteractingIconBase& icons_;
};

class LootProcessor final : public AActionProcessor<InteractType::Loot> {
 public:
  INJECT(LootProcessor(IInteractingIconBase& icons)) : AActionProcessor(icons) {}

 private:
  const char* Action(const IInteractParameters&) const override { return "Collect"; }
};

// Neither the crosshair nor the text has a processor for this type, so both go back to their idle
// look while the button says "Build".
class PlacementProcessor final : public AActionProcessor<InteractType::Placement> {
 public:
  INJECT(PlacementProcessor(IInteractingIconBase& icons)) : AActionProcessor(icons) {}

 private:
  const char* Action(const IInteractParameters&) const override { return "Build"; }
};

class StationProcessor final : public AActionProcessor<InteractType::Station> {
 public:
  INJECT(StationProcessor(IInteractingIconBase& icons)) : AActionProcessor(icons) {}

 private:
  const char* Action(const IInteractParameters&) const override { return "Open"; }
};

// Needs the game context because the parameters carry only a uid, and the word depends on the
// entity behind it.
class UsableProcessor final : public AActionProcessor<InteractType::Usable> {
 public:
  INJECT(UsableProcessor(IInteractingIconBase& icons, GameContext& game))
      : AActionProcessor(icons), game_(game) {}

 private:
  const char* Action(const IInteractParameters& parameters) const override {
    const GameEntity* const used = GetEntityWithUid(game_, parameters.GetInteractedObjectUid());
    // The entity may be gone by now, in which case the lookup gives null and the word is "Use".
    return used && used->isDropContainer() ? "Open" : "Use";
  }

  GameContext& game_;
};

// Answers to Door but shows the icon of Usable.
class DoorProcessor final : public AActionProcessor<InteractType::Door, InteractType::Usable> {
 public:
  INJECT(DoorProcessor(IInteractingIconBase& icons)) : AActionProcessor(icons) {}

 private:
  const char* Action(const IInteractParameters& parameters) const override {
    // The cast to a reference throws std::bad_cast on a mismatch, so an info of type Door must
    // always carry DoorInteractParameters.
    return dynamic_cast<const DoorInteractParameters&>(parameters).Locked ? "Unlock" : "Open";
  }
};

class PlacedObjectProcessor final : public AActionProcessor<InteractType::PlacedObject> {
 public:
  INJECT(PlacedObjectProcessor(IInteractingIconBase& icons)) : AActionProcessor(icons) {}

 private:
  const char* Action(const IInteractParameters&) const override { return "Edit place"; }
};

// Borrows the icon of Usable, as the door does.
class NoteProcessor final : public AActionProcessor<InteractType::Note, InteractType::Usable> {
 public:
  INJECT(NoteProcessor(IInteractingIconBase& icons)) : AActionProcessor(icons) {}

 private:
  const char* Action(const IInteractParameters&) const override { return "Take"; }
};

// Does not build on AActionProcessor, because its icon depends on the parameters: it is that of
// the tool the resource requires, not one fixed for the type of interaction.
class ResourceProcessor final : public AButtonProcessor<InteractType::Resource> {
 public:
  INJECT(ResourceProcessor(IIconsDatabase& icons)) : icons_(icons) {}

  void ProcessInteractSuccess(const IInteractParameters& parameters) override {
    const auto& resource = dynamic_cast<const ResourceInteractParameters&>(parameters);
    Offer(icons_.GetIconObject(resource.ToolTypeRequired), "Harvest", resource.RemainToolDurabilityCoeff);
  }

  // One of the few failures with something to show. The reset just before has hidden the icon, so
  // the required tool's icon is brought back to tell the player what is missing.
  void ProcessInteractFail(const IInteractParameters& parameters) override {
    const auto& resource = dynamic_cast<const ResourceInteractParameters&>(parameters);
    View().ShowIcon(icons_.GetIconObject(resource.ToolTypeRequired));
    View().TextInteract->text("No Tool");
    View().TextInteract->object().SetActive(true);
    View().FillBars(0, 0);
  }

 private:
  IIconsDatabase& icons_;
};

// Goes past Offer, since a weapon is shown by its two bars and without a word.
class WeaponProcessor final : public AProcessor<InteractLinkableButton, InteractType::Weapon> {
 public:
  INJECT(WeaponProcessor(IIconsDatabase& icons)) : icons_(icons) {}

  void ProcessInteractSuccess(const IInteractParameters& parameters) override {
    const auto& weapon = dynamic_cast<const WeaponInteractParameters&>(parameters);
    View().ShowIcon(icons_.GetIconObject(weapon.WeaponType));
    View().ShadowTextInteract->SetActive(false);
    View().SetBarsVisible(true);
    // Both values are shares from 0 to 1: a weapon with 0.4 of its durability left fills two
    // fifths of the first bar.
    View().FillBars(weapon.RemainWeaponDurabilityCoeff, weapon.ReloadCoeff);
  }

  void ProcessInteractFail(const IInteractParameters& /*parameters*/) override {
    View().TextInteract->object().SetActive(false);
  }

 private:
  IIconsDatabase& icons_;
};

// --- the crosshair

// Puts the icon for aiming at that type in the crosshair's place.
template <InteractType Type>
class AimIconProcessor final : public AProcessor<InteractLinkableCrosshair, Type> {
 public:
  INJECT(AimIconProcessor(IInteractingIconBase& icons)) : icons_(icons) {}

  // Switches all three parts, because the crosshair may come straight from a weapon, with the
  // recoil part still on, and without a Reset between.
  void ProcessInteractSuccess(const IInteractParameters& /*parameters*/) override {
    InteractLinkableCrosshair& crosshair = this->View();
    crosshair.DefaultCrosshairIcon->SetActive(false);
    crosshair.WeaponRecoil->SetActive(false);
    crosshair.InteractIcon->object().SetActive(true);
    // Asks for the aiming variant of the icon; the button's processors use Get for theirs.
    crosshair.InteractIcon->sprite(icons_.GetAimable(Type));
  }

 private:
  IInteractingIconBase& icons_;
};

using LootCrosshairProcessor = AimIconProcessor<InteractType::Loot>;
using ResourceCrosshairProcessor = AimIconProcessor<InteractType::Resource>;
using UsableCrosshairProcessor = AimIconProcessor<InteractType::Usable>;
using DoorCrosshairProcessor = AimIconProcessor<InteractType::Door>;
using PlacedObjectCrosshairProcessor = AimIconProcessor<InteractType::PlacedObject>;
using StationCrosshairProcessor = AimIconProcessor<InteractType::Station>;
// Notes have no icon for aiming: over one the crosshair keeps its usual look.
using NoteCrosshairProcessor = UsableCrosshairProcessor;

// The counterpart of the aiming icons: it hides the icon that one of them may have left. The
// result differs from Reset only in the recoil part, which is on here.
class WeaponCrosshairProcessor final : public AProcessor<InteractLinkableCrosshair, InteractType::Weapon> {
 public:
  void ProcessInteractSuccess(const IInteractParameters& /*parameters*/) override {
    View().InteractIcon->object().SetActive(false);
    View().DefaultCrosshairIcon->SetActive(true);
    View().WeaponRecoil->SetActive(true);
  }
};

// --- the text

template <InteractType... Types>
class ATextProcessor : public AProcessor<InteractLinkableText, Types...> {
 public:
  // Final, so a derived class supplies only the name. A type without a text processor, such as
  // Weapon or Usable, gets no name, because the view then resets and hides the text.
  void ProcessInteractSuccess(const IInteractParameters& parameters) final {
    this->View().Text->text(Name(parameters));
    this->View().SetVisible(true);
  }

 private:
  // Returned by value, so a name can come from the database as well as from a literal.
  virtual std::string Name(const IInteractParameters& parameters) const = 0;
};

// One class serves all types whose parameters can tell an object type; the title is then looked up
// in the objects database.
template <InteractType... Types>
class TitleProcessor final : public ATextProcessor<Types...> {
 public:
  INJECT(TitleProcessor(IObjectsSettingBase& objects)) : objects_(objects) {}

 private:
  std::string Name(const IInteractParameters& parameters) const override {
    // Throws std::bad_cast if the parameters do not implement that interface, so a type may be
    // added to the aliases below only if its parameters do.
    const auto& object = dynamic_cast<const IObjectTypeInteractParameters&>(parameters);
    return objects_.GetObject(object.GetObjectType()).Title;
  }

  IObjectsSettingBase& objects_;
};

using LootOrResourceProcessor = TitleProcessor<InteractType::Loot, InteractType::Resource>;
using StationTextProcessor = TitleProcessor<InteractType::Station, InteractType::PlacedObject>;

// Needs no database, since every note has the same name here.
class NoteTextProcessor final : public ATextProcessor<InteractType::Note> {
  std::string Name(const IInteractParameters&) const override { return "Note with quests"; }
};

class DoorTextProcessor final : public ATextProcessor<InteractType::Door> {
  std::string Name(const IInteractParameters&) const override { return "Door"; }
};

}  // namespace
}  // namespace Game::Ui::Interact

void Modules::Ui::Interact::BindProcessors(inject::Container& container) {
  using namespace Game::Ui::Interact;
  // Transient, because a processor remembers just one view. InteractView has two buttons of the
  // same class; with shared processors the second Configure would redirect them, and the first
  // button would no longer be drawn.
  container
      .BindInterfaces<LootProcessor, PlacementProcessor, ResourceProcessor, StationProcessor, UsableProcessor,
                      DoorProcessor, WeaponProcessor, PlacedObjectProcessor, NoteProcessor>()
      .Transient();
  // The views ask the container for all processors of their own kind, so a new class takes effect
  // only once it is listed here. Until then its type counts as unhandled and resets the view.
  container
      .BindInterfaces<LootOrResourceProcessor, StationTextProcessor, NoteTextProcessor, DoorTextProcessor>()
      .Transient();
  // Placement is absent, so the crosshair keeps its default icon while something is being placed.
  container
      .BindInterfaces<LootCrosshairProcessor, ResourceCrosshairProcessor, WeaponCrosshairProcessor,
                      UsableCrosshairProcessor, DoorCrosshairProcessor, PlacedObjectCrosshairProcessor,
                      StationCrosshairProcessor, NoteCrosshairProcessor>()
      .Transient();
}
