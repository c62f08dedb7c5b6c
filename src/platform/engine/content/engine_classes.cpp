/*
 * Fills the registries in which content files look up class names. It has to run before any file
 * that names one of these classes is read, since a component class that is not registered is
 * refused at its place in the file.
 */
#include "engine/content/engine_classes.h"

#include "engine/animation/animator.h"
#include "engine/animation/clip_player.h"
#include "engine/animation/rig.h"
#include "engine/audio/audio_source.h"
#include "engine/canvas/canvas.h"
#include "engine/canvas/widgets.h"
#include "engine/content/assets.h"
#include "engine/navigation/nav_mesh_agent.h"
#include "engine/navigation/nav_mesh_obstacle.h"
#include "engine/navigation/nav_mesh_surface.h"
#include "engine/objects/entity_link.h"
#include "engine/particles/particle_system.h"
#include "engine/physics/character_controller.h"
#include "engine/physics/colliders.h"
#include "engine/physics/rigid_body.h"
#include "engine/rendering/camera.h"
#include "engine/rendering/camera_effects.h"
#include "engine/rendering/camera_rig.h"
#include "engine/rendering/lighting.h"
#include "engine/rendering/renderers.h"
#include "engine/rendering/texture.h"

namespace engine {

// A new engine class that files should name needs its line here; defining it is not enough. Asset
// classes must be constructible without arguments, because their entry creates them with a plain
// `new`.
void RegisterEngineClasses() {
  // It describes no fields, so its entry gives a null description.
  RegisterAsset<Sprite>();
  RegisterAsset<Texture>();
  RegisterAsset<Material>();
  // Its one described field is the length, which stays at 1 second unless a file sets it.
  RegisterAsset<AudioClip>();
  RegisterAsset<Mesh>();
  RegisterAsset<AnimatorController>();
  RegisterAsset<AnimationClip>();

  // Components already present are matched by class entry, so a file can change those that came
  // with a template.
  RegisterComponent<BoxCollider>();
  RegisterComponent<SphereCollider>();
  RegisterComponent<CapsuleCollider>();
  RegisterComponent<MeshCollider>();
  RegisterComponent<CharacterController>();
  RegisterComponent<RigidBody>();

  RegisterComponent<EntityLink>();

  RegisterComponent<NavMeshAgent>();
  RegisterComponent<NavMeshExclusion>();
  RegisterComponent<NavMeshObstacle>();
  RegisterComponent<NavMeshSurface>();

  RegisterComponent<RectTransform>();
  RegisterComponent<Canvas>();
  RegisterComponent<CanvasScaler>();
  RegisterComponent<CanvasGroup>();
  RegisterComponent<GraphicRaycaster>();
  RegisterComponent<PointerDownTrigger>();
  RegisterComponent<Text>();
  // Its references may stay empty without counting as a flaw, as for all classes whose full name
  // starts with "engine.".
  RegisterComponent<Image>();
  RegisterComponent<SpriteRenderer>();
  RegisterComponent<Button>();
  RegisterComponent<ToggleGroup>();
  RegisterComponent<Toggle>();
  RegisterComponent<Slider>();

  RegisterComponent<Animator>();
  RegisterComponent<ClipPlayer>();
  RegisterComponent<RigLayer>();
  RegisterComponent<MultiParentConstraint>();
  RegisterComponent<TwoBoneConstraint>();
  RegisterComponent<ChainConstraint>();

  RegisterComponent<AudioSource>();
  RegisterComponent<Camera>();
  RegisterComponent<CameraBrain>();
  RegisterComponent<VirtualCamera>();
  RegisterComponent<BlurEffect>();
  RegisterComponent<CloudsEffect>();
  RegisterComponent<Light>();
  RegisterComponent<MeshFilter>();
  RegisterComponent<MeshRenderer>();
  RegisterComponent<ParticleRenderer>();
  RegisterComponent<ParticleSystem>();
}

}  // namespace engine
