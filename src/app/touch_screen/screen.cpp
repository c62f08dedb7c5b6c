/*
 * Gathers what can be seen and touched at this moment and puts it into words. Look fills one
 * Screen: a CanvasReader walks each canvas for controls, bars and texts, after which the debug
 * GUI's texts, the sights before the main camera and the narrator's remarks are added. The walk
 * passes the nearest control downwards, so that texts below a reachable one end up in its caption.
 * ReachableOn makes the same walk over a single canvas and keeps just the reachable controls.
 * Screen::ToString prints the result and numbers the controls in the order of Screen::Reachable.
 */
#include "touch_screen/screen.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include <algorithm>
#include <cmath>
#include <numbers>
#include <optional>
#include <set>

#include "engine/canvas/canvas.h"
#include "engine/canvas/widgets.h"
#include "engine/content/scenes.h"
#include "engine/debug/gui.h"
#include "engine/device/device.h"
#include "engine/device/narrator.h"
#include "engine/device/phone.h"
#include "engine/navigation/nav_mesh_agent.h"
#include "engine/objects/entity_link.h"
#include "engine/physics/colliders.h"
#include "engine/rendering/renderers.h"

namespace touch_screen {
namespace {

using engine::SceneObject;
using types::Vector2;
using types::Vector3;

// Limits the different names among sights that cannot walk; those that can walk are not counted.
constexpr std::size_t MostThings = 10;
// A canvas group with less is as good as invisible.
constexpr float LeastAlpha = 0.01f;

template <class... Handlers>
struct HandlerKinds {
  static bool AnyOn(SceneObject& object) {
    return std::ranges::any_of(object.components(), [](engine::Component* component) {
      return (engine::EnabledHandler<Handlers>(*component) || ...);
    });
  }
  // Whether any kind of event of a touch on the struck object goes to the control.
  static bool AnyLeads(SceneObject* struck, const SceneObject& control) {
    // A label struck on a button is a different object from the button, so the handler found from
    // the struck object is compared, not that object itself. One matching kind is enough.
    return ((engine::FindHandler<Handlers>(struck) == &control) || ...);
  }
};
using Touches =
    HandlerKinds<engine::PointerDownHandler, engine::PointerUpHandler, engine::PointerClickHandler,
                 engine::BeginDragHandler, engine::DragHandler, engine::DropHandler>;

// "<b>Axe</b>\nx2" reads "Axe x2".
std::string Plain(std::string_view text) {
  std::string plain;
  for (std::size_t at = 0; at < text.size(); ++at) {
    // Markup is skipped by jumping to its '>', which the loop then steps past. A '<' with no '>'
    // after it is ordinary text, so "1 < 2" stays whole.
    const std::size_t end = text[at] == '<' ? text.find('>', at) : text.npos;
    if (end != text.npos)
      at = end;
    else
      plain += text[at] == '\n' ? ' ' : text[at];
  }
  return plain;
}

// At least one digit, and nothing outside the second set: "0/12" and "x2" pass, "x" has no digit,
// and "+2 PLANK" has letters.
bool IsFigure(std::string_view text) {
  return text.find_first_of("0123456789") != text.npos &&
         text.find_first_not_of("0123456789x/.,:+-% ") == text.npos;
}

void Append(std::string& list, const std::string& entry) { list += (list.empty() ? "" : ", ") + entry; }

// Walks one canvas.
class CanvasReader {
 public:
  // Each canvas gets a reader of its own, so told_ starts empty and no figure is joined to a text
  // from another canvas, although they all write to the same Screen.
  CanvasReader(engine::Device& device, const engine::Canvas& canvas, Screen& screen)
      : pointers_(device.Part<engine::Pointers>()),
        size_(device.settings().screenSize),
        canvas_(canvas.object()),
        screen_(screen) {}

