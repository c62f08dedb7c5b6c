#pragma once

#include <initializer_list>
#include <memory>
#include <utility>
#include <vector>

#include "inject/binder.h"
#include "inject/class.h"
#include "inject/id.h"

namespace inject {

class SignalBus;

// Raised when a contract that is asked for is not bound, or when two bindings fit equally well.
class ResolveError : public types::InvalidOperationError {
 public:
  using InvalidOperationError::InvalidOperationError;
};

// Makes the services of the project or of a scene, and gives each what its constructor asks for. Installers
// bind classes to the contracts under which others ask for them:
//
//   container.BindInterfaces<ContainerService>().Single();
//   container.BindSelfAndInterfaces<EventBus>().Single().NonLazy();
//   container.Bind<ISpawnPointValidator>().To<NavMeshPointValidator>().Single();
//   container.BindInterfaces<SelectorBuilder, SequenceBuilder, InverterBuilder>().Single();
//
// What is not bound here is looked for in the container above; what is bound here is invisible there. A class
// takes its services from the container in which it is bound, whoever asks for it.
class Container : public std::enable_shared_from_this<Container> {
 public:
  explicit Container(std::shared_ptr<Container> parent = nullptr);
  ~Container();
  Container(const Container&) = delete;
  Container& operator=(const Container&) = delete;

  // --- binding

  // Under the type itself, or with To<Implementation>() under an interface.
  template <class Contract>
  SourceBinder<Contract> Bind() {
    return Add(ClassOf<Contract>(), Offer::Self);
  }
  // Under every interface that the class implements.
  template <class T>
  SourceBinder<T> BindInterfaces() {
    return Add(ClassOf<T>(), Offer::Interfaces);
  }
  template <class T>
  SourceBinder<T> BindSelfAndInterfaces() {
    return Add(ClassOf<T>(), Offer::SelfAndInterfaces);
  }
  // Several classes with the same options, each in a binding of its own.
  template <class First, class Second, class... More>
  Binder BindInterfaces() {
    return AddAll({&ClassOf<First>(), &ClassOf<Second>(), &ClassOf<More>()...}, Offer::Interfaces);
  }
  template <class First, class Second, class... More>
  Binder BindSelfAndInterfaces() {
    return AddAll({&ClassOf<First>(), &ClassOf<Second>(), &ClassOf<More>()...}, Offer::SelfAndInterfaces);
  }
  // For a class that is chosen at run time.
  Binder Bind(const Class& contract) { return Add(contract, Offer::Self); }
  Binder BindInterfaces(const Class& type) { return Add(type, Offer::Interfaces); }
  Binder BindSelfAndInterfaces(const Class& type) { return Add(type, Offer::SelfAndInterfaces); }

  // In this container, under any id.
  template <class Contract>
  bool IsBound() const {
    return IsBound(types::TypeOf<Contract>());
  }
  bool IsBound(types::TypeToken contract) const;
  // Takes the contract from all its bindings in this container. What was given out before stays.
  template <class Contract>
  void Unbind() {
    Unbind(types::TypeOf<Contract>());
  }
  template <class Contract>
  SourceBinder<Contract> Rebind() {
    Unbind<Contract>();
    return Bind<Contract>();
  }
  void UnbindAll();

  // --- resolving; a ResolveError when the contract is not bound here or above

