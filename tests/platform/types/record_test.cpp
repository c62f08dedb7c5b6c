/*
 * Checks the descriptions that the macros build for enums, records and interfaces, which let code
 * reach fields and operations by name and pass values without knowing their types. The sample
 * types come first and cover an enum with single-bit values, a record, a record derived from it
 * and an interface. The tests then look up fields, box values and call operations through those
 * descriptions.
 */
#include "types/record.h"

#include <gtest/gtest.h>

#include "types/errors.h"
#include "types/operation.h"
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

struct SignalBasket : SignalFruit {
  virtual ~SignalBasket() = default;  // moves the base away from the start
  std::vector<SignalBasket> Inner;

  RECORD_EXTENDS(SignalBasket, SignalFruit, (Inner))
};

struct IShop {
  virtual ~IShop() = default;
  virtual std::optional<int> Buy(EFruit fruit, int count) = 0;
  virtual void Close() = 0;

  OPERATIONS(IShop, (Buy, Override{"purchase"}), (Close))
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
  // An ASSERT ends the test here if the count is wrong, before the indexing below could run past
  // the end.
  ASSERT_EQ(type.fields().size(), 4u);
  EXPECT_STREQ(type.fields()[1].name, "Count");
  EXPECT_EQ(type.fields()[1].FileName(), "count");
  EXPECT_EQ(type.fields()[1].attributes.Find<Game::Signals::Override>()->name, "amount");
  SignalFruit fruit{EFruit::Pear, 3, 1.5f, {"a"}};
  // The field type is cast without a check, which holds because an enum is described as an integer
  // type. Pear therefore reads as 2.
  EXPECT_EQ(static_cast<const types::IntegerType&>(type.fields()[0].Type()).Get(type.fields()[0].In(&fruit)),
            2);
}

TEST(Records, HoldTheFieldsOfTheirBaseFirst) {
  const types::RecordType& type = types::RecordTypeOf<Game::Signals::SignalBasket>();
  ASSERT_EQ(type.fields().size(), 5u);
  Game::Signals::SignalBasket basket;
  basket.Count = 7;
  // Once a stored name is given, it replaces the field's C++ name in this lookup, and case
  // matters.
  EXPECT_EQ(type.FindStored("Count"), nullptr);
  const types::Field& count = *type.FindStored("count");
  // The field belongs to the base, which does not start at the basket's own address, so In has to
  // shift the pointer to find the 7.
  EXPECT_EQ(types::Value(count.Type(), count.In(&basket)), types::Value(7));
  EXPECT_EQ(type.Find("Inner")->In(&basket), &basket.Inner);
  EXPECT_TRUE(count.IsPublic());
}

TEST(Values, AreCopiesThatKnowTheirType) {
  SignalFruit fruit{EFruit::Pear, 3, 1.5f, {"a"}};
  const types::Value value = fruit;
  fruit.Names.clear();
  EXPECT_EQ(value.Get<SignalFruit>().Names.size(), 1u);
  EXPECT_THROW(value.Get<int>(), types::InvalidCastError);
  EXPECT_EQ(value.ToText(), "SignalFruit");
  // An optional is unwrapped on boxing: without content it gives an empty value, otherwise a value
  // of the inner type.
  EXPECT_TRUE(types::Value(std::optional<int>()).IsEmpty());
  EXPECT_TRUE(types::Value(std::optional<int>(2)).Is<int>());
}

TEST(Enums, AreFoundByName) {
  EXPECT_EQ(types::ParseEnum<EFruit>("plum", types::Case::Ignored), EFruit::Plum);
  EXPECT_THROW(types::ParseEnum<EFruit>("plum"), types::ArgumentError);
  // Names parted by commas are combined as bits, 1 | 4 = 5, even though no single name stands for
  // 5. One unknown name spoils the whole text.
  EXPECT_EQ(types::ParseEnum<EFruit>("Apple, Plum"), EFruit(5));
  EXPECT_THROW(types::ParseEnum<EFruit>("Apple, Nut"), types::ArgumentError);
  EXPECT_EQ(types::EnumCount<EFruit>(), 4u);
}

TEST(Operations, AreCalledWithBoxedValues) {
  struct Shop final : Game::Signals::IShop {
    std::optional<int> Buy(EFruit fruit, int count) override {
      return fruit == EFruit::None ? std::nullopt : std::optional(2 * count);
    }
    void Close() override { isClosed = true; }
    bool isClosed = false;
  } shop;
  const auto& operations = Game::Signals::IShop::DescribeOperations();
  const types::Operation& buy = *types::FindOperation(operations, "Buy");
  EXPECT_EQ(buy.attributes.Find<Game::Signals::Override>()->name, "purchase");
  EXPECT_EQ(buy.parameters.at(0)->token(), types::TypeOf<EFruit>());
  // The operations were described for IShop, so the calls receive a pointer to that interface and
  // not to Shop.
  Game::Signals::IShop* const target = &shop;
  EXPECT_EQ(buy.call(target, std::vector<types::Value>{EFruit::Plum, 3}), types::Value(6));
  EXPECT_TRUE(buy.call(target, std::vector<types::Value>{EFruit::None, 3}).IsEmpty());
  // Boxed arguments must have the exact parameter type; the int 3 is not turned into an EFruit.
  EXPECT_THROW(buy.call(target, std::vector<types::Value>{3, 3}), types::InvalidCastError);
  // Operations keep the order of their listing, so index 1 is Close, and a null result type marks
  // one that returns nothing.
  EXPECT_EQ(operations[1].result, nullptr);
  operations[1].call(target, {});
  EXPECT_TRUE(shop.isClosed);
}

}  // namespace
