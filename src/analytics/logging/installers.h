#pragma once

namespace Modules::Analytics {

// The two senders of the log and their installers.
void RegisterLogSenders();

}  // namespace Modules::Analytics
