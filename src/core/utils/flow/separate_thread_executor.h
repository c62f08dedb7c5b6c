#pragma once

#include <memory>
#include <optional>
#include <utility>

#include "core/utils/flow/background_work.h"
#include "types/interfaces.h"

namespace Utils::Impl {

template <class T = void>
class DefaultSeparateThreadExecutor;

template <>
class DefaultSeparateThreadExecutor<void> final : public Implements<ISeparateThreadExecutor<>> {
 public:
  void Execute(std::function<void()> work, std::function<void()> mainThreadAction) override;
};

template <class T>
class DefaultSeparateThreadExecutor final : public Implements<ISeparateThreadExecutor<T>> {
 public:
  void Execute(std::function<T()> work, std::function<void(T)> mainThreadAction) override {
    const auto result = std::make_shared<std::optional<T>>();
    DefaultSeparateThreadExecutor<>().Execute(
        [result, work = std::move(work)] { *result = work(); },
        [result, mainThreadAction = std::move(mainThreadAction)] { mainThreadAction(std::move(**result)); });
  }
};

}  // namespace Utils::Impl
