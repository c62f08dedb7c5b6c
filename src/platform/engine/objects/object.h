#pragma once

#include <concepts>
#include <functional>
#include <string>
#include <utility>

#include "types/errors.h"
#include "types/weak_ref.h"

namespace engine {

// What can be destroyed while others still refer to it: scene objects and their components. The memory lives
// as long as a handle holds it, so a destroyed object's plain fields stay readable.
class Object : public virtual types::Mortal {
 public:
  Object() = default;
  Object(const Object&) = delete;
  Object& operator=(const Object&) = delete;

  bool IsDestroyed() const { return destroyed_; }

 protected:
  virtual ~Object() = default;

 private:
  template <class T>
  friend class Handle;
  friend class ObjectTree;

  bool IsMarkedDestroyed() const final { return destroyed_; }

  void Retain() { ++holders_; }
  void Release() {
    if (--holders_ == 0) delete this;
  }

  int holders_ = 0;
  bool destroyed_ = false;
  // Destroyed for good. What is only marked along with an object above it can still be taken away from there.
  bool doomed_ = false;
};

namespace detail {
std::string NameOf(const Object& object);
}

// Refers to a scene object, a component, or an interface that a component implements. Reads as false once its
// object is destroyed or when it refers to nothing; equality is identity. Main thread only.
//
// Destroyed objects that hold each other are never freed. The engine sees to that for the described fields of
// components; whoever keeps handles elsewhere lets go of them when told "destroyed".
template <class T>
class Handle {
 public:
  Handle() = default;
  Handle(std::nullptr_t) {}
  Handle(T* target) : Handle(target, Owner(target)) {}
  Handle(const Handle& other) : Handle(other.target_, other.owner_) {}
  Handle(Handle&& other) noexcept
      : target_(std::exchange(other.target_, nullptr)), owner_(std::exchange(other.owner_, nullptr)) {}
  template <class U>
  requires std::convertible_to<U*, T*> Handle(const Handle<U>& other) : Handle(other.target_, other.owner_) {}
  ~Handle() {
    if (owner_) owner_->Release();
  }

  Handle& operator=(Handle other) noexcept {
    std::swap(target_, other.target_);
    std::swap(owner_, other.owner_);
    return *this;
  }

  explicit operator bool() const { return owner_ && !owner_->destroyed_; }

  // Usable also after the object is destroyed; a NullReferenceError when it refers to nothing.
  T* operator->() const { return &**this; }
  T& operator*() const {
    if (!target_) throw types::NullReferenceError("The handle refers to nothing");
    return *target_;
  }
  // Null when there is nothing or when it is destroyed.
  T* Get() const { return *this ? target_ : nullptr; }

  // The object as another class or interface, or an empty handle.
  template <class U>
  Handle<U> As() const {
    return Handle<U>(dynamic_cast<U*>(target_), owner_);
  }

  friend bool operator==(const Handle& left, const Handle& right) { return left.owner_ == right.owner_; }
  std::size_t Hash() const { return std::hash<const void*>{}(owner_); }
  // The scene object's name, empty when it is gone.
  std::string ToString() const { return *this ? detail::NameOf(*owner_) : std::string(); }

 private:
  template <class U>
  friend class Handle;

  Handle(T* target, Object* owner) : target_(owner ? target : nullptr), owner_(target ? owner : nullptr) {
    if (owner_) owner_->Retain();
  }

  static Object* Owner(T* target) {
    if constexpr (std::derived_from<T, Object>)
      return target;
    else
      return dynamic_cast<Object*>(target);
  }

  T* target_ = nullptr;
  Object* owner_ = nullptr;
};

}  // namespace engine

template <class T>
struct std::hash<engine::Handle<T>> {
  std::size_t operator()(const engine::Handle<T>& handle) const noexcept { return handle.Hash(); }
};
