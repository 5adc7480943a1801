/*
 * Logs the exception being handled: a bare `throw` raises it again, so that the catch clauses, the
 * most specific first, can choose the text.
 */
#include "base/Guard.h"

#include "base/Errors.h"
#include "base/Log.h"

namespace tansy {

void ReportError(std::string_view where) {
  const std::string place(where);
  try {
    throw;
  } catch (const Error& error) {
    Log::Error(place + ": " + error.Message() + "\n" + error.StackText());
  } catch (const std::exception& error) {
    Log::Error(place + ": " + error.what());
  } catch (...) {
    Log::Error(place + ": an error of unknown kind");
  }
}

}  // namespace tansy
