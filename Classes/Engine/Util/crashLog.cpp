/*
 * Hands log lines and the user's id straight to the SDK's crash log.
 */
#include "Util/crashLog.h"

#include "services/CrashLog.h"

namespace vorlane {

void crashLog(const std::string& line) { sdk::CrashLog::append(line); }

void crashLogSetUser(const std::string& id) { sdk::CrashLog::setUser(id); }

}  // namespace vorlane
