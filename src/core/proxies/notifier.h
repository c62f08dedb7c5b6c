#pragma once

#include <memory>
#include <utility>
#include <vector>

#include "inject/service.h"
#include "types/operation.h"

namespace inject {
class SignalBus;
}

// Calls of proxied services, as others hear of them.
namespace Proxifier {

struct IMethodMessage {
  virtual ~IMethodMessage() = default;
  // The operation of the interface, with its attributes.
  virtual const types::Operation* MethodInfo() const = 0;
  // In parameter order.
  virtual const std::vector<types::Value>& Args() const = 0;
};

// A call that has returned.
struct IReturnMessage : IMethodMessage {
  // Empty for an operation without result.
  virtual const types::Value& ReturnValue() const = 0;
};

struct INotifier {
  virtual ~INotifier() = default;
  virtual void Before(const std::shared_ptr<const IMethodMessage>& message) = 0;
  // Not called for a call that ends with an exception.
  virtual void After(const std::shared_ptr<const IReturnMessage>& message) = 0;
};

class MethodMessage final : public IMethodMessage {
 public:
  MethodMessage(const types::Operation* methodInfo, std::vector<types::Value> args)
      : methodInfo_(methodInfo), args_(std::move(args)) {}

  const types::Operation* MethodInfo() const override { return methodInfo_; }
  const std::vector<types::Value>& Args() const override { return args_; }

 private:
  const types::Operation* methodInfo_;
  std::vector<types::Value> args_;
};

class ReturnMessage final : public IReturnMessage {
 public:
  ReturnMessage(const types::Operation* methodInfo, std::vector<types::Value> args, types::Value returnValue)
      : methodInfo_(methodInfo), args_(std::move(args)), returnValue_(std::move(returnValue)) {}

  const types::Operation* MethodInfo() const override { return methodInfo_; }
  const std::vector<types::Value>& Args() const override { return args_; }
  const types::Value& ReturnValue() const override { return returnValue_; }

 private:
  const types::Operation* methodInfo_;
  std::vector<types::Value> args_;
  types::Value returnValue_;
};

struct SignalProxyBefore {
  std::shared_ptr<const IMethodMessage> MethodMessage;
};

struct SignalProxyAfter {
  std::shared_ptr<const IReturnMessage> ReturnMessage;
};

// Fires a signal for each call.
class ProxySignalNotifier final : public Implements<INotifier> {
 public:
  INJECT(ProxySignalNotifier(inject::SignalBus& signalBus));

  void Before(const std::shared_ptr<const IMethodMessage>& message) override;
  void After(const std::shared_ptr<const IReturnMessage>& message) override;

 private:
  inject::SignalBus& signalBus_;
};

}  // namespace Proxifier
