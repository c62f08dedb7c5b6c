#pragma once

#include <filesystem>
#include <memory>

#include "web/network.h"

namespace web {

// The real network. Servers must prove who they are; a redirect never leads from https to http.
class CurlTransport final : public Transport {
 public:
  // A file with the certificates of the authorities to trust; without one those of this machine.
  explicit CurlTransport(std::filesystem::path trustedAuthorities = {});
  ~CurlTransport() override;

  void Begin(Request request, std::shared_ptr<Call> call) override;
  void Step() override;
  double Wait(double seconds) override;

 private:
  struct State;
  std::unique_ptr<State> state_;
};

}  // namespace web
