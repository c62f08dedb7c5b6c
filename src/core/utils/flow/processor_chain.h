#pragma once

#include <algorithm>
#include <memory>
#include <utility>
#include <vector>

#include "types/interfaces.h"

// Processors that answer a request together, one after the other.
namespace MvUtils::ProcessorChain {

template <class Request, class Response>
struct IProcessorChain;

template <class Request, class Response>
struct IProcessor {
  virtual ~IProcessor() = default;
  // The later processors run within the call that this one makes on the chain, or not at all without one, and
  // see the request that it hands on.
  virtual void DoProcess(Request request, Response& response,
                         IProcessorChain<Request, Response>& processorChain) = 0;
};

template <class Request, class Response>
struct IProcessorChain {
  virtual ~IProcessorChain() = default;
  // Runs the next processor, if there is one.
  virtual void DoProcess(Request request, Response& response) = 0;
  // Adds it at the end, unless it is in the chain already, and gives the chain.
  virtual IProcessorChain& AddProcessor(std::shared_ptr<IProcessor<Request, Response>> processor) = 0;
  // Drops all processors.
  virtual void Release() = 0;
  // Goes back to the first processor; due before each further request.
  virtual void Reset() = 0;
};

namespace Impl {

template <class Request, class Response>
class ProcessorChain final : public Implements<IProcessorChain<Request, Response>> {
 public:
  void DoProcess(Request request, Response& response) override {
    if (position_ >= processors_.size()) return;
    const auto processor = processors_[position_++];  // it may release the chain
    processor->DoProcess(std::move(request), response, *this);
  }

  ProcessorChain& AddProcessor(std::shared_ptr<IProcessor<Request, Response>> processor) override {
    if (std::ranges::find(processors_, processor) == processors_.end()) {
      processors_.push_back(std::move(processor));
    }
    return *this;
  }

  void Release() override {
    processors_.clear();
    position_ = 0;
  }

  void Reset() override { position_ = 0; }

 private:
  std::vector<std::shared_ptr<IProcessor<Request, Response>>> processors_;
  std::size_t position_ = 0;
};

}  // namespace Impl
}  // namespace MvUtils::ProcessorChain
