/*
 * Checks the dependency container: which binding serves a request, who shares an object, and when
 * objects are started, ticked, ended and destroyed. The small tool classes write what happens to
 * them into the shared list events, which the fixture clears before each test. Most tests use a
 * container with a parent called project, to which it turns for what it does not bind itself.
 * Bindings are declared first, and objects are made when something resolves them or when the
 * container starts.
 */
#include "inject/container.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <string>

#include "captured_log.h"
#include "inject/factory.h"
#include "inject/memory_pool.h"
#include "inject/signal_bus.h"

namespace {

using inject::Container;
using testing::ElementsAre;
using testing::HasSubstr;

struct INamed {
  virtual ~INamed() = default;
  virtual std::string Name() const = 0;
};

struct ITool : Implements<INamed> {};

// What happened to the objects of a test, in order.
std::vector<std::string> events;

class Hammer final : public Implements<ITool, inject::IInitializable, inject::IDisposable> {
 public:
  // Hammer reports its destruction and Saw does not, so a missing "~Saw" in the expected events
  // means nothing.
  ~Hammer() override { events.push_back("~Hammer"); }
  std::string Name() const override { return "Hammer"; }
  void Initialize() override { events.push_back("Hammer starts"); }
  void Dispose() override { events.push_back("Hammer ends"); }
};

class Saw final : public Implements<ITool, inject::IInitializable, inject::ITickable, inject::IDisposable> {
 public:
  std::string Name() const override { return "Saw"; }
  void Initialize() override { events.push_back("Saw starts"); }
  void Tick() override { events.push_back("Saw ticks"); }
  void Dispose() override { events.push_back("Saw ends"); }
};

class Worker {
 public:
  // Holds the tool by reference without owning it, so the tool must live longer than the worker.
  INJECT(Worker(ITool& tool)) : tool(tool) {}
  ~Worker() { events.push_back("~Worker"); }
  ITool& tool;
};

class ContainerTest : public testing::Test {
 protected:
  ContainerTest() { events.clear(); }

  std::vector<std::string> ToolNames(Container& from) {
    std::vector<std::string> names;
    for (const ITool* tool : from.ResolveAll<ITool>()) names.push_back(tool->Name());
    return names;
  }

