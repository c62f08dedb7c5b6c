/*
 * Checks that a deep copy of an asset owns its rows and points into them, while a sprite its rows
 * refer to stays shared with the original.
 */
#include "engine/content/asset_copy.h"

#include <gtest/gtest.h>

namespace {

struct Row {
  std::vector<int> counts;
  std::shared_ptr<engine::Sprite> icon;

  RECORD(Row, (counts), (icon))
};

struct Table : engine::DataAsset {
  void OnLoaded() override { first = &rows.front(); }

  std::vector<Row> rows;
  // RECORD leaves this out, so the copy must get it anew from its own rows: the test writes 10
  // there and reads it back through here.
  const Row* first = nullptr;

  RECORD(Table, (rows))
};

TEST(DeepCopy, HasRowsAndCachesOfItsOwnAndSharesOtherAssets) {
  Table original;
  original.name("Loot");
  original.rows = {{{1, 2}, std::make_shared<engine::Sprite>()}};
  original.OnLoaded();

  const auto copy = engine::DeepCopy(original);
  copy->rows[0].counts[1] = 10;
  EXPECT_EQ(copy->name(), "Loot");
  EXPECT_EQ(copy->first->counts, (std::vector{1, 10}));
  EXPECT_EQ(original.first->counts, (std::vector{1, 2}));
  EXPECT_EQ(copy->rows[0].icon, original.rows[0].icon);

  struct Longer : Table {};
  EXPECT_THROW(engine::DeepCopy<Table>(Longer()), types::InvalidCastError);
}

}  // namespace
