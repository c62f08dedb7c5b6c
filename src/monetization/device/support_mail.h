#pragma once

#include <cstdint>
#include <optional>

#include "monetization/device/mail_service.h"
#include "types/date_time.h"

namespace SupportMailUtil {

// A letter for the player to fill in, with what the support needs to find his data. The user uid is that of
// the game's own analytics client, where it has one.
MvUtils::MailService::Mail GenerateMail(types::DateTime utcNow, std::optional<std::int64_t> userUid);

}  // namespace SupportMailUtil
