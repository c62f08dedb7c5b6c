/*
 * Makes the engine's built-in asset and component classes known with one registration call for
 * each. They are grouped as assets, colliders, interface parts with their sprites, and then
 * animation, sound and cameras. Nothing is registered by linking this in: it takes a call to
 * RegisterEngineClasses, and it has to come before whatever relies on these registrations. A class
 * that is left out here has to be registered elsewhere.
 */
#include "engine/engine_classes.h"

#include "engine/animator.h"
#include "engine/assets.h"
#include "engine/audio_source.h"
#include "engine/camera.h"
#include "engine/camera_effects.h"
#include "engine/camera_rig.h"
#include "engine/canvas.h"
#include "engine/colliders.h"
#include "engine/widgets.h"

namespace engine {

void RegisterEngineClasses() {
  RegisterAsset<Sprite>();
  RegisterAsset<Texture>();
  RegisterAsset<Material>();
  RegisterAsset<AudioClip>();
  RegisterAsset<Mesh>();

  RegisterComponent<BoxCollider>();
  RegisterComponent<SphereCollider>();
  RegisterComponent<CapsuleCollider>();
  RegisterComponent<MeshCollider>();

  RegisterComponent<RectTransform>();
  RegisterComponent<Canvas>();
  RegisterComponent<CanvasGroup>();
  RegisterComponent<GraphicRaycaster>();
  RegisterComponent<Text>();
  RegisterComponent<Image>();
  RegisterComponent<SpriteRenderer>();
  RegisterComponent<Button>();
  RegisterComponent<ToggleGroup>();
  RegisterComponent<Toggle>();
  RegisterComponent<Slider>();

  RegisterComponent<Animator>();
  RegisterComponent<AudioSource>();
  RegisterComponent<Camera>();
  RegisterComponent<CameraBrain>();
  RegisterComponent<VirtualCamera>();
  RegisterComponent<BlurEffect>();
  RegisterComponent<CloudsEffect>();
}

}  // namespace engine
