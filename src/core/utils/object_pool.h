#pragma once

#include <deque>
#include <limits>
#include <memory>
#include <type_traits>
#include <utility>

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
  // Keeps at most so many free objects; further ones are reset and dropped.
  explicit AbstractPool(int max = std::numeric_limits<int>::max()) : max_(max) {}

  int Count() const override { return static_cast<int>(freeObjects_.size()); }

  std::shared_ptr<T> Obtain() override {
    if (freeObjects_.empty()) return NewObject();
    std::shared_ptr<T> object = std::move(freeObjects_.front());
    freeObjects_.pop_front();
    return object;
  }

  void Free(std::shared_ptr<T> object) override {
    if (!object) throw types::NullReferenceError("[AbstractPool] Object cannot be null.");
    if (Count() < max_) freeObjects_.push_back(object);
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

  void Clear() override { freeObjects_.clear(); }

 protected:
  virtual std::shared_ptr<T> NewObject() = 0;

 private:
  std::deque<std::shared_ptr<T>> freeObjects_;
  int max_;
};

}  // namespace Core::Utils::Pool
