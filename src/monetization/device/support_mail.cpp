/*
 * Builds a support letter from the configured mailbox, the device and user ids and a time that the
 * caller supplies.
 */
#include "monetization/support_mail.h"

#include "analytics/identifiers.h"
#include "engine/device/device.h"
#include "monetization/external_addresses.h"

namespace SupportMailUtil {

MvUtils::MailService::Mail GenerateMail(types::DateTime utcNow) {
  const std::optional<std::int64_t> userUid = Plugins::MvAnalytics::UserUidHelper::GetUserUid();
  const std::string& deviceId = engine::Device::Current().settings().deviceId;
  // The uid is tested for presence, not for zero: 0 is written as 0, and a missing one as Unknown.
  return {.Email = ExternalAddresses::Current().supportMailbox,
          .Subject = "Velkaro issue, " + deviceId,
          .Body = "Hello, Moravel \n \n \n \n Best regards, \n \n\nDevice id: " + deviceId + "\nUser id: " +
                  (userUid ? std::to_string(*userUid) : "Unknown") + "\nUtc time: " + utcNow.ToString()};
}

}  // namespace SupportMailUtil