  template <class T>
  T& Resolve(const Id& id = {}) {
    return *static_cast<T*>(Resolve(types::TypeOf<T>(), id, Parameter::Kind::Required).object);
  }
  // What is bound to a type known only at run time, as one of the interfaces of its class.
  template <class Interface>
  Interface& Resolve(types::TypeToken contract) {
    return *static_cast<Interface*>(ResolveAs(contract, types::TypeOf<Interface>()));
  }
  // Null when it is not bound.
  template <class T>
  T* TryResolve(const Id& id = {}) {
    return static_cast<T*>(TryResolve(types::TypeOf<T>(), id, Parameter::Kind::Optional).object);
  }
  // For what is made anew for each consumer: it lives as long as its holder, not as the container.
  template <class T>
  std::shared_ptr<T> ResolveShared(const Id& id = {}) {
    Instance found = Resolve(types::TypeOf<T>(), id, Parameter::Kind::Shared);
    return {std::move(found.owner), static_cast<T*>(found.object)};
  }
  // In binding order: own container first, then those above.
  template <class T>
  std::vector<T*> ResolveAll() {
    Supply supply;
    supply.objects = ResolveAll(types::TypeOf<T>(), Parameter::Kind::All);
    return detail::ParameterOf<std::vector<T*>>::From(supply);
  }

  // Resolves what these fields point at: plain and shared pointers, handles, and lists of pointers.
  template <class... Fields>
  void Fill(Fields&... fields) {
    (FillOne(fields), ...);
  }

  // --- making and injecting

  // A new object of a class that need not be bound. The arguments come first; the other parameters are
  // resolved.
  template <class T, class... Values>
  std::unique_ptr<T> Make(Values&&... values) {
    return std::unique_ptr<T>(
        static_cast<T*>(Make(ClassOf<T>(), {ArgumentOf(std::forward<Values>(values))...})));
  }
  // Gives an object that exists its services.
  void Inject(Injected& object);

  SignalBus& signals();

  // The scene object that holds this container: what the container makes stands in its scene. Null for a
  // container without one; its objects go to the active scene.
  engine::SceneObject* holder() const;
  void holder(engine::SceneObject& object);

  // --- life

  // Makes the objects of the non-lazy bindings, in binding order.
  void CreateRoots();
  // Calls the initialise hooks, those of the container above first. Does nothing the second time; each tick
  // sees to it.
  void Initialize();
  void FixedTick();
  void Tick();
  void LateTick();
  // Calls the dispose hooks and ends the signals declared here. The objects go with the container.
  void Dispose();

 private:
  friend class Binder;

  template <class T>
  void FillOne(T*& field) {
    field = &Resolve<T>();
  }
  template <class T>
  void FillOne(engine::Handle<T>& field) {
    field = &Resolve<T>();
  }
  template <class T>
  void FillOne(std::shared_ptr<T>& field) {
    field = ResolveShared<T>();
  }
  template <class T>
  void FillOne(std::vector<T*>& field) {
    field = ResolveAll<T>();
  }

  enum class Offer { Nothing, Self, Interfaces, SelfAndInterfaces };
  struct State;
  struct Hook;

  Binder Add(const Class& made, Offer offer);
  Binder AddAll(std::initializer_list<const Class*> classes, Offer offer);
  void Unbind(types::TypeToken contract);

  // The pointers are of the contract's type. Consumer: the class whose constructor asks.
  Instance TryResolve(types::TypeToken contract, const Id& id, Parameter::Kind kind,
                      types::TypeToken consumer = {});
  Instance Resolve(types::TypeToken contract, const Id& id, Parameter::Kind kind);
  std::vector<void*> ResolveAll(types::TypeToken contract, Parameter::Kind kind,
                                types::TypeToken consumer = {});
  void* ResolveAs(types::TypeToken contract, types::TypeToken interface);

  Instance Give(detail::Binding& binding, Parameter::Kind kind);
  // Parameters come from the first arguments, then from the bindings, then from the last arguments.
  void* Construct(const Class& type, std::vector<Argument> first, std::vector<Argument> last);
  void InjectInto(const Class& type, void* object);
  void* Make(const Class& type, std::vector<Argument> arguments);

  enum class Existing { Only, AndNew };
  std::vector<Hook> FindHooks(types::TypeToken interface, Existing existing);
  template <class Interface>
  void CallHooks(const std::vector<Hook>& hooks, void (Interface::*hook)());

  std::unique_ptr<State> state_;
};

}  // namespace inject
