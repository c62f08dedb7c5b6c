#pragma once

#include "monetization/mail_service.h"
#include "types/date_time.h"

namespace SupportMailUtil {

// A letter for the player to fill in, with what the support needs to find his data. That is the phone's id
// and, once there is one, the uid of the game's own analytics service.
MvUtils::MailService::Mail GenerateMail(types::DateTime utcNow);

}  // namespace SupportMailUtil