  // The control: the nearest one above the object, as an index.
  void Read(SceneObject& object, std::optional<std::size_t> control = {}) {
    // Returning here leaves out everything below the object too, so a faded group hides its
    // controls as well as its texts.
    const auto* group = object.Get<engine::CanvasGroup>();
    if (!object.ActiveInHierarchy() || (group && group->alpha() < LeastAlpha)) return;

    const auto* slider = object.Get<engine::Slider>();
    // A slider that cannot be moved becomes a bar and not a control, so what is below it still
    // belongs to the control above. With values from 0 to 120, 30 gives a fill of 0.25; an empty
    // range gives 0 instead of a division by zero.
    if (slider && !slider->interactable()) {
      const float range = slider->maxValue() - slider->minValue();
      screen_.bars.push_back(
          {object.name(), range > 0 ? (slider->value() - slider->minValue()) / range : 0, ""});
    } else if (Touches::AnyOn(object)) {
      screen_.controls.push_back(ControlOf(object));
      // An index, because a control nested deeper is pushed to the same vector and may move its
      // elements, which would leave a pointer dangling.
      control = screen_.controls.size() - 1;
    }
    if (const auto* graphic = object.Get<engine::Graphic>(); graphic && IsSeen(*graphic))
      ReadGraphic(*graphic, control ? &screen_.controls[*control] : nullptr);

    // A child with its own canvas is skipped because Look starts a walk at every canvas it finds;
    // going down here would tell its contents twice.
    for (SceneObject* child : object.children()) {
      if (!child->Get<engine::Canvas>()) Read(*child, control);
    }
  }

 private:
  void ReadGraphic(const engine::Graphic& graphic, Control* control) {
    if (const auto* text = dynamic_cast<const engine::Text*>(&graphic)) {
      const std::string plain = Plain(text->text());
      // Texts on a covered control are dropped, those on a control that is merely disabled are
      // told as free texts, and those on a reachable one join its caption.
      if (plain.empty() || (control && control->isCovered)) return;
      control && control->isReachable ? Append(control->caption, plain) : TellText(plain, text->object());
    } else if (const auto* image = dynamic_cast<const engine::Image*>(&graphic)) {
      // The tag is tested before the sprite, so a bar is never told as a picture. It is listed
      // even on an unreachable control, but then without that control's name.
      if (image->object().tag() == "Bar")
        screen_.bars.push_back({image->object().name(), image->fillAmount(),
                                control && control->isReachable ? control->name : ""});
      else if (image->sprite() && !control)
        TellPicture(*image);
      else if (image->sprite() && control->isReachable)
        Append(control->caption, image->sprite()->name());
    }
  }

  void TellPicture(const engine::Image& image) {
    screen_.texts.push_back(image.sprite()->name());
    told_ = {image.object().parent(), true};
  }

  // "Plank" and "0/12" beside each other read "Plank 0/12"; "+2 PLANK" says all that the picture beside it
  // does.
  void TellText(const std::string& text, const SceneObject& object) {
    // The test for a parent matters: told_.parent starts as null, so an object without a parent
    // would otherwise seem to be beside something, and back() would be called when there may be no
    // text.
    const bool isBeside = object.parent() && object.parent() == told_.parent;
    // Figures are tried first, so "x2" beside the picture "Axe" gives "Axe x2" and does not
    // replace the name.
    if (isBeside && IsFigure(text))
      screen_.texts.back() += " " + text;
    else if (isBeside && told_.isPicture)
      screen_.texts.back() = text;
    else
      screen_.texts.push_back(text);
    // No longer a picture, so a second wordy text under the same parent gets its own entry instead
    // of overwriting this one.
    told_ = {object.parent(), false};
  }

  Control ControlOf(SceneObject& object) const {
    // Without a free point the control counts as covered, and its own position stands in for the
    // point. An object without a Selectable has nothing that could disable it.
    const std::optional<Vector2> point = FreePoint(object);
    const auto* widget = object.Get<engine::Selectable>();
    Control control{&object, object.name(), "", point.value_or(OnScreen(object.position())),
                    point && (!widget || widget->IsInteractable()), !point};
    // The state is written first, and texts found later in the walk follow it: a toggle labelled
    // "Music" ends up as "on, Music".
    if (const auto* toggle = object.Get<engine::Toggle>()) control.caption = toggle->isOn() ? "on" : "off";
    if (const auto* slider = object.Get<engine::Slider>())
      control.caption = fmt::format("at {:.3g} from {:.3g} to {:.3g}", slider->value(), slider->minValue(),
                                    slider->maxValue());
    return control;
  }

  // A point at which nothing covers the control; its middle if that will do.
  std::optional<Vector2> FreePoint(const SceneObject& control) const {
    // Fractions of the graphic's size, kept under one half to stay inside its edges. For a width
    // of 200 the columns tried are 0, 40, -40, 90 and -90, so each graphic gets up to 25 tries,
    // the middle first.
    constexpr float fromMiddle[] = {0, 0.2f, -0.2f, 0.45f, -0.45f};
    for (const auto* graphic : control.GetAllInChildren<engine::Graphic>()) {
      const auto* rectangle = graphic->object().Get<engine::RectTransform>();
      if (!rectangle || !graphic->raycastTarget()) continue;
      for (const float y : fromMiddle) {
        for (const float x : fromMiddle) {
          const Vector2 size = rectangle->sizeDelta();
          const Vector2 point = OnScreen(graphic->object().TransformPoint({x * size.x, y * size.y, 0}));
          // Points outside the screen are not tried, so a control that lies wholly outside it is
          // reported as covered too.
          if (IsOnScreen(point) && Touches::AnyLeads(pointers_.Struck(point), control)) return point;
        }
      }
    }
    return std::nullopt;
  }

