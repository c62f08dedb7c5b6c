#include "web/request.h"

#include <utility>

#include "types/text.h"

namespace web {

Request Request::Post(std::string url, const Form& form) {
  std::string body;
  for (const auto& [name, value] : form) {
    if (!body.empty()) body += '&';
    body += types::EscapeUrl(name) + '=' + types::EscapeUrl(value);
  }
  return {.method = Method::Post,
          .url = std::move(url),
          .contentType = "application/x-www-form-urlencoded",
          .body = std::move(body)};
}

void Call::Abort() { Fail("The request was aborted"); }

void Call::Receive(const char* data, std::size_t size) {
  if (!done_) body_.append(data, size);
}

void Call::Answer(int status) {
  if (std::exchange(done_, true)) return;
  status_ = status;
  if (IsHttpError()) error_ = "HTTP error " + std::to_string(status);
}

void Call::Fail(std::string error) {
  if (std::exchange(done_, true)) return;
  error_ = std::move(error);
}

}  // namespace web
