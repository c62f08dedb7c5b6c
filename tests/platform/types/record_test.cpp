#include "types/record.h"

#include <gtest/gtest.h>

#include "types/maths.h"
#include "types/value.h"

namespace Game::Signals {

ENUM(EFruit, (None, 0), (Apple, 1), (Pear, 2), (Plum, 4))

struct Override {
  std::string name;
};

struct SignalFruit {
  EFruit Fruit = EFruit::None;
  int Count = 0;
  std::optional<float> Weight;
  std::vector<std::string> Names;

  RECORD(SignalFruit, (Fruit), (Count, Override{"amount"}, types::StoredName{"count"}), (Weight), (Names))
};

}  // namespace Game::Signals

namespace {

using Game::Signals::EFruit;
using Game::Signals::SignalFruit;

TEST(TypeNames, ComeFromTheCompiler) {
  EXPECT_EQ(types::FullTypeName<SignalFruit>(), "Game.Signals.SignalFruit");
  EXPECT_EQ(types::TypeName<SignalFruit>(), "SignalFruit");
  EXPECT_EQ(types::FullTypeName<int>(), "Int32");
  EXPECT_EQ(types::TypeName<std::string>(), "String");
}

TEST(Records, DescribeTheirFieldsInOrder) {
  const types::RecordType& type = types::RecordTypeOf<SignalFruit>();
  ASSERT_EQ(type.fields().size(), 4u);
  EXPECT_STREQ(type.fields()[1].name, "Count");
  EXPECT_EQ(type.fields()[1].FileName(), "count");
  EXPECT_EQ(type.fields()[1].attributes.Find<Game::Signals::Override>()->name, "amount");
  SignalFruit fruit{EFruit::Pear, 3, 1.5f, {"a"}};
  EXPECT_EQ(static_cast<const types::IntegerType&>(type.fields()[0].Type()).Get(type.fields()[0].In(&fruit)), 2);
}

}  // namespace
