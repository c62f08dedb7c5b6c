/*
 * Checks that a link on a scene object holds its entity after the entity is destroyed, and lets
 * the context reuse it once the link is undone or its object destroyed.
 */
#include "engine/objects/entity_link.h"

#include <gtest/gtest.h>

#include "engine/device/device.h"
#include "engine/objects/scene_object.h"
#include "farm.h"

namespace {

TEST(EntityLink, KeepsItsEntityFromBeingUsedAgainUntilItIsUnlinkedOrDestroyed) {
  FarmContext farm;
  engine::Device device;
  const engine::Handle<engine::EntityLink> link = &engine::SceneObject::Create()->Add<engine::EntityLink>();
  for (const bool destroysObject : {false, true}) {
    FarmEntity* cow = farm.CreateEntity();
    link->Link(*cow);
    EXPECT_THROW(link->Link(*cow), types::InvalidOperationError);
    cow->Destroy();
    EXPECT_EQ(link->entity(), cow);
    EXPECT_NE(farm.CreateEntity(), cow);

    if (destroysObject)
      engine::Destroy(link->object());
    else
      link->Unlink();
    EXPECT_FALSE(link->IsLinked());
    // Unlinking again must do nothing, even when the object is already destroyed.
    link->Unlink();
    EXPECT_EQ(farm.CreateEntity(), cow);
  }
}

}  // namespace
