/*
 * Turns bindings, which say under what types an object can be asked for and where it comes from,
 * into objects, and runs the lives of those objects. A Binder edits a run of bindings in a
 * Container, whose State maps each contract to the bindings that offer it. A request goes to the
 * nearest container with a fitting binding, where Give returns the stored object or has Construct
 * resolve the parameters in the same way. Finish a binding before its first request, because a
 * stored object is returned without another look at the settings. Initialize collects and starts
 * the hook objects, and Dispose ends them in reverse.
 */
#include "inject/container.h"

#include <algorithm>
#include <string>
#include <unordered_map>

#include "engine/objects/scene_object.h"
#include "inject/signal_bus.h"
#include "types/log.h"

namespace inject {

namespace detail {

struct Binding {
  // Transient makes an object for each request, Cached one for each binding. Single makes one for
  // each class in the container, even if several bindings name that class. An instance handed over
  // through From takes precedence over all three.
  enum class Lifetime { Transient, Cached, Single };

  // The class of the object, or the contract where the object comes from elsewhere.
  const Class* made;
  // Must stay in step with State::offers, which has one entry for each contract listed here.
  std::vector<types::TypeToken> contracts;
  Lifetime lifetime = Lifetime::Transient;
  bool isNonLazy = false;
  int initializeOrder = 0;
  Id id;
  std::vector<types::TypeToken> consumers;  // empty: everybody
  std::vector<Argument> arguments;
  Source source;  // empty: the class's constructor
  std::function<void(void*)> whenMade;

  // The stored object. It stays empty for a transient binding unless From fills it.
  Instance instance;
  Binding* next = nullptr;

  // For a single object that is constructed here, the class decides, not the binding.
  bool IsSharedByClass() const { return lifetime == Lifetime::Single && !source; }
};

}  // namespace detail

using detail::Binding;

namespace {

// A binding as one of its contracts.
struct Offered {
  Binding* binding;
  Contract::Cast cast;

  // An interface may lie at another address than the object itself, so the pointer has to pass
  // through the cast before it is used as the contract's type.
  void* Of(const Instance& instance) const { return cast ? cast(instance.object) : instance.object; }
  bool Serves(const Id& id, types::TypeToken consumer) const {
    return binding->id == id &&
           (binding->consumers.empty() || std::ranges::count(binding->consumers, consumer));
  }
};

// Many objects offer these side by side, so a hook in common does not mean that a service is
// already bound.
bool IsHook(types::TypeToken contract) {
  static const types::TypeToken hooks[] = {types::TypeOf<IInitializable>(), types::TypeOf<ITickable>(),
                                           types::TypeOf<ILateTickable>(),  types::TypeOf<IFixedTickable>(),
                                           types::TypeOf<IGuiRenderable>(), types::TypeOf<IDisposable>()};
  return std::ranges::count(hooks, contract) != 0;
}

// What is being made at the moment, outermost first.
struct Making {
  types::TypeToken type;
  const Binding* binding;
};
// One list for all containers, so a circle that runs through a parent is noticed too. It is a
// plain global, so objects must be made on one thread at a time.
std::vector<Making> beingMade;

// The entry also goes when an exception leaves the scope; otherwise a later request would take the
// object to be still in the making.
struct MakingScope {
  MakingScope(types::TypeToken type, const Binding* binding) { beingMade.push_back({type, binding}); }
  ~MakingScope() { beingMade.pop_back(); }
};

// Explains an error.
std::string WhileMaking() {
  // If A needs B and B needs an unbound C, the list holds A, B and the text becomes ", while
  // making B for A".
  std::string text;
  for (auto making = beingMade.rbegin(); making != beingMade.rend(); ++making) {
    text += (text.empty() ? ", while making " : " for ") + making->type.Name();
  }
  return text;
}

// The first value of the type, which is then gone from the list.
Instance Take(std::vector<Argument>& arguments, types::TypeToken type) {
  // The type must match exactly, and without a match the result is empty. As the value is removed,
  // two parameters of one type get the first and second value in turn.
  const auto found = std::ranges::find(arguments, type, &Argument::type);
  if (found == arguments.end()) return {};
  Instance value = std::move(found->value);
  arguments.erase(found);
  return value;
}

}  // namespace

// An object that is bound to a hook interface.
struct Container::Hook {
  void* target;
  Binding* binding;

