#pragma once

#include <concepts>
#include <memory>

namespace types {

// What may go while others still point to it, without telling them. Always a virtual base, so that an object
// is one mortal however many of its bases are. Main thread only.
class Mortal {
 public:
  Mortal() = default;
  // Who points to the original does not point to the copy.
  Mortal(const Mortal&) {}
  Mortal& operator=(const Mortal&) { return *this; }

 protected:
  ~Mortal() = default;

 private:
  template <class T>
  friend class WeakRef;

  // For what counts as gone before its memory is freed.
  virtual bool IsMarkedDestroyed() const { return false; }

  std::weak_ptr<const Mortal*> Life() const {
    if (!life_) life_ = std::make_shared<const Mortal*>(this);
    return life_;
  }

  mutable std::shared_ptr<const Mortal*> life_;
};

// Points to a mortal without keeping it. Only the first one to an object allocates.
template <class T>
class WeakRef {
 public:
  WeakRef(T* target) : target_(target) {
    if (const Mortal* mortal = target) life_ = mortal->Life();
  }
  template <class U>
  requires std::convertible_to<U*, T*> WeakRef(const WeakRef<U>& other)
      : target_(other.target_), life_(other.life_) {}

  // Null once it is destroyed, freed or not.
  T* Get() const {
    const auto life = life_.lock();
    return life && !(*life)->IsMarkedDestroyed() ? target_ : nullptr;
  }
  bool IsFreed() const { return life_.expired(); }
  // Also while it is marked destroyed; never for a later object at the same address.
  bool Is(const T* object) const { return target_ == object && !IsFreed(); }
  // Whether it points to that object, as whichever of its bases.
  bool IsPartOf(const Mortal& object) const {
    return object.life_ && !life_.owner_before(object.life_) && !object.life_.owner_before(life_);
  }

 private:
  template <class U>
  friend class WeakRef;

  T* target_;
  std::weak_ptr<const Mortal*> life_;
};

}  // namespace types
