#pragma once

#include <string>

namespace MvUtils::MailService {

struct Mail {
  std::string Email;
  std::string Subject;
  std::string Body;
};

struct IMailService {
  virtual ~IMailService() = default;
  // In the phone's mail program, for the player to finish and send.
  virtual void Open(const Mail& mail) = 0;
};

}  // namespace MvUtils::MailService
