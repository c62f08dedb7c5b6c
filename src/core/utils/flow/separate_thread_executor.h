/*
 * Runs work on a separate thread and then its callback on the main thread, with or without a
 * result between them. The void executor passes the job on together with its container, and the
 * general one wraps both functions around a shared slot and delegates to a void executor.
 */
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <utility>

#include "core/utils/flow/background_work.h"
#include "core/utils/pools/data_pool.h"
#include "inject/service.h"

namespace Utils::Impl {

template <class T = void>
class DefaultSeparateThreadExecutor;

// Stands before the general template because that one has a member of this type.
template <>
class DefaultSeparateThreadExecutor<void> final : public Implements<ISeparateThreadExecutor<>> {
 public:
  INJECT(DefaultSeparateThreadExecutor(inject::Container& container)) : container_(container) {}

  void Execute(std::function<void()> work, std::function<void()> mainThreadAction) override;

 private:
  inject::Container& container_;
};

template <class T>
class DefaultSeparateThreadExecutor final : public Implements<ISeparateThreadExecutor<T>> {
 public:
  INJECT(DefaultSeparateThreadExecutor(inject::Container& container)) : plain_(container) {}

  void Execute(std::function<T()> work, std::function<void(T)> mainThreadAction) override {
    // The work fills this slot and the callback moves the value out. The callback can dereference
    // it unchecked, since it runs only after work that succeeded.
    const auto result = std::make_shared<std::optional<T>>();
    plain_.Execute(
        [result, work = std::move(work)] { *result = work(); },
        [result, mainThreadAction = std::move(mainThreadAction)] { mainThreadAction(std::move(**result)); });
  }

 private:
  DefaultSeparateThreadExecutor<> plain_;
};

// Those that the scenes bind are compiled once.
extern template class DefaultSeparateThreadExecutor<std::string>;
extern template class DefaultSeparateThreadExecutor<MvUtils::DataPool>;

}  // namespace Utils::Impl
