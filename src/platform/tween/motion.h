#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/objects/object.h"
#include "tween/ease.h"
#include "types/maths.h"

// What runs behind the tweens that tween.h hands out.
namespace tween {

enum class Loop {
  Restart,
  Yoyo  // there and back
};

// Whom a tween belongs to: an object of the engine, or whatever else has an address.
class Target {
 public:
  Target() = default;
  template <class T>
  explicit Target(T& object) : address_(AddressOf(object)) {
    if constexpr (std::is_polymorphic_v<T>) object_ = dynamic_cast<engine::Object*>(&object);
  }

  // The same for an object and for each interface of it.
  template <class T>
  static const void* AddressOf(T& object) {
    if constexpr (std::is_polymorphic_v<T>)
      return dynamic_cast<const void*>(&object);
    else
      return &object;
  }

  bool Is(const void* address) const { return address_ == address; }
  bool IsDestroyed() const { return object_ != nullptr && !object_; }

 private:
  const void* address_ = nullptr;
  engine::Handle<engine::Object> object_;
};

// Something that goes on over a span of time, perhaps after a delay and several times over.
class Motion {
 public:
  virtual ~Motion() = default;

  Target target;
  Ease ease;
  double delay = 0;
  int loops = 1;  // below 0: endless
  Loop loop = Loop::Restart;
  bool unscaled = false;
  std::vector<std::function<void()>> whenComplete;
  std::vector<std::function<void()>> whenEnded;

  // Set by whoever runs the motion: the frame since whose end it runs, and the sequence that moves it.
  std::int64_t startFrame = 0;
  const Motion* sequence = nullptr;

  bool IsLive() const { return live_; }
  bool IsComplete() const { return complete_; }
  double Time() const { return time_; }
  // Delay and loops included; infinite when it is endless.
  double Length() const;

  // Moves on, or back, to a time since the start.
  void MoveTo(double time);
  // Back to before the start, to run again from the same start values.
  void Rewind();
  // Runs again from the start values that it had, without the delay.
  void Restart();
  // Moves to the end where there is one. Neither of these two tells anybody once the target is lost.
  // Asked to complete in the middle of a move, it finishes that move first, then completes and ends.
  void Complete();
  void End();
  // Ends without telling anybody, and lets go of everything that it holds. Never while it moves.
  virtual void Release();

  virtual bool BelongsTo(const void* address) const { return target.Is(address); }
  virtual bool HasLostTarget() const { return target.IsDestroyed(); }

 protected:
  // False once a setter or callback has ended it, or destroyed a target of it or of a sequence around it.
  bool GoesOn() const;

  // Of one loop.
  virtual double Duration() const = 0;
  // The first move after the delay: time to read the start value.
  virtual void Begin() {}
  // To a position between 0 and the duration, or a little outside where the ease leads there.
  virtual void Place(double position) = 0;
  // To the state before the first move.
  virtual void PlaceBack() { Place(0); }
  virtual void OnEnd() {}

 private:
  // True when this move completed it.
  bool PlaceAt(double time);
  void PlaceIn(int loopIndex, double position);
  static void Call(std::vector<std::function<void()>>& callbacks);

  double time_ = 0;
  int loopIndex_ = 0;
  bool begun_ = false;
  bool complete_ = false;
  bool live_ = true;
  bool moving_ = false;
  bool completesAfterMove_ = false;
};

// Lets time pass.
class Pause final : public Motion {
 public:
  explicit Pause(double seconds) : seconds_(types::ZeroIfNaN(seconds)) { ease = Linear; }

 protected:
  double Duration() const override { return seconds_; }
  void Place(double) override {}

 private:
  double seconds_;
};

inline float Between(float from, float to, float share) { return from + (to - from) * share; }
inline types::Vector2 Between(const types::Vector2& from, const types::Vector2& to, float share) {
  return from + (to - from) * share;
}
inline types::Vector3 Between(const types::Vector3& from, const types::Vector3& to, float share) {
  return from + (to - from) * share;
}
inline types::Color Between(const types::Color& from, const types::Color& to, float share) {
  return {Between(from.r, to.r, share), Between(from.g, to.g, share), Between(from.b, to.b, share),
          Between(from.a, to.a, share)};
}
inline types::Quaternion Between(const types::Quaternion& from, const types::Quaternion& to, float share) {
  return types::Slerp(from, to, share);
}

// Leads a value from what it is at the start to an end value.
template <class T>
class ValueMotion final : public Motion {
 public:
  ValueMotion(std::function<T()> get, std::function<void(T)> set, T end, double duration)
      : get_(std::move(get)),
        set_(std::move(set)),
        end_(std::move(end)),
        duration_(types::ZeroIfNaN(duration)) {
    ease = OutQuad;
  }

  void RestartTo(T end, double duration) {
    end_ = std::move(end);
    duration_ = types::ZeroIfNaN(duration);
    Restart();
  }

  void Release() override {
    Motion::Release();
    get_ = nullptr;
    set_ = nullptr;
  }

 protected:
  double Duration() const override { return duration_; }
  void Begin() override { start_ = get_(); }
  void Place(double position) override {
    const float share = duration_ > 0 ? static_cast<float>(position / duration_) : 1;
    set_(share == 1 ? end_ : Between(start_, end_, share));
  }
  void PlaceBack() override { set_(start_); }

 private:
  std::function<T()> get_;
  std::function<void(T)> set_;
  T start_{};
  T end_;
  double duration_;
};

// Several motions on one time line. It belongs to all their targets.
class SequenceMotion final : public Motion {
 public:
  SequenceMotion() { ease = Linear; }
  ~SequenceMotion() override { SequenceMotion::Release(); }

  // The end of the last motion to end.
  double Duration() const override { return duration_; }
  // Where the motion that was appended last begins.
  double LastStart() const { return lastStart_; }

  void Append(std::shared_ptr<Motion> motion);
  void Insert(double start, std::shared_ptr<Motion> motion);

  void Release() override;
  bool BelongsTo(const void* address) const override;
  bool HasLostTarget() const override;

 protected:
  void Place(double position) override;
  void PlaceBack() override;
  void OnEnd() override;

 private:
  struct Part {
    double start;
    std::shared_ptr<Motion> motion;
  };

  std::vector<Part> parts_;  // by start, then in the order in which they came
  double duration_ = 0;
  double lastStart_ = 0;
  double position_ = 0;
};

}  // namespace tween
