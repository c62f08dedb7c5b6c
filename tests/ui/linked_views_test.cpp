/*
 * Checks when views linked to an entity start listening, stop listening and are reset. A Gauge
 * writes down the calls it gets, first linked by hand, then inside a list that builds its elements
 * from a prefab, and last in a list whose elements are laid out beforehand.
 */
#include <gtest/gtest.h>

#include "core/contexts.h"
#include "engine/device/device.h"
#include "scenarios/harness/fresh_process.h"
#include "survival/generated/attribute_context.h"
#include "survival/generated/skill_context.h"
#include "ui/linkable_collections.h"

namespace {

using namespace Ecs::Views::Linkable::Impl::Ui;

// Keeps the calls in one string, so that a test sees their order and any repeated call.
struct Gauge final : Core::Utils::AttributeLinkableUiView {
  void Listen(AttributeEntity*) override { calls += "listen "; }
  void Unlisten(AttributeEntity*) override { calls += "unlisten "; }
  void Reset() override { calls += "reset "; }

  std::string calls;
};

class LinkedViews : public testing::Test {
 protected:
  // Members are built in this order and destroyed in reverse, so this one is in place before the
  // shared contexts are fetched.
  FreshProcess process_;
  AttributeContext& attributes_ = Contexts::sharedInstance().attribute();
  engine::Device device_;
  inject::Container container_;
  engine::Handle<engine::SceneObject> root_ = engine::SceneObject::Create("Root");
};

TEST_F(LinkedViews, AreResetWhenTheirEntityGoes) {
  Gauge& gauge = root_->Add<Gauge>();
  AttributeEntity* entity = attributes_.CreateEntity();
  gauge.Link(entity, attributes_);
  entity->Destroy();
  // The entity is gone already, so there is nothing to stop listening to and this Unlink must not
  // reset a second time.
  gauge.Unlink();
  EXPECT_EQ(std::exchange(gauge.calls, {}), "listen reset ");

  entity = attributes_.CreateEntity();
  gauge.Link(entity, attributes_);
  gauge.Unlink();
  entity->Destroy();
  EXPECT_EQ(gauge.calls, "listen unlisten reset ");

  SkillContext& skills = Contexts::sharedInstance().skill();
  EXPECT_THROW(gauge.Link(skills.CreateEntity(), skills), types::InvalidCastError);
}

TEST_F(LinkedViews, AreUnlinkedWhenTheirListDropsThemNewestFirst) {
  const auto original = engine::SceneObject::Create("Original");
  original->Add<Gauge>();
  auto& gauges = root_->Add<UiLinkableMonoCollectionBase<AttributeEntity, Gauge>>();
  gauges.prefab = std::make_shared<engine::Template>(&engine::BuildCopy(*original, nullptr, nullptr));
  gauges.collectionRoot = root_;
  container_.Inject(gauges);
  gauges.Resize(2);
  const engine::Handle<Gauge> newest = &gauges[1];
  for (const auto& gauge : gauges) gauge->Link(attributes_.CreateEntity(), attributes_);
  gauges.Resize(1);
  EXPECT_FALSE(newest);
  // The first reset comes from joining the list, the last two calls from being dropped. The handle
  // is false by now, yet the record can still be read through it.
  EXPECT_EQ(newest->calls, "reset listen unlisten reset ");
  EXPECT_THROW(gauges.Remove(*newest), types::ArgumentError);
  gauges.UnlinkAll();
  EXPECT_FALSE(gauges[0].LinkedEntity());
}

TEST_F(LinkedViews, AreResetInAStaticListWhichKeepsTheirNumber) {
  using Laid = UiStaticLinkableMonoCollectionBase<AttributeEntity, Gauge>;
  auto& gauges = root_->Add<Laid>();
  // The field is found by its stored name and comes back untyped, so the cast below must match its
  // real type exactly.
  void* items = types::RecordTypeOf<Laid>().FindStored("items")->In(&gauges);
  static_cast<std::vector<engine::Handle<Gauge>>*>(items)->emplace_back(&root_->Add<Gauge>());
  container_.Inject(gauges);
  gauges.Resize(4);
  ASSERT_EQ(gauges.Count(), 1);
  EXPECT_EQ(gauges[0].calls, "reset ");
}

}  // namespace
