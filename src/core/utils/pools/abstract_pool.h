#pragma once

// The game itself does not use this.

#include <algorithm>
#include <limits>
#include <memory>
#include <type_traits>
#include <utility>
#include <vector>

#include "types/errors.h"
#include "types/interfaces.h"

namespace Core::Utils::Pool {

// For objects that clean themselves when they return to their pool.
struct IPoolable {
  virtual ~IPoolable() = default;
  virtual void Reset() = 0;
};

template <class T>
struct IPool {
  virtual ~IPool() = default;
  // How many objects are free.
  virtual int Count() const = 0;
  // The object that has been free for longest, or a new one.
  virtual std::shared_ptr<T> Obtain() = 0;
  // Takes an object back; a NullReferenceError for none.
  virtual void Free(std::shared_ptr<T> object) = 0;
  virtual void Reset(T& object) = 0;
  // Empty entries are skipped.
  virtual void FreeAll(const std::vector<std::shared_ptr<T>>& objects) = 0;
  virtual void Clear() = 0;
};

template <class T>
class AbstractPool : public Implements<IPool<T>> {
 public:
  // Keeps at most max free objects; further ones are reset and dropped.
  explicit AbstractPool(int initialCapacity = 16, int max = std::numeric_limits<int>::max())
      : freeObjects_(initialCapacity), max_(max) {}

  int Count() const override { return count_; }

  std::shared_ptr<T> Obtain() override {
    if (count_ == 0) return NewObject();
    std::shared_ptr<T> object = std::move(freeObjects_[oldest_]);
    oldest_ = (oldest_ + 1) % freeObjects_.size();
    --count_;
    return object;
  }

  void Free(std::shared_ptr<T> object) override {
    if (!object) throw types::NullReferenceError("[AbstractPool] Object cannot be null.");
    if (count_ < max_) Keep(object);
    Reset(*object);
  }

  void Reset(T& object) override {
    if constexpr (std::is_polymorphic_v<T>) {
      if (auto* poolable = dynamic_cast<IPoolable*>(&object)) poolable->Reset();
    }
  }

  void FreeAll(const std::vector<std::shared_ptr<T>>& objects) override {
    for (const auto& object : objects) {
      if (object) Free(object);
    }
  }

  void Clear() override {
    std::ranges::fill(freeObjects_, nullptr);
    count_ = 0;
  }

 protected:
  virtual std::shared_ptr<T> NewObject() = 0;

 private:
  void Keep(std::shared_ptr<T> object) {
    if (count_ == std::ssize(freeObjects_)) {
      std::ranges::rotate(freeObjects_, freeObjects_.begin() + std::exchange(oldest_, 0));
      freeObjects_.resize(2 * freeObjects_.size() + 1);
    }
    freeObjects_[(oldest_ + count_++) % freeObjects_.size()] = std::move(object);
  }

  // A ring, so that objects come and go without allocating.
  std::vector<std::shared_ptr<T>> freeObjects_;
  std::size_t oldest_ = 0;
  int count_ = 0;
  int max_;
};

}  // namespace Core::Utils::Pool