  std::shared_ptr<Container> project = std::make_shared<Container>();
  // Declared after project and so destroyed first. What the destructors write after a test's body
  // is cleared by the next fixture.
  Container container{project};
};

// Gives the message of a ResolveError. Other exceptions pass through and fail the test.
std::string ErrorOf(const std::function<void()>& action) {
  try {
    action();
  } catch (const inject::ResolveError& error) {
    return error.what();
  }
  return "no error";
}

TEST_F(ContainerTest, LifetimesDecideWhoShares) {
  container.BindSelfAndInterfaces<Hammer>().Single();
  // Single means one object per class in the container, not per binding, so this shares the Hammer
  // bound above. Cached keeps one object for its own binding, and Transient makes a new one per
  // request.
  container.Bind<INamed>().To<Hammer>().WithId("again").Single();
  container.Bind<INamed>().To<Hammer>().WithId("cached").Cached();
  container.Bind<INamed>().To<Hammer>().WithId("new").Transient();

  INamed& single = container.Resolve<Hammer>();
  EXPECT_EQ(&container.Resolve<INamed>(), &single);
  EXPECT_EQ(&container.Resolve<INamed>("again"), &single);

  INamed& cached = container.Resolve<INamed>("cached");
  EXPECT_NE(&cached, &single);
  EXPECT_EQ(&container.Resolve<INamed>("cached"), &cached);

  EXPECT_NE(&container.Resolve<INamed>("new"), &container.Resolve<INamed>("new"));
  container.ResolveShared<INamed>("new").reset();
  // Two transient hammers were resolved by reference just before and are still alive, because the
  // container holds them. Only the one asked for with ResolveShared belonged to the caller and
  // went with the reset.
  EXPECT_THAT(events, ElementsAre("~Hammer"));
}

TEST_F(ContainerTest, ListsComeInBindingOrderOwnContainerFirst) {
  struct Shop {
    // A plain vector gathers tools from the parent as well, while OwnList stops at the container
    // itself: 3 against 2 here.
    INJECT(Shop(const std::vector<ITool*>& all, const inject::OwnList<ITool>& own))
        : all(all.size()), own(own.size()) {}
    std::size_t all, own;
  };
  project->BindInterfaces<Hammer>().Single();
  EXPECT_THAT(ToolNames(container), ElementsAre("Hammer"));
  container.BindInterfaces<Saw, Hammer>().Single();
  EXPECT_THAT(ToolNames(container), ElementsAre("Saw", "Hammer", "Hammer"));
  EXPECT_THAT(ToolNames(*project), ElementsAre("Hammer"));

  const auto shop = container.Make<Shop>();
  EXPECT_EQ(shop->all, 3u);
  EXPECT_EQ(shop->own, 2u);
}

TEST_F(ContainerTest, TheNearestContainerServesAndClassesStayInTheirs) {
  project->BindInterfaces<Hammer>().Single();
  project->Bind<Worker>().Single();
  container.BindInterfaces<Saw>().Single();

  EXPECT_EQ(container.Resolve<ITool>().Name(), "Saw");
  // Worker is bound in the project and therefore gets its tool there. Were it supplied from the
  // container that was asked, a shared object would depend on whoever came first.
  EXPECT_EQ(container.Resolve<Worker>().tool.Name(), "Hammer");
  EXPECT_EQ(&container.Resolve<Container>(), &container);
  EXPECT_EQ(project->TryResolve<Saw>(), nullptr);
}

TEST_F(ContainerTest, ABindingForOneConsumerWinsThere) {
  container.Bind<ITool>().To<Saw>().Single();
  container.Bind<ITool>().To<Hammer>().Single().WhenInjectedInto<Worker>();
  // Asking the container directly is not an injection into Container, so this binding must not
  // affect the next Resolve.
  container.Bind<ITool>().To<Hammer>().Single().WhenInjectedInto<Container>();

  EXPECT_EQ(container.Resolve<ITool>().Name(), "Saw");
  EXPECT_EQ(container.Make<Worker>()->tool.Name(), "Hammer");
}

TEST_F(ContainerTest, BindingsCanGiveWayAndBeTakenBack) {
  container.BindInterfaces<Hammer>().Single();
  // The interfaces are already taken, and so the whole binding gives way, including that of Saw to
  // itself.
  container.BindSelfAndInterfaces<Saw>().IfNotBound();
  EXPECT_EQ(container.Resolve<ITool>().Name(), "Hammer");
  EXPECT_FALSE(container.IsBound<Saw>());

  // This reference is used after its binding has been replaced, so the old Hammer has to outlive
  // the binding that made it.
  ITool& old = container.Resolve<ITool>();
  container.Rebind<ITool>().FromMethod([&]() -> ITool& { return old; }).Single();
  EXPECT_EQ(container.Resolve<ITool>().Name(), "Hammer");

  container.UnbindAll();
  EXPECT_EQ(container.TryResolve<ITool>(), nullptr);
}

TEST_F(ContainerTest, ClassesAndContractsCanBeChosenAtRunTime) {
  container.BindSelfAndInterfaces(inject::ClassOf<Saw>()).Single();
  container.Bind<INamed>().To(inject::ClassOf<Saw>()).WithId("own").Single();
  EXPECT_EQ(&container.Resolve<INamed>(types::TypeOf<Saw>()), &container.Resolve<INamed>("own"));
  EXPECT_THROW(container.Resolve<Worker>(types::TypeOf<Saw>()), types::InvalidCastError);
  // An unsuitable class is refused when it is bound, not at the first Resolve.
  EXPECT_THROW(container.Bind<Worker>().To(inject::ClassOf<Saw>()), types::InvalidCastError);
}

TEST_F(ContainerTest, ArgumentsFillWhatNoBindingSupplies) {
  struct Gun {
    INJECT(Gun(std::string name, float near, ITool* tool, float far, const INamed* none))
        : text(name + " " + std::to_string(near) + " " + tool->Name() + " " + std::to_string(far)),
          none(none) {}
    std::string text;
    const INamed* none;
  };
  container.Bind<ITool>().To<Saw>().Single();
  Hammer unused;
  // Arguments are matched by type and not by position: "gun" fills the string, and the floats go
  // in order, 1.5 to near and 3.5 to far. The tool comes from the binding, so the pointer to the
  // unused Hammer is passed over.
  container.Bind<Gun>().WithArguments(1.5f, "gun", 3.5f, static_cast<ITool*>(&unused)).Single();
  EXPECT_EQ(container.Resolve<Gun>().text, "gun 1.500000 Saw 3.500000");
  // A pointer parameter may stay null when nothing is bound to its type. A reference in its place
  // would be an error.
  EXPECT_EQ(container.Resolve<Gun>().none, nullptr);

  inject::Factory<Gun, std::string, float, float> guns(container);
  EXPECT_EQ(guns.Create("made", 1, 2)->text, "made 1.000000 Saw 2.000000");
}

// Whoever asks for the interface gets the wrapper, which holds the one real object.
TEST_F(ContainerTest, AWrapperAndItsClassShareOneObject) {
  struct Wrapper final : Implements<ITool> {
    explicit Wrapper(ITool& tool) : real(tool) {}
    std::string Name() const override { return "wrapped " + real.Name(); }
    ITool& real;
  };
  struct WrapperFactory {
    INJECT(WrapperFactory(ITool& tool)) : tool(tool) {}
    std::unique_ptr<ITool> Create() { return std::make_unique<Wrapper>(tool); }
    ITool& tool;
  };
  // Leaves ITool to the wrapper. If Hammer served it too, a request for ITool would meet two
  // bindings.
  container.BindSelfAndInterfaces<Hammer>().Single().Without<ITool>();
  // Gives the factory the real tool. Without this its constructor would ask for ITool, which is
  // made by the factory itself, and go round in a circle.
  container.Bind<ITool>().To<Hammer>().Single().WhenInjectedInto<WrapperFactory>();
  container.Bind<ITool>().FromFactory<WrapperFactory>().Single();

  ITool& wrapper = container.Resolve<ITool>();
  EXPECT_EQ(wrapper.Name(), "wrapped Hammer");
  EXPECT_EQ(&container.Resolve<ITool>(), &wrapper);
  // The wrapper's Hammer and the one resolved by class are the same object, because both bindings
  // are Single.
  EXPECT_EQ(&dynamic_cast<Wrapper&>(wrapper).real, &container.Resolve<Hammer>());
}

TEST_F(ContainerTest, ObjectsTakeServicesAfterConstructionOnceAndMayNeedEachOther) {
  struct Left;
  struct Right final : inject::Injected {
    void Inject(Container& from) override { left = &from.Resolve<Left>(); }
    Left* left = nullptr;
  };
  struct Left final : inject::Injected {
    // Fill picks what to resolve from the types of the variables: one object for the pointer and a
    // whole list for the vector.
    void Inject(Container& from) override { from.Fill(right, tools); }
    void OnInjected() override { ++injections; }
    Right* right = nullptr;
    std::vector<ITool*> tools;
    int injections = 0;
  };
  container.BindInterfaces<Saw>().Single();
  container.Bind<Left>().Single();
  container.Bind<Right>().Single();
  // Right is constructed first, then asks for Left, whose Inject asks for Right again and gets the
  // object already under way. Constructor parameters could not do this, as each side would need
  // the other one finished.
  const Right& right = container.Resolve<Right>();
  EXPECT_EQ(right.left->right, &right);
  EXPECT_EQ(right.left->tools.size(), 1u);
  EXPECT_EQ(right.left->injections, 1);
}

TEST_F(ContainerTest, PoolsReuseWhatCameBackLast) {
  struct Plank {
    int id;
  };
  struct PlankFactory {
    INJECT(PlankFactory(int first)) : next(first) {}
    std::unique_ptr<Plank> Create() { return std::make_unique<Plank>(next++); }
    int next;
  };
  struct PlankPool final : inject::MemoryPool<std::shared_ptr<Plank>> {
    INJECT(PlankPool(std::string name)) : name(std::move(name)) {}
    void OnCreated(const std::shared_ptr<Plank>& plank) override { Note("new", *plank); }
    void OnSpawned(const std::shared_ptr<Plank>& plank) override { Note("out", *plank); }
    void OnDespawned(const std::shared_ptr<Plank>& plank) override { Note("back", *plank); }
    void OnDestroyed(const std::shared_ptr<Plank>& plank) override { Note("gone", *plank); }
    void Note(const char* what, const Plank& plank) {
      events.push_back(name + " " + what + " " + std::to_string(plank.id));
    }
    std::string name;
  };
  inject::BindPool<PlankPool>(container, 1)
      .ItemsFromFactory<PlankFactory>([](inject::Binder& factory) { factory.WithArguments(7); })
      .WithArguments("planks");

  auto& pool = container.Resolve<inject::IMemoryPool<std::shared_ptr<Plank>>>();
  const auto first = pool.Spawn();
  const auto second = pool.Spawn();
  pool.Despawn(second);
  pool.Despawn(first);
  // Plank 8 already lies in the pool. Taking it back twice would let two callers hold the same
  // item, so this throws, and no "back" is noted.
  EXPECT_THROW(pool.Despawn(second), types::InvalidOperationError);
  // The pool works as a stack: 7 came back after 8 and goes out first.
  EXPECT_EQ(pool.Spawn(), first);
  // Shrinking to 0 destroys the idle plank 8 but leaves 7 alone, which is still out.
  pool.Resize(0);
  EXPECT_THROW(pool.Resize(-1), types::ArgumentOutOfRangeError);
  EXPECT_THAT(events, ElementsAre("planks new 7", "planks out 7", "planks new 8", "planks out 8",
                                  "planks back 8", "planks back 7", "planks out 7", "planks gone 8"));
}

TEST_F(ContainerTest, HooksRunInOrderAndBackwardsAtTheEnd) {
  {
    // The inner block ends the scene before the events are compared, while the project lives on.
    Container scene(project);
    project->BindInterfaces<Hammer>().Single();
    scene.BindInterfaces<Saw>().Single();
    // The lower order starts this Hammer ahead of Saw, although Saw was bound first.
    scene.BindInterfaces<Hammer>().Single().InitializeOrder(-10);
    scene.Bind<Worker>()
        .FromMethod([&] { return scene.Make<Worker>(scene.ResolveAll<ITool>()[1]); })
        .Single();
    scene.Tick();
    scene.Tick();
    scene.Resolve<Worker>();
  }
  // The first Tick starts the hooks, once, and the project's Hammer is started as well, hence two
  // starts. At the end the hooks run backwards, and only then are objects destroyed, the worker
  // before the Hammer it refers to. The project's Hammer has not ended yet, so a single "Hammer
  // ends" is expected.
  EXPECT_THAT(events, ElementsAre("Hammer starts", "Hammer starts", "Saw starts", "Saw ticks", "Saw ticks",
                                  "Saw ends", "Hammer ends", "~Worker", "~Hammer"));
}

TEST_F(ContainerTest, EndingBeforeTheStartDisposesOnlyWhatWasMade) {
  container.BindInterfaces<Hammer, Saw>().Single();
  // NonLazy lets CreateRoots make the Saw at once, while the Hammer stays unmade because nobody
  // asks for it.
  container.Bind<Saw>().Single().NonLazy();
  container.CreateRoots();
  container.Dispose();
  container.Tick();
  // Dispose does not make a Hammer just to end it, and the Tick after it neither starts nor ticks
  // anything.
  EXPECT_THAT(events, ElementsAre("Saw ends"));
}

TEST_F(ContainerTest, AFailingHookIsLoggedAndTheNextOneRuns) {
  struct Broken final : Implements<inject::IInitializable> {
    void Initialize() override { throw std::runtime_error("out of wood"); }
  };
  CapturedLog log;
  // Broken is bound first, so its error comes before Hammer's turn and would keep it from starting
  // if it got out of Initialize.
  container.BindInterfaces<Broken, Hammer>().Single();
  container.Initialize();
  EXPECT_THAT(log.lines, ElementsAre(HasSubstr("out of wood")));
  EXPECT_THAT(events, ElementsAre("Hammer starts"));
}

TEST_F(ContainerTest, ErrorsSayWhatIsMissingAndForWhom) {
  struct Boss {
    INJECT(Boss(Worker&)) {}
  };
  container.Bind<Worker>().Single();
  container.Bind<Boss>().Single();
  // The message names the missing type first and then those who needed it, from the innermost
  // outwards.
  EXPECT_EQ(ErrorOf([&] { container.Resolve<Boss>(); }),
            "Nothing is bound to ITool, while making Worker for Boss");

  container.BindInterfaces<Hammer, Saw>().Single();
  EXPECT_EQ(ErrorOf([&] { container.Resolve<Worker>(); }),
            "Several bindings serve ITool, while making Worker");

  // A null instance is a binding that exists but yields nothing, which gets a message of its own
  // and is not reported as unbound.
  container.Rebind<ITool>().FromInstance(std::shared_ptr<ITool>()).Single();
  EXPECT_EQ(ErrorOf([&] { container.Resolve<ITool>(); }),
            "The binding of ITool gives nothing, while making ITool");
}

}  // namespace