  // A bar that blinks is there all the same.
  bool IsSeen(const engine::Graphic& graphic) const {
    // The tag excuses a bar from the alpha test only; it must still be enabled and have its
    // position on the screen.
    return graphic.enabled() && (graphic.color().a >= LeastAlpha || graphic.object().tag() == "Bar") &&
           IsOnScreen(OnScreen(graphic.object().position()));
  }

  Vector2 OnScreen(const Vector3& world) const {
    // Takes one unit along the canvas for one pixel, with the canvas's position at the middle of
    // the screen. On 1920 by 1080, an offset of 100 right and 50 up gives (1060, 590).
    const Vector3 offset = world - canvas_.position();
    return size_ * 0.5f + Vector2{Dot(offset, canvas_.right()), Dot(offset, canvas_.up())};
  }
  bool IsOnScreen(const Vector2& point) const { return types::Rect{0, 0, size_.x, size_.y}.Contains(point); }

  engine::Pointers& pointers_;
  Vector2 size_;
  const SceneObject& canvas_;
  Screen& screen_;
  // The text or picture that was told last.
  struct {
    const SceneObject* parent = nullptr;
    bool isPicture = false;
  } told_;
};

// With atan2 the signs of both sides count, so directions behind come out beyond 90 degrees: (1,
// 1) gives 45 and (0, -1) gives 180.
float Degrees(float opposite, float adjacent) {
  return std::atan2(opposite, adjacent) * 180 / std::numbers::pi_v<float>;
}

bool IsPartOfPlayer(const SceneObject& object) {
  return object.tag() == "Player" || (object.parent() && IsPartOfPlayer(*object.parent()));
}

// What a person takes for one thing: all below an object that stands for an entity, or else the single
// object.
SceneObject& ThingOf(SceneObject& part) {
  // The search goes upwards and takes the nearest link in use; a link that is not linked is passed
  // over.
  for (SceneObject* object = &part; object; object = object->parent()) {
    const auto* link = object->Get<engine::EntityLink>();
    if (link && link->IsLinked()) return *object;
  }
  return part;
}

bool IsVisible(const SceneObject& thing) {
  return std::ranges::any_of(thing.GetAllInChildren<engine::Renderer>(),
                             [](const engine::Renderer* renderer) { return renderer->enabled(); });
}

// Of what is solid. Whoever lies on the ground is in nobody's way, and has only a place.
types::Bounds BoundsOf(const SceneObject& thing) {
  // Optional, so that the first solid collider starts the box; growing a default box would pull
  // the origin into it.
  std::optional<types::Bounds> bounds;
  for (const auto* collider : thing.GetAllInChildren<engine::Collider>()) {
    if (!collider->enabled() || collider->isTrigger()) continue;
    if (bounds)
      bounds->Encapsulate(collider->bounds());
    else
      bounds = collider->bounds();
  }
  return bounds.value_or(types::Bounds{thing.position(), {}});
}

std::string NameOf(const engine::Phone& phone, const SceneObject& thing) {
  std::string title = phone.narrator() ? phone.narrator()->TitleOf(thing) : "";
  return title.empty() ? thing.name() : title;
}

std::vector<Sight> Sights(engine::Device& device) {
  const engine::Camera* camera = engine::Camera::Main();
  if (!camera) return {};
  const SceneObject& eye = camera->object();
  // Pitch is positive above the horizon, and yaw turns from z towards x. The direction to each
  // thing is measured in the same way below, so the angles can be subtracted.
  const float pitch = Degrees(eye.forward().y, std::hypot(eye.forward().x, eye.forward().z));
  const float yaw = Degrees(eye.forward().x, eye.forward().z);

  std::set<const SceneObject*> known;
  std::vector<Sight> sights;
  for (const auto* collider : device.scenes().FindAll<engine::Collider>()) {
    const SceneObject& thing = ThingOf(collider->object());
    // Whom the camera follows is no sight, nor is what surrounds it.
    if (!known.insert(&thing).second || IsPartOfPlayer(thing) || !IsVisible(thing)) continue;
    const types::Bounds bounds = BoundsOf(thing);
    const Vector3 way = bounds.center - eye.position();
    // Takes the short way round: from a yaw of 170 to a direction of -170 is 20 to the right, not
    // -340. The last test below puts the eye at the height of the box's centre, so it rejects
    // whatever the eye stands within, above or below, such as the ground.
    const float right = types::DeltaAngle(yaw, Degrees(way.x, way.z));
    // Pools park their views far below the world.
    if (std::abs(right) > 90 || way.Length() > camera->farClipPlane() ||
        bounds.Contains({eye.position().x, bounds.center.y, eye.position().z}))
      continue;
    // With the camera 30 degrees down, a thing 20 degrees below the horizon is 10 up in the
    // picture.
    sights.push_back({NameOf(device.phone(), thing), way.Length(), right,
                      Degrees(way.y, std::hypot(way.x, way.z)) - pitch,
                      thing.Get<engine::NavMeshAgent>() != nullptr});
  }
  // Must precede the filter below, which keeps the first of each name and so relies on the nearest
  // coming first.
  std::ranges::stable_sort(sights, {}, &Sight::distance);

  // Trees at 4 and 9 metres leave the one at 4. Once the set is full, further things that cannot
  // walk are dropped, while walkers pass without entering it.
  std::set<std::string> things;
  std::erase_if(sights, [&](const Sight& sight) {
    return !sight.walks && (things.size() == MostThings || !things.insert(sight.name).second);
  });
  return sights;
}

std::string Bearing(float degrees, std::string_view positive, std::string_view negative) {
  // Below half a degree nothing is said; -12.3 with "right" and "left" gives ", 12° left".
  return std::abs(degrees) < 0.5f
             ? ""
             : fmt::format(", {:.0f}° {}", std::abs(degrees), degrees > 0 ? positive : negative);
}

}  // namespace

std::string Control::ToString() const { return caption.empty() ? name : name + ": " + caption; }

// Keeps the order of the walk. ToString counts from 1, so the control shown as 3 is element 2
// here.
std::vector<Control> Screen::Reachable() const {
  std::vector<Control> reachable = controls;
  std::erase_if(reachable, [](const Control& control) { return !control.isReachable; });
  return reachable;
}

std::string Screen::ToString() const {
  std::string lines;
  int number = 0;
  for (const Control& control : Reachable()) {
    if (number == 0) lines += "Controls:\n";
    lines += fmt::format("{:4}  {}\n", ++number, control.ToString());
  }
  if (!sights.empty()) lines += "Before the camera:\n";
  for (const Sight& sight : sights) {
    lines += fmt::format("      {}: {:.1f} m{}{}\n", sight.name, sight.distance,
                         Bearing(sight.right, "right", "left"), Bearing(sight.up, "up", "down"));
  }
  if (!debugTexts.empty()) lines += fmt::format("The developers' panel: {}\n", fmt::join(debugTexts, " | "));

  // Last, where a person sees them above his prompt.
  if (!texts.empty()) lines += fmt::format("Texts: {}\n", fmt::join(texts, " | "));
  std::string fills;
  for (const Bar& bar : bars) {
    Append(fills, fmt::format("{}{} {:.0f}%", bar.name, bar.control.empty() ? "" : " of " + bar.control,
                              bar.fill * 100));
  }
  if (!fills.empty()) lines += "Bars: " + fills + "\n";
  // The full stop is added here, so remarks are expected without one.
  for (const std::string& remark : remarks) lines += remark + ".\n";
  return lines.empty() ? "Nothing is shown.\n" : lines;
}

std::vector<Control> ReachableOn(engine::Device& device, const engine::Canvas& canvas) {
  Screen screen;
  CanvasReader(device, canvas, screen).Read(canvas.object());
  return screen.Reachable();
}

Screen Look(engine::Device& device) {
  Screen screen;
  for (const auto* canvas : device.scenes().FindAll<engine::Canvas>())
    CanvasReader(device, *canvas, screen).Read(canvas->object());
  for (const engine::GuiControl& control : device.Part<engine::Gui>().Controls()) {
    if (!control.text.empty()) screen.debugTexts.push_back(Plain(control.text));
  }
  screen.sights = Sights(device);
  // Without a narrator the remarks stay empty, and NameOf falls back to the objects' own names.
  if (const engine::Narrator* narrator = device.phone().narrator()) screen.remarks = narrator->Remarks();
  return screen;
}

}  // namespace touch_screen
