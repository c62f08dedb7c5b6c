#pragma once

#include <string>
#include <utility>

#include "analytics/pipeline/event_handler.h"
#include "types/enums.h"

// Signals and proxied calls that change what a back end knows of the player.
namespace Libs::Analytics {

ENUM(UserCustomPropertyOperationType, (Set, 0), (SetOnce, 1), (Increment, 2), (IncrementBy, 3), (Multiply, 4),
     (Max, 5), (Min, 6), (Push, 7), (PushUnique, 8), (Pull, 9))

// On a signal's field, or on an operation for its result: the value changes that property.
struct AbstractUserCustomPropertyAttribute {
  std::string UserProperty;
  UserCustomPropertyOperationType OperationType;
};

// Each back end has a family of these attributes, and reads no other.
template <class BackEnd>
struct UserPropertyAttributes {
  using enum UserCustomPropertyOperationType;

  // On a signal whose fields carry the attributes below.
  struct UserCustomPropertyUpdaterAttribute {};

  template <UserCustomPropertyOperationType Operation>
  struct Attribute : AbstractUserCustomPropertyAttribute {
    explicit Attribute(std::string userProperty = {})
        : AbstractUserCustomPropertyAttribute{std::move(userProperty), Operation} {}
  };
  using SetUserCustomPropertyAttribute = Attribute<Set>;
  using SetOnceAbstractUserCustomPropertyAttribute = Attribute<SetOnce>;
  using IncrementAbstractUserCustomPropertyAttribute = Attribute<Increment>;
  using IncrementByAbstractUserCustomPropertyAttribute = Attribute<IncrementBy>;
  using MultiplyAbstractUserCustomPropertyAttribute = Attribute<Multiply>;
  using MaxAbstractUserCustomPropertyAttribute = Attribute<Max>;
  using MinAbstractUserCustomPropertyAttribute = Attribute<Min>;
  using PushAbstractUserCustomPropertyAttribute = Attribute<Push>;
  using PushUniqueAbstractUserCustomPropertyAttribute = Attribute<PushUnique>;
  using PullUniqueAbstractUserCustomPropertyAttribute = Attribute<Pull>;

  static bool IsUpdater(const types::AttributeList& attributes) {
    return attributes.Find<UserCustomPropertyUpdaterAttribute>() != nullptr;
  }
  // Null when there is none of the family.
  static const AbstractUserCustomPropertyAttribute* Find(const types::AttributeList& attributes) {
    return FindAny<Set, SetOnce, Increment, IncrementBy, Multiply, Max, Min, Push, PushUnique, Pull>(
        attributes);
  }

 private:
  template <UserCustomPropertyOperationType... Operations>
  static const AbstractUserCustomPropertyAttribute* FindAny(const types::AttributeList& attributes) {
    const AbstractUserCustomPropertyAttribute* found = nullptr;
    ((found = found ? found : attributes.Find<Attribute<Operations>>()), ...);
    return found;
  }
};

// An ArgumentError for an attribute that names no property, and for an operation that returns nothing.
class AUserPropertyUpdateHandler : public IAnalyticHandler {
 public:
  void HandleSignal(const Payload& payload) override;
  void HandleSignalProxyAfter(const Proxifier::IReturnMessage& message) override;

 protected:
  // The name is the subclass's, for its errors.
  template <class Family>
  AUserPropertyUpdateHandler(std::string name, Family)
      : name_(std::move(name)), isUpdater_(&Family::IsUpdater), find_(&Family::Find) {}

  virtual void Apply(UserCustomPropertyOperationType operationType, const std::string& key,
                     const types::Value& value) = 0;

  // Carries out the operations that all back ends have. An InvalidCastError for a value that is no Number.
  template <class Number, class UserDetails>
  static void ApplyTo(UserDetails& details, UserCustomPropertyOperationType operationType,
                      const std::string& key, const types::Value& value) {
    using enum UserCustomPropertyOperationType;
    const auto number = [&] { return Cast(types::ValueTypeOf<Number>(), value).template Get<Number>(); };
    switch (operationType) {
      case Set:
        return details.Set(key, value.ToText());
      case SetOnce:
        return details.SetOnce(key, value.ToText());
      case Increment:
        return details.Increment(key);
      case IncrementBy:
        return details.IncrementBy(key, number());
      case Multiply:
        return details.Multiply(key, number());
      case Max:
        return details.Max(key, number());
      case Min:
        return details.Min(key, number());
      default:
        throw types::ArgumentOutOfRangeError("operationType", types::TextOf(operationType),
                                             "There is no such operationType");
    }
  }

 private:
  // The value as it is where it does not fit.
  static types::Value Cast(const types::ValueType& to, const types::Value& value);
  void Update(const AbstractUserCustomPropertyAttribute& attribute, const types::Value& value);

  std::string name_;
  bool (*isUpdater_)(const types::AttributeList&);
  const AbstractUserCustomPropertyAttribute* (*find_)(const types::AttributeList&);
};

}  // namespace Libs::Analytics
