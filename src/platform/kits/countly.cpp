/*
 * Records calls to the analytics kit as a name with arguments, and answers the asynchronous ones
 * with an empty response. A single Recorder implements all three services, so their calls end up
 * in kit.calls in the order in which they were made. Plain calls go through Keep; those that
 * return a Task go through Begin, which calls Keep first.
 */
#include "kits/countly.h"

#include "rx/scheduler.h"

namespace kits {

class FakeCountly::Recorder final : public EventService, public UserDetailsService, public ViewService {
  using Key = const std::string&;
  using Texts = const std::vector<std::string>&;

 public:
  Recorder(FakeCountly& kit, engine::Device& device) : kit_(kit), device_(device) {}

  Task RecordEventAsync(const EventModel& event, bool useNumberInSameSession) override {
    return Begin("RecordEvent", {{"key", event.key},
                                 {"segmentation", event.segmentation},
                                 {"numbered", useNumberInSameSession},
                                 {"count", event.count},
                                 {"sum", event.sum},
                                 {"duration", event.duration}});
  }

  void Set(Key key, const std::string& value) override { Keep("Set", {{key, value}}); }
  void SetOnce(Key key, const std::string& value) override { Keep("SetOnce", {{key, value}}); }
  // Recorded with the number 1 as its argument but under its own name, so it stays distinct from
  // IncrementBy with 1.
  void Increment(Key key) override { Keep("Increment", {{key, 1}}); }
  void IncrementBy(Key key, double value) override { Keep("IncrementBy", {{key, value}}); }
  void Multiply(Key key, double value) override { Keep("Multiply", {{key, value}}); }
  void Max(Key key, double value) override { Keep("Max", {{key, value}}); }
  void Min(Key key, double value) override { Keep("Min", {{key, value}}); }
  void Push(Key key, Texts values) override { Keep("Push", {{key, values}}); }
  void PushUnique(Key key, Texts values) override { Keep("PushUnique", {{key, values}}); }
  void Pull(Key key, Texts values) override { Keep("Pull", {{key, values}}); }
  Task SaveAsync() override { return Begin("Save", {}); }

  Task RecordOpenViewAsync(const std::string& name, bool hasSessionBegunWithView) override {
    // The view's name is itself the key here, with the flag as its value; RecordEvent has fixed
    // keys instead.
    return Begin("RecordOpenView", {{name, hasSessionBegunWithView}});
  }
  Task RecordCloseViewAsync(const std::string& name, bool hasSessionBegunWithView) override {
    return Begin("RecordCloseView", {{name, hasSessionBegunWithView}});
  }

 private:
  void Keep(const char* call, types::ValueMap arguments) {
    // Thrown before anything is recorded, so a broken kit leaves no trace of the call in calls.
    if (kit_.isBroken) throw types::InvalidOperationError("The analytics kit is broken");
    kit_.calls.Add({call, std::move(arguments)});
  }

  // When the kit is broken the error leaves this call directly and does not come through the Task.
  // Otherwise the response is sent from a post to the scheduler, and the shared pointer in the
  // posted action keeps the subject alive until then.
  Task Begin(const char* call, types::ValueMap arguments) {
    Keep(call, std::move(arguments));
    const auto response = std::make_shared<rx::Subject<Response>>();
    device_.scheduler().Post([response] {
      response->Next({});
      response->Complete();
    });
    return *response;
  }

  FakeCountly& kit_;
  engine::Device& device_;
};

FakeCountly::FakeCountly(engine::Device& device) : recorder_(std::make_unique<Recorder>(*this, device)) {}

// Defaulted here, where Recorder is a complete type and can be destroyed.
FakeCountly::~FakeCountly() = default;

ICountly::EventService& FakeCountly::Events() { return *recorder_; }
ICountly::UserDetailsService& FakeCountly::UserDetails() { return *recorder_; }
ICountly::ViewService& FakeCountly::Views() { return *recorder_; }

}  // namespace kits
