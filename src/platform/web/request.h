#pragma once

#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "web/certificate.h"

namespace web {

enum class Method { Get, Post, Put };

using Form = std::vector<std::pair<std::string, std::string>>;

struct Request {
  Method method = Method::Get;
  std::string url = {};
  std::string contentType = {};
  std::string body = {};
  // Null for the standard check of an https server.
  std::shared_ptr<const CertificateHandler> certificateHandler = {};
  // Otherwise a redirect is the answer.
  bool followsRedirects = true;
  // The new address is sent the same, as an interface wants it. Otherwise it is asked with a GET, as a web
  // form wants it.
  bool resendsBody = false;
  // On the real network a request fails that takes more real time than this, or is answered with more.
  double timeLimitSeconds = 30;
  std::size_t maxAnswerBytes = 8 << 20;

  static Request Get(std::string url) { return {.url = std::move(url)}; }
  // The fields are sent in order.
  static Request Post(std::string url, const Form& form);
};

// A request on its way, and what has come back so far.
class Call {
 public:
  // Answered, failed or aborted.
  bool IsDone() const { return done_; }
  // It ended without an answer: no connection, a refused certificate, a limit, or Abort.
  bool IsNetworkError() const { return done_ && status_ == 0; }
  bool IsHttpError() const { return status_ >= 400; }
  // The HTTP status, or 0 where there is none (yet).
  int Status() const { return status_; }
  // Empty unless the network failed or the status says that the request did. Whoever asked decides whether
  // that is worth a line in the log: nothing here writes one.
  const std::string& Error() const { return error_; }
  const std::string& Body() const { return body_; }
  void Abort();

  // --- for transports; nothing changes any more once the call is done
  void Receive(const char* data, std::size_t size);
  void Answer(int status);
  void Fail(std::string error);

 private:
  bool done_ = false;
  int status_ = 0;
  std::string error_;
  std::string body_;
};

}  // namespace web
