#pragma once

#include <functional>
#include <memory>
#include <string>
#include <type_traits>
#include <utility>
#include <vector>

#include "inject/class.h"
#include "inject/id.h"
#include "types/errors.h"

namespace engine {
class SceneObject;
class Template;
struct ComponentClass;
template <class T>
const ComponentClass& ComponentClassOf();
}  // namespace engine

namespace inject {

class Container;

// A value for a constructor parameter of exactly that type.
struct Argument {
  types::TypeToken type;
  Instance value;
};

namespace detail {

struct Binding;

// Gives a new object of the class for which it is asked.
using Source = std::function<Instance(const Class& made)>;

template <class T, class Given>
Instance InstanceAs(Given* object, std::shared_ptr<void> owner) {
  if (!object) return {};
  if constexpr (std::is_convertible_v<Given*, T*>) {
    return {static_cast<T*>(object), std::move(owner)};
  } else {
    T* found = dynamic_cast<T*>(object);
    if (!found) throw types::InvalidCastError("The object given is no " + types::TypeName<T>());
    return {found, std::move(owner)};
  }
}

// Takes over whatever an installer, a method or a factory gives for a T: a reference or plain pointer to an
// object that somebody else keeps, or a smart pointer or handle.
template <class T, class From>
Instance InstanceOf(From&& from) {
  using Given = std::decay_t<From>;
  if constexpr (std::is_pointer_v<Given>) {
    return InstanceAs<T>(from, nullptr);
  } else if constexpr (requires { typename Given::element_type; }) {
    auto* const object = from.get();
    return InstanceAs<T>(object, std::shared_ptr<void>(std::forward<From>(from)));
  } else if constexpr (requires { from.template As<T>(); }) {
    return InstanceAs<T>(from.Get(), std::make_shared<Given>(from));
  } else {
    static_assert(std::is_lvalue_reference_v<From>, "an object that is not kept by anybody");
    return InstanceAs<T>(&from, nullptr);
  }
}

template <class Value>
struct ArgumentFrom {
  static Argument Of(Value value) {
    return {types::TypeOf<Value>(), InstanceOf<Value>(std::make_shared<Value>(std::move(value)))};
  }
};
template <>
struct ArgumentFrom<const char*> : ArgumentFrom<std::string> {};
template <class T>
struct ArgumentFrom<T*> {
  static Argument Of(T* value) { return {types::TypeOf<T>(), InstanceOf<T>(value)}; }
};
template <class T>
struct ArgumentFrom<std::shared_ptr<T>> {
  static Argument Of(std::shared_ptr<T> value) {
    return {types::TypeOf<T>(), InstanceOf<T>(std::move(value))};
  }
};
template <class T>
struct ArgumentFrom<engine::Handle<T>> {
  static Argument Of(const engine::Handle<T>& value) { return {types::TypeOf<T>(), InstanceOf<T>(value)}; }
};

}  // namespace detail

template <class Value>
Argument ArgumentOf(Value&& value) {
  return detail::ArgumentFrom<std::decay_t<Value>>::Of(std::forward<Value>(value));
}

// Sets the options of one binding, or of several that were made together. It may be handed on, and used for
// as long as the container installs. Without a lifetime every consumer gets a new object.
class Binder {
 public:
  // One object for the class in this container, also when several bindings name the class.
  Binder& Single();
  // One object for this binding.
  Binder& Cached();
  Binder& Transient();
  // Made as soon as everything is installed, whether or not anybody asks for it.
  Binder& NonLazy();

  // Serves only those who ask with this id.
  Binder& WithId(Id id);
  // Drops the binding when one of its contracts is bound in this container already; hooks don't count.
  Binder& IfNotBound();
  // Serves only the constructors of these classes, and is preferred there to a binding for everyone.
  template <class... Consumers>
  Binder& WhenInjectedInto() {
    return WhenInjectedInto({types::TypeOf<Consumers>()...});
  }
  Binder& WhenInjectedInto(std::vector<types::TypeToken> consumers);
  // Initialise hooks run by ascending order, then in binding order. The default is 0.
  Binder& InitializeOrder(int order);
  // Takes one contract back.
  template <class Contract>
  Binder& Without() {
    return Without(types::TypeOf<Contract>());
  }
  Binder& Without(types::TypeToken contract);
  // For constructor parameters that no binding supplies, found by exact type; several of one type are used in
  // their order. A pointer, shared pointer or handle stands for the object that it points at.
  template <class... Values>
  Binder& WithArguments(Values&&... values) {
    return WithArgumentList({ArgumentOf(std::forward<Values>(values))...});
  }
  Binder& WithArgumentList(const std::vector<Argument>& arguments);