  template <class Interface>
  void Call(void (Interface::*hook)()) const {
    // A hook that throws is logged under its class, and the hooks after it still run.
    try {
      (static_cast<Interface*>(target)->*hook)();
    } catch (...) {
      types::Log::CurrentException(binding->made->type.Name());
    }
  }
};

struct Container::State {
  // The signals are built from the member, as the argument has been moved from by then. This
  // relies on parent being declared before signals.
  explicit State(std::shared_ptr<Container> above)
      : parent(std::move(above)), signals(parent ? &parent->signals() : nullptr) {}

  // Shared, so that the parent and its objects outlive the objects here that use them.
  std::shared_ptr<Container> parent;
  SignalBus signals;
  engine::Handle<engine::SceneObject> holder;
  // Held by pointer so that a Binding keeps its address while the list grows; offers, hooks and
  // Binders point at it. Unbinding takes away contracts but leaves the Binding here.
  std::vector<std::unique_ptr<Binding>> bindings;
  std::unordered_map<types::TypeToken, std::vector<Offered>> offers;
  std::unordered_map<types::TypeToken, Instance> singles;
  // In the order in which they were completed, so that each object goes before those that it uses.
  std::vector<std::shared_ptr<void>> kept;

  std::vector<Hook> ticks;
  std::vector<Hook> lateTicks;
  std::vector<Hook> fixedTicks;
  std::vector<Hook> disposals;
  bool isInitialized = false;
  bool isDisposed = false;

  const std::vector<Offered>& OffersOf(types::TypeToken contract) const {
    static const std::vector<Offered> none;
    const auto found = offers.find(contract);
    return found == offers.end() ? none : found->second;
  }

  bool HasMade(const Binding& binding) const {
    return binding.instance.object || (binding.IsSharedByClass() && singles.contains(binding.made->type));
  }

  void Withdraw(const Binding& binding, types::TypeToken contract) {
    std::erase_if(offers[contract], [&](const Offered& offer) { return offer.binding == &binding; });
  }

