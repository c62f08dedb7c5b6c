#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <utility>

#include "io/json.h"
#include "types/errors.h"
#include "types/interfaces.h"
#include "web/network.h"

namespace MvUtils::Web {

template <class T>
struct WebResponse {
  // The HTTP status; 0 without an answer.
  std::int64_t ResponseCode = 0;
  // None after an error, and for an answer without JSON in it.
  std::optional<T> Value = {};
  std::string Error = {};

  bool IsSuccess() const { return Error.empty(); }
};

// Whatever goes wrong is told in the response. Callbacks may be null; those that are still waiting when the
// requester goes are not called.
template <class T>
struct IWebRequester {
  virtual ~IWebRequester() = default;
  // Reads the answer as JSON.
  virtual void Get(const std::string& url, std::function<void(const WebResponse<T>&)> callback) = 0;
  virtual void GetText(const std::string& url,
                       std::function<void(const WebResponse<std::string>&)> callback) = 0;
};

template <class T>
class WebRequester final : public Implements<IWebRequester<T>> {
 public:
  void Get(const std::string& url, std::function<void(const WebResponse<T>&)> callback) override {
    GetText(url, [callback = std::move(callback)](const WebResponse<std::string>& text) {
      if (callback) callback(Parse(text));
    });
  }

  void GetText(const std::string& url,
               std::function<void(const WebResponse<std::string>&)> callback) override {
    try {
      requests_.Add(web::Send(web::Request::Get(url), [callback](const web::Call& call) {
        WebResponse<std::string> response{.ResponseCode = call.Status(), .Error = call.Error()};
        if (response.IsSuccess()) response.Value = call.Body();
        if (callback) callback(response);
      }));
    } catch (const std::exception& error) {
      if (callback) callback({.Error = error.what()});
    }
  }

 private:
  static WebResponse<T> Parse(const WebResponse<std::string>& text) {
    WebResponse<T> response{.ResponseCode = text.ResponseCode, .Error = text.Error};
    try {
      if (text.Value && !text.Value->empty()) response.Value = io::FromJson<std::optional<T>>(*text.Value);
    } catch (const types::Error& error) {
      response.Error = error.what();
    }
    return response;
  }

  rx::SubscriptionGroup requests_;
};

}  // namespace MvUtils::Web
