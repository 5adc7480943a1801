/*
 * Looks up a function's address by name and posts the arguments to it as Base64 text. The lookup
 * and the checks run immediately, and the request then continues as a routine on the game manager.
 * The outcome reaches the caller only through the callback, which stays silent if the call is
 * skipped, fails or brings no result.
 */
#include "game/profile/dates/AmazonawsConnect.h"

#include <algorithm>
#include <array>
#include <string_view>
#include <utility>

#include "base/Bytes.h"
#include "base/Log.h"
#include "engine/web/WebRequest.h"
#include "game/profile/settings/AppPages.h"
#include "game/shell/manager/GameManager.h"

namespace tansy {

namespace {

constexpr std::array<std::string_view, 3> DocumentFunctions = {"mf_set_firestore", "mf_read_firestore",
                                                               "mf_update_firestore"};

}  // namespace

const OrderedMap<std::string, std::string>& AmazonawsConnect::LambdaHttpUrls() {
  static const OrderedMap<std::string, std::string> addresses = {{"date", AppPages::DateFunction}};
  return addresses;
}

void AmazonawsConnect::CallLambdaFunction(const std::string& func, const std::optional<Json>& field,
                                          Callback callback) {
  const std::string* const address = LambdaHttpUrls().Find(func);
  if (!address || address->empty()) return;
  const bool isForDocuments = std::ranges::find(DocumentFunctions, func) != DocumentFunctions.end();
  if (field && !*m_initFirestoreSucccess && !field->Find("id") && isForDocuments) return;
  GameManager::Instance()->Start(
      RequestFromURL(*address, field ? field->Text() : "", std::move(callback), func));
}

// Takes its arguments by value, because the routine outlives the call that started it and
// references could dangle while it waits.
Routine AmazonawsConnect::RequestFromURL(std::string url, std::string json, Callback callback,
                                         std::string func) {
  WebOptions options{.headers = {{"Content-Type", "application/json"}}};
  // The header is left out entirely while no token is set.
  if (!encryptionToken->empty()) options.headers.emplace_back("token", *encryptionToken);
  const auto request = WebRequest::Post(url, ToBase64(json), options);
  co_await request;
  if (!request->Succeeded()) {
    Log::Warning("Error While Sending: " + request->Error() + "-----func:" + func);
    co_return;
  }
  const std::string answer = request->Text();
  bool hasResult = false;
  try {
    hasResult = Json::Parse(answer).Find("result") != nullptr;
  } catch (const JsonError& error) {
    // `hasResult` is still false here, so an unreadable answer is logged and the callback is
    // skipped.
    Log::Warning("The function " + func + " answers what can't be read: " + error.what());
  }
  // Called outside the `try`, so that an error thrown by the callback isn't reported as an
  // unreadable answer.
  if (hasResult && callback) callback(answer);
}

}  // namespace tansy
