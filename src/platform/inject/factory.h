#pragma once

#include <memory>
#include <utility>

#include "inject/container.h"

namespace inject {

// Makes products from what only the caller knows. Bound like any other interface.
template <class Product, class... Parameters>
struct IFactory {
  virtual ~IFactory() = default;
  virtual Product Create(Parameters... parameters) = 0;
};

// Makes a class whose constructor takes these parameters and services besides; the container supplies the
// services.
template <class T, class... Parameters>
class Factory : public Implements<IFactory<std::unique_ptr<T>, Parameters...>> {
 public:
  INJECT(Factory(Container& container)) : container_(container) {}
  std::unique_ptr<T> Create(Parameters... parameters) override {
    return container_.Make<T>(std::move(parameters)...);
  }

 private:
  Container& container_;
};

}  // namespace inject