  // An object that exists, for a contract that is known only at run time. Its pointer is of the bound type.
  Binder& From(Instance instance);
  // The component of the bound class in a new copy of the template. The action gets the finished copy first:
  // to hide it, say. Without a parent the copy stands among the roots of the container's scene.
  Binder& FromTemplate(std::shared_ptr<engine::Template> original, engine::SceneObject* parent = nullptr,
                       std::function<void(engine::SceneObject&)> whenMade = nullptr);

 protected:
  friend class Container;
  template <class T>
  friend class SourceBinder;
  template <class Pool>
  friend class PoolBinder;

  // Trivial to copy and to drop: installers make hundreds.
  Binder(Container& container, detail::Binding* first, detail::Binding* last)
      : container_(&container), first_(first), last_(last) {}

  void SetClass(const Class& made, Contract::Cast toContract);
  void SetSource(detail::Source source);
  void SetNewObject(const engine::ComponentClass& componentClass);
  void SetWhenMade(std::function<void(void*)> action);
  // Another binding, under no contract, that belongs to this one.
  Binder AddHelper(const Class& helper);
  // Its object, in the form of a constructor parameter.
  template <class Form>
  Form Get() {
    Supply supply{Give(detail::ParameterOf<Form>::value.kind)};
    return detail::ParameterOf<Form>::From(supply);
  }
  Instance Give(Parameter::Kind kind);

  Container* container_;
  detail::Binding* first_;
  detail::Binding* last_;

 private:
  template <class Action>
  Binder& ForEach(Action action);
};

// A binding of one class or interface, whose object can come from elsewhere than its constructor.
template <class T>
class SourceBinder : public Binder {
 public:
  SourceBinder(const Binder& binder) : Binder(binder) {}

  // The class that serves the contract.
  template <class Implementation>
  SourceBinder<Implementation> To() {
    SetClass(ClassOf<Implementation>(), detail::CastTo<T, Implementation>);
    return *this;
  }

  // A class that is chosen at run time; an InvalidCastError when it does not offer the contract.
  Binder& To(const Class& implementation) {
    SetClass(implementation, implementation.CastTo(types::TypeOf<T>()));
    return *this;
  }

  // An object that exists: a reference, pointer, smart pointer or handle. Only the latter two keep it alive.
  template <class Object>
  SourceBinder& FromInstance(Object&& object) {
    From(detail::InstanceOf<T>(std::forward<Object>(object)));
    return *this;
  }

  // What the function returns, in any of these forms. It may take the container.
  template <class Method>
  SourceBinder& FromMethod(Method method) {
    if constexpr (std::is_invocable_v<Method, Container&>) {
      SetSource([method = std::move(method), container = container_](const Class&) {
        return detail::InstanceOf<T>(method(*container));
      });
    } else {
      SetSource([method = std::move(method)](const Class&) { return detail::InstanceOf<T>(method()); });
    }
    return *this;
  }

  // What Create() of a factory object returns. The factory belongs to this binding; the options can give it
  // arguments.
  template <class Factory>
  SourceBinder& FromFactory(const std::function<void(Binder&)>& options = nullptr) {
    Binder factory = AddHelper(ClassOf<Factory>()).Cached();
    if (options) options(factory);
    SetSource(
        [factory](const Class&) mutable { return detail::InstanceOf<T>(factory.Get<Factory&>().Create()); });
    return *this;
  }

  // A new component on a new scene object.
  Binder& FromNewObject() {
    SetNewObject(engine::ComponentClassOf<T>());
    return *this;
  }
};

}  // namespace inject
