// The fading copy that collected loot leaves behind.

#include <algorithm>
#include <vector>

#include "core/db/items/objects.h"
#include "core/db/world/environment.h"
#include "core/loop/time_provider.h"
#include "engine/device/device.h"
#include "engine/objects/lifetime.h"
#include "engine/physics/colliders.h"
#include "engine/rendering/renderers.h"
#include "inject/factory.h"
#include "inject/scene_objects.h"
#include "rx/scheduler.h"
#include "world/objects/object_preview_service.h"
#include "world/objects/registration.h"

namespace Game::Services {
namespace {

using Db::EObjectType;

// Holds handles to a scene object and its renderers but does not own them: there is no destructor
// that removes the object. Whoever creates a preview has to destroy it, as ObjectPreviewService
// does at the end of the fade.
class LootPreviewObject {
 public:
  // It bars no way, and is not looked at in place of what lies behind.
  explicit LootPreviewObject(engine::SceneObject& root) : root_(&root) {
    for (auto* collider : root.GetAllInChildren<engine::Collider>()) engine::Destroy(*collider);
    for (auto* renderer : root.GetAllInChildren<engine::MeshRenderer>())
      meshRenderers_.emplace_back(renderer);
  }

  engine::SceneObject& Transform() const { return *root_; }

  void SetMaterial(const std::shared_ptr<engine::Material>& material) {
    for (const auto& renderer : meshRenderers_) renderer->material(material);
  }
  // Of the first renderer; 0 for a preview that shows nothing.
  float Alpha() const {
    // The fade reads this value back on each frame, so it has to see what the setter below last
    // wrote to the first renderer.
    return meshRenderers_.empty() ? 0 : meshRenderers_.front()->sharedMaterial()->GetFloat(AlphaProperty);
  }
  // On each renderer's own copy of the material.
  void Alpha(float alpha) {
    // The material from the settings is shared by the previews. Writing to it directly would make
    // the next preview start already faded.
    for (const auto& renderer : meshRenderers_) renderer->material()->SetFloat(AlphaProperty, alpha);
  }

 private:
  static constexpr int AlphaProperty = engine::Material::PropertyId("_Alpha");

  engine::Handle<engine::SceneObject> root_;
  std::vector<engine::Handle<engine::MeshRenderer>> meshRenderers_;
};

struct IObjectPreviewFactory : Implements<inject::IFactory<LootPreviewObject, EObjectType>> {};

class ObjectPreviewFactory final : public Implements<IObjectPreviewFactory> {
 public:
  INJECT(ObjectPreviewFactory(inject::Container& container, Db::Objects::IObjectBase& objects))
      : container_(container), objects_(objects) {}

  LootPreviewObject Create(EObjectType type) override {
    // A new scene object is made for each call, so several previews can fade side by side.
    return LootPreviewObject(inject::Instantiate(container_, objects_.Get(type)));
  }

 private:
  inject::Container& container_;
  const Db::Objects::IObjectBase& objects_;
};

class ObjectPreviewService final : public Implements<IObjectPreviewService> {
 public:
  INJECT(ObjectPreviewService(Db::Environment::IEnvironmentSettings& settings, IObjectPreviewFactory& factory,
                              MvUtils::TimeProvider::ITimeProvider& time))
      : settings_(settings), factory_(factory), time_(time) {}

  void Show(EObjectType type, const types::Vector3& position, const types::Quaternion& rotation) override {
    LootPreviewObject preview = factory_.Create(type);
    engine::SceneObject& root = preview.Transform();
    root.SetPose(position, rotation);
    // Has to come before the alpha is read below, or the step would be worked out from the loot's
    // own material.
    preview.SetMaterial(settings_.GetPreviewLootCollectedMaterial());

    const int frames = FadeFrames();
    // An alpha of 1 over 25 frames gives a step of 0.04. FadeFrames returns at least 1, so the
    // division is valid.
    const float step = preview.Alpha() / static_cast<float>(frames);
    // The subscription is tied to the scene object and stops with it, also if something else
    // destroys the object first. The reference root stays valid when preview is moved into the
    // lambda, because just the handle moves.
    engine::EndWith(root, engine::Device::Current().scheduler().EveryFrame(
                              [preview = std::move(preview), step, left = frames]() mutable {
                                preview.Alpha(preview.Alpha() - step);
                                // Frames are counted and alpha is not tested, so rounding cannot
                                // delay the end, and a preview without renderers goes as well.
                                if (--left == 0) engine::Destroy(preview.Transform());
                              }));
  }

 private:
  // At the present frame rate; at least one.
  int FadeFrames() const {
    const float frameSeconds = time_.DeltaTime();
    // Without frame time, for instance while game time stands still, there is nothing to divide
    // by, and the preview lasts a single frame.
    if (frameSeconds <= 0) return 1;
    // A delay of 0.5 s at 0.02 s per frame gives 25 frames. The number is fixed at the start, so
    // if the frames then take 0.04 s, the fade lasts 1 s.
    return std::max(1, types::RoundToInt(settings_.PreviewLootDestroyDelaySec() / frameSeconds));
  }

  const Db::Environment::IEnvironmentSettings& settings_;
  IObjectPreviewFactory& factory_;
  const MvUtils::TimeProvider::ITimeProvider& time_;
};

}  // namespace
}  // namespace Game::Services

void Modules::World::Objects::BindPreviews(inject::Container& container) {
  container.BindInterfaces<Game::Services::ObjectPreviewFactory>().Single();
  container.BindInterfaces<Game::Services::ObjectPreviewService>().Single();
}
