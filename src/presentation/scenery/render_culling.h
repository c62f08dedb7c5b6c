#pragma once

#include <vector>

#include "engine/objects/scene_object.h"
#include "engine/rendering/renderers.h"
#include "presentation/scenery_services.h"

namespace Game::Optimization::RenderDisabler {

// Something that is shown only to a target nearer than its radius.
class ARenderableBehaviour : public engine::Component {
 public:
  types::Vector3 Position() const { return object().position() + center; }
  float Radius() const { return radius; }
  // Does nothing when it is so already.
  void SetActive(bool isRendered);

  // From the object's position, along the world's axes.
  types::Vector3 center;
  float radius = 0;

  RECORD(ARenderableBehaviour, (center), (radius))

 protected:
  virtual void RenderEnable() = 0;
  virtual void RenderDisable() = 0;

 private:
  bool isRendered_ = true;
};

class MeshRenderableBehaviour final : public ARenderableBehaviour {
 public:
  std::vector<engine::Handle<engine::MeshRenderer>> renderers;

  RECORD_EXTENDS(MeshRenderableBehaviour, ARenderableBehaviour, (renderers))

 private:
  void RenderEnable() override { EnableRenderers(true); }
  void RenderDisable() override { EnableRenderers(false); }
  void EnableRenderers(bool enabled);
};

// Hides all its renderables at the start. Whenever the target has moved far enough, at first from the origin,
// it decides anew which of them are shown.
class RenderDisableBehaviour final : public engine::Component, public IRendererDisableService {
 public:
  engine::SceneObject* Target() const override { return target_.Get(); }
  void Target(engine::SceneObject* target) override { target_ = target; }

  void OnStart() override;
  void OnUpdate() override;
  // In the editor: the radius of each renderable.
  void OnGizmos() override;

  std::vector<engine::Handle<ARenderableBehaviour>> renderables;
  // The square of that distance.
  int sqrExecutionOffset = 0;

  RECORD(RenderDisableBehaviour, (renderables), (sqrExecutionOffset))

 private:
  engine::Handle<engine::SceneObject> target_;
  types::Vector3 previousPosition_;
};

}  // namespace Game::Optimization::RenderDisabler