  // The binding that serves here: one for this very consumer before one for everybody.
  const Offered* Find(types::TypeToken contract, const Id& id, types::TypeToken consumer) const {
    const Offered* best = nullptr;
    bool isAmbiguous = false;
    for (const Offered& offer : OffersOf(contract)) {
      if (!offer.Serves(id, consumer)) continue;
      const bool isForAll = offer.binding->consumers.empty();
      if (best && isForAll && !best->binding->consumers.empty()) continue;
      // Only two of the same rank clash. With two bindings for everybody the flag is set, but one
      // for this consumer that follows replaces them and clears it, as the ranks differ.
      isAmbiguous = best && isForAll == best->binding->consumers.empty();
      best = &offer;
    }
    if (isAmbiguous) throw ResolveError("Several bindings serve " + contract.Name() + WhileMaking());
    return best;
  }
};

// --- Binder

template <class Action>
Binder& Binder::ForEach(Action action) {
  // Walks the chain of all bindings in the order they were added, with last_ included. A helper
  // that is added later lies beyond last_ and is not changed.
  for (Binding* binding = first_;; binding = binding->next) {
    action(*binding);
    if (binding == last_) return *this;
  }
}

Binder& Binder::Single() {
  return ForEach([](Binding& binding) { binding.lifetime = Binding::Lifetime::Single; });
}

Binder& Binder::Cached() {
  return ForEach([](Binding& binding) { binding.lifetime = Binding::Lifetime::Cached; });
}

Binder& Binder::Transient() {
  return ForEach([](Binding& binding) { binding.lifetime = Binding::Lifetime::Transient; });
}

Binder& Binder::NonLazy() {
  return ForEach([](Binding& binding) { binding.isNonLazy = true; });
}

Binder& Binder::WithId(Id id) {
  return ForEach([&](Binding& binding) { binding.id = id; });
}

Binder& Binder::IfNotBound() {
  // Compares with what is bound in this container at the time of the call, under the id set so
  // far. WithId therefore has to come before it, and parents do not count.
  return ForEach([&](Binding& binding) {
    const auto isBound = [&](types::TypeToken contract) {
      return !IsHook(contract) &&
             std::ranges::any_of(container_->state_->OffersOf(contract), [&](const Offered& offer) {
               return offer.binding != &binding && offer.binding->id == binding.id;
             });
    };
    // One contract that is taken is enough to withdraw the binding from all its contracts, hooks
    // included.
    if (!std::ranges::any_of(binding.contracts, isBound)) return;
    for (types::TypeToken contract : std::exchange(binding.contracts, {})) {
      container_->state_->Withdraw(binding, contract);
    }
    // Without this CreateRoots would still make the object. A NonLazy that follows would switch it
    // on again.
    binding.isNonLazy = false;
  });
}

Binder& Binder::WhenInjectedInto(std::vector<types::TypeToken> consumers) {
  return ForEach([&](Binding& binding) { binding.consumers = consumers; });
}

Binder& Binder::InitializeOrder(int order) {
  return ForEach([&](Binding& binding) { binding.initializeOrder = order; });
}

Binder& Binder::Without(types::TypeToken contract) {
  return ForEach([&](Binding& binding) {
    std::erase(binding.contracts, contract);
    container_->state_->Withdraw(binding, contract);
  });
}

Binder& Binder::WithArgumentList(const std::vector<Argument>& arguments) {
  return ForEach([&](Binding& binding) {
    binding.arguments.insert(binding.arguments.end(), arguments.begin(), arguments.end());
  });
}

void Binder::SetClass(const Class& made, Contract::Cast toContract) {
  ForEach([&](Binding& binding) {
    // Only the address is stored, so the description must outlive the binding.
    binding.made = &made;
    for (types::TypeToken contract : binding.contracts) {
      for (Offered& offer : container_->state_->offers[contract]) {
        // The object now comes as the new class, so the old cast would start from the wrong type.
        // The one cast is used for every contract of the binding and must suit each.
        if (offer.binding == &binding) offer.cast = toContract;
      }
    }
  });
}

Binder& Binder::From(Instance instance) {
  // Asked only when there is no instance, which is an error then.
  SetSource([](const Class&) { return Instance(); });
  ForEach([&](Binding& binding) { binding.instance = instance; });
  if (instance.owner) container_->state_->kept.push_back(std::move(instance.owner));
  return *this;
}

void Binder::SetSource(detail::Source source) {
  ForEach([&](Binding& binding) { binding.source = source; });
}

void Binder::SetWhenMade(std::function<void(void*)> action) {
  ForEach([&](Binding& binding) { binding.whenMade = action; });
}

Binder Binder::AddHelper(const Class& helper) { return container_->Add(helper, Container::Offer::Nothing); }

Instance Binder::Give(Parameter::Kind kind) { return container_->Give(*first_, kind); }

// --- Container: binding

Container::Container(std::shared_ptr<Container> parent) : state_(std::make_unique<State>(std::move(parent))) {
  Bind<Container>().FromInstance(*this);
  Bind<SignalBus>().FromInstance(signals());
}

Container::~Container() {
  // The hooks must run while the objects still exist.
  Dispose();
  // These copies of the owners have to go first; otherwise taking an owner off kept would not
  // destroy its object, and the order kept there would be lost.
  for (const auto& binding : state_->bindings) {
    binding->instance = {};
    binding->source = nullptr;
  }
  state_->singles.clear();
  while (!state_->kept.empty()) state_->kept.pop_back();
}

Binder Container::Add(const Class& made, Offer offer) {
  Binding& binding = *state_->bindings.emplace_back(std::make_unique<Binding>());
  if (state_->bindings.size() > 1) state_->bindings.end()[-2]->next = &binding;
  binding.made = &made;
  const auto offerAs = [&](const Contract& contract) {
    // A class may list an interface twice, and a second offer would make the binding clash with
    // itself in Find.
    if (std::ranges::count(binding.contracts, contract.type)) return;
    binding.contracts.push_back(contract.type);
    state_->offers[contract.type].push_back({&binding, contract.cast});
  };
  if (offer == Offer::Self || offer == Offer::SelfAndInterfaces) offerAs({made.type, nullptr});
  if (offer == Offer::Interfaces || offer == Offer::SelfAndInterfaces) {
    if (made.interfaces.empty() && offer == Offer::Interfaces) {
      throw types::InvalidOperationError(made.type.Name() + " says of no interface that it implements it");
    }
    for (const Contract& contract : made.interfaces) offerAs(contract);
  }
  return {*this, &binding, &binding};
}

Binder Container::AddAll(std::initializer_list<const Class*> classes, Offer offer) {
  Binding* first = nullptr;
  Binding* last = nullptr;
  for (const Class* made : classes) {
    last = Add(*made, offer).last_;
    if (!first) first = last;
  }
  return {*this, first, last};
}

bool Container::IsBound(types::TypeToken contract) const { return !state_->OffersOf(contract).empty(); }

void Container::Unbind(types::TypeToken contract) {
  // The offers tell which bindings are concerned, so they are erased only afterwards. A non-lazy
  // binding is still made by CreateRoots.
  for (const Offered& offer : state_->offers[contract]) std::erase(offer.binding->contracts, contract);
  state_->offers.erase(contract);
}

void Container::UnbindAll() {
  // This includes the container's own bindings of itself and its signal bus. Objects already made
  // live on until the container is destroyed.
  for (const auto& binding : state_->bindings) {
    binding->contracts.clear();
    binding->isNonLazy = false;
  }
  state_->offers.clear();
}

// --- Container: resolving

Instance Container::TryResolve(types::TypeToken contract, const Id& id, Parameter::Kind kind,
                               types::TypeToken consumer) {
  for (Container* container = this; container; container = container->state_->parent.get()) {
    const Offered* found = container->state_->Find(contract, id, consumer);
    if (!found) continue;
    const Offered offer = *found;  // making the object may bind more
    // Made by the container that has the binding, so its parameters are resolved from there
    // upwards and never from the child that asked.
    Instance instance = container->Give(*offer.binding, kind);
    instance.object = offer.Of(instance);
    return instance;
  }
  return {};
}

Instance Container::Resolve(types::TypeToken contract, const Id& id, Parameter::Kind kind) {
  Instance found = TryResolve(contract, id, kind);
  if (!found.object) throw ResolveError("Nothing is bound to " + contract.Name() + WhileMaking());
  return found;
}

std::vector<void*> Container::ResolveAll(types::TypeToken contract, Parameter::Kind kind,
                                         types::TypeToken consumer) {
  std::vector<void*> objects;
  for (Container* container = this; container; container = container->state_->parent.get()) {
    // A copy, because making an object may bind more and move the list.
    const std::vector<Offered> offers = container->state_->OffersOf(contract);
    for (const Offered& offer : offers) {
      // Unlike Find, this takes bindings for everybody together with those for this consumer, and
      // an object bound twice appears twice.
      if (offer.Serves({}, consumer)) objects.push_back(offer.Of(container->Give(*offer.binding, kind)));
    }
    if (kind == Parameter::Kind::AllOwn) break;
  }
  return objects;
}

void* Container::ResolveAs(types::TypeToken contract, types::TypeToken interface) {
  for (Container* container = this; container; container = container->state_->parent.get()) {
    const Offered* found = container->state_->Find(contract, {}, {});
    if (!found) continue;
    Binding& binding = *found->binding;
    const Instance instance = container->Give(binding, Parameter::Kind::Required);
    // The cast starts from the object's own class, so the one stored for the contract is not used
    // here.
    return Offered{&binding, binding.made->CastTo(interface)}.Of(instance);
  }
  throw ResolveError("Nothing is bound to " + contract.Name() + WhileMaking());
}

// --- Container: making

Instance Container::Give(Binding& binding, Parameter::Kind kind) {
  if (binding.instance.object) return binding.instance;
  if (binding.IsSharedByClass()) {
    const auto made = state_->singles.find(binding.made->type);
    // Another binding has made the object already, so this binding's arguments and whenMade are
    // not used.
    if (made != state_->singles.end()) return binding.instance = made->second;
  }
  // Reached only if nothing is stored yet, as when two constructors need each other. Transient
  // objects are never stored, so for them a circle through later injection ends here too.
  if (std::ranges::count(beingMade, &binding, &Making::binding)) {
    throw ResolveError(binding.made->type.Name() + " is needed to make itself" + WhileMaking());
  }
  const MakingScope scope(binding.made->type, &binding);

  Instance instance;
  if (binding.source) {
    instance = binding.source(*binding.made);
    if (!instance.object) {
      throw ResolveError("The binding of " + binding.made->type.Name() + " gives nothing" + WhileMaking());
    }
  } else {
    // Here the binding's arguments come last and fill only what no container supplies.
    void* object = Construct(*binding.made, {}, binding.arguments);
    instance = {object, std::shared_ptr<void>(object, binding.made->destroy)};
  }
  // Known before it gets its services, so that two objects may need each other after their construction.
  const bool isTransient = binding.lifetime == Binding::Lifetime::Transient;
  if (!isTransient) binding.instance = instance;
  if (binding.IsSharedByClass()) state_->singles[binding.made->type] = instance;
  try {
    // An object from a source gets no services here, though whenMade still runs for it.
    if (!binding.source) InjectInto(*binding.made, instance.object);
    if (binding.whenMade) binding.whenMade(instance.object);
  } catch (...) {
    // Forgotten, so that the next request starts anew instead of receiving a half-finished object.
    binding.instance = {};
    if (binding.IsSharedByClass()) state_->singles.erase(binding.made->type);
    // What was made for it meanwhile may point at it.
    if (!isTransient && instance.owner) state_->kept.push_back(instance.owner);
    throw;
  }
  // Added only now, after all that was made for it. A transient object for a Shared parameter is
  // left to whoever asked for it, and is not held until the container ends.
  if (instance.owner && !(isTransient && kind == Parameter::Kind::Shared))
    state_->kept.push_back(instance.owner);
  return instance;
}

void* Container::Construct(const Class& type, std::vector<Argument> first, std::vector<Argument> last) {
  if (!type.make) throw ResolveError(type.type.Name() + " is no class that can be made" + WhileMaking());
  std::vector<Supply> supplies(type.parameters.size());
  for (std::size_t i = 0; i < supplies.size(); ++i) {
    const auto& [contract, kind] = type.parameters[i];
    if (kind == Parameter::Kind::All || kind == Parameter::Kind::AllOwn) {
      // Lists are filled from bindings alone; arguments are not considered, and an empty list is
      // no error.
      supplies[i].objects = ResolveAll(contract, kind, type.type);
      continue;
    }
    Instance& value = supplies[i];
    // Values in first override bindings, while those in last stand in only if no container up the
    // chain has one.
    value = Take(first, contract);
    if (!value.object) value = TryResolve(contract, {}, kind, type.type);
    if (!value.object) value = Take(last, contract);
    if (!value.object && kind != Parameter::Kind::Optional) {
      throw ResolveError("Nothing is bound to " + contract.Name() + WhileMaking());
    }
  }
  return type.make(supplies.data());
}

void Container::InjectInto(const Class& type, void* object) {
  if (type.injected) Inject(*type.injected(object));
}

void* Container::Make(const Class& type, std::vector<Argument> arguments) {
  // Without a binding the entry serves error texts only and never counts as a circle.
  const MakingScope scope(type.type, nullptr);
  // Destroys the object if its injection throws. On success the caller owns it, as the container
  // does not keep it.
  std::unique_ptr<void, void (*)(void*)> object(Construct(type, std::move(arguments), {}), type.destroy);
  InjectInto(type, object.get());
  return object.release();
}

void Container::Inject(Injected& object) {
  object.Inject(*this);
  object.OnInjected();
}

SignalBus& Container::signals() { return state_->signals; }

engine::SceneObject* Container::holder() const { return state_->holder.Get(); }
void Container::holder(engine::SceneObject& object) { state_->holder = &object; }

// --- Container: life

void Container::CreateRoots() {
  // By index, because making an object may add bindings; those are then visited as well.
  for (std::size_t i = 0; i < state_->bindings.size(); ++i) {
    Binding& binding = *state_->bindings[i];
    if (binding.isNonLazy) Give(binding, Parameter::Kind::Required);
  }
}

void Container::Initialize() {
  if (state_->parent) state_->parent->Initialize();
  // Marked before anything is made, so that a call from a constructor or hook returns at once
  // instead of starting over.
  if (state_->isDisposed || std::exchange(state_->isInitialized, true)) return;
  // All lists are complete before the first Initialize runs, so what the hooks bind is not in
  // them. A transient binding gives each list an object of its own.
  std::vector<Hook> initializations = FindHooks(types::TypeOf<IInitializable>(), Existing::AndNew);
  state_->fixedTicks = FindHooks(types::TypeOf<IFixedTickable>(), Existing::AndNew);
  state_->ticks = FindHooks(types::TypeOf<ITickable>(), Existing::AndNew);
  state_->lateTicks = FindHooks(types::TypeOf<ILateTickable>(), Existing::AndNew);
  state_->disposals = FindHooks(types::TypeOf<IDisposable>(), Existing::AndNew);
  // With orders 0, -10, 0 the second goes first, then the two zeros as they were bound. The ticks
  // are not sorted and keep the order of binding.
  std::ranges::stable_sort(initializations, {},
                           [](const Hook& hook) { return hook.binding->initializeOrder; });
  CallHooks(initializations, &IInitializable::Initialize);
}

void Container::FixedTick() {
  Initialize();
  CallHooks(state_->fixedTicks, &IFixedTickable::FixedTick);
}

void Container::Tick() {
  Initialize();
  CallHooks(state_->ticks, &ITickable::Tick);
}

void Container::LateTick() {
  Initialize();
  CallHooks(state_->lateTicks, &ILateTickable::LateTick);
}

void Container::Dispose() {
  if (std::exchange(state_->isDisposed, true)) return;
  std::vector<Hook> disposals = std::move(state_->disposals);
  // Without Initialize there is no list yet. Only objects that exist are taken, so that nothing is
  // made just to be disposed of.
  if (!state_->isInitialized) disposals = FindHooks(types::TypeOf<IDisposable>(), Existing::Only);
  std::ranges::stable_sort(disposals, {}, [](const Hook& hook) { return hook.binding->initializeOrder; });
  // Backwards, so what was initialized first is disposed of last. CallHooks would not do, since it
  // stops once isDisposed is set.
  for (auto hook = disposals.rbegin(); hook != disposals.rend(); ++hook) hook->Call(&IDisposable::Dispose);
  state_->signals.End();
}

std::vector<Container::Hook> Container::FindHooks(types::TypeToken interface, Existing existing) {
  std::vector<Hook> hooks;
  // Only this container's offers, whatever their id or consumers; a parent runs its own hooks.
  const std::vector<Offered> offers = state_->OffersOf(interface);
  for (const Offered& offer : offers) {
    Binding& binding = *offer.binding;
    if (existing == Existing::Only && !state_->HasMade(binding)) continue;
    try {
      // The pointer is already of the interface's type, as Hook::Call needs it. If making the
      // object fails, that is logged and the other hooks are still found.
      void* target = offer.Of(Give(binding, Parameter::Kind::Required));
      // One object may be bound twice.
      if (!std::ranges::count(hooks, target, &Hook::target)) hooks.push_back({target, &binding});
    } catch (...) {
      types::Log::CurrentException(binding.made->type.Name());
    }
  }
  return hooks;
}

template <class Interface>
void Container::CallHooks(const std::vector<Hook>& hooks, void (Interface::*hook)()) {
  for (const Hook& each : hooks) {
    if (state_->isDisposed) return;  // by one of them
    each.Call(hook);
  }
}

}  // namespace inject
