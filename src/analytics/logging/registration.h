#pragma once

// Sends the log to servers.
namespace Modules::Analytics::Logging {

// The two senders and their installers.
void RegisterClasses();

}  // namespace Modules::Analytics::Logging
