/*
 * Each request runs as a routine of its own that waits for a free slot, sends, and then reports
 * through its callback. The limit rests on one static count, which `Slot` raises and lowers. Every
 * failure reaches the callback as nullopt, whether the URL was empty, the request failed or the
 * status was unexpected.
 */
#include "sdk/foundation/services/OspreyHttpHelper.h"

#include "engine/web/WebRequest.h"
#include "toolkit/utils/SceneSingleton.h"

namespace tansy::Osprey {

COMPONENT(OspreyHttpHelper)

namespace {

constexpr int MostRequests = 4;
constexpr int Fine = 200;

/// Counts a request as running while this object exists. So the count stays correct even if the routine that
/// waits for the response is stopped.
class Slot {
 public:
  Slot() { OspreyHttpHelper::UseRequestCount(); }
  ~Slot() { OspreyHttpHelper::RecycleRequestCount(); }
  Slot(const Slot&) = delete;
};

}  // namespace

Ref<OspreyHttpHelper> OspreyHttpHelper::Instance() {
  return FindTheOne(*_instance, {.objectName = "OspreyHttpHelper"});
}

void OspreyHttpHelper::OnCreate() {
  if (!*_instance) *_instance = this;
  Object().Persist();
}

void OspreyHttpHelper::RecycleRequestCount() {
  if (*totalRequestCount > 0) --*totalRequestCount;
}

void OspreyHttpHelper::MakeRequest(const std::string& url, Callback callback, const Fields& param,
                                   std::optional<std::string> binaryData, int timeoutSecond) {
  // With an empty URL the callback runs before `MakeRequest` returns, so callers must be ready for
  // that.
  if (!url.empty())
    Start(Request(url, std::move(callback), param, std::move(binaryData), timeoutSecond));
  else if (callback)
    callback(std::nullopt);
}

Routine OspreyHttpHelper::Request(std::string url, Callback callback, Fields param,
                                  std::optional<std::string> binaryData, int timeoutSecond) {
  // Nothing suspends the routine between this check and the creation of `slot`, so no other
  // routine can take the free place in between.
  co_await Until([] { return GetCurTotalRequestCount() < MostRequests; });
  std::shared_ptr<WebRequest> request;
  {
    // The slot is released at the end of this block, before the callback runs. A request made by
    // the callback therefore doesn't compete with this finished one.
    const Slot slot;
    if (param.Empty()) {
      request = WebRequest::Get(url, {.timeout = static_cast<float>(timeoutSecond)});
    } else {
      WebForm form;
      // Fields with an empty key or value are left out, but the request stays a POST even if none
      // remain.
      for (const auto& [key, value] : param)
        if (!key.empty() && !value.empty()) form.Add(key, value);
      if (binaryData) form.AddFile("file", *binaryData);
      request = WebRequest::Post(url, form, {.timeout = static_cast<float>(timeoutSecond)});
    }
    co_await request;
    co_await NextFrame();
  }
  if (!callback) co_return;
  const bool isFine = request->Succeeded() && request->Status() == Fine;
  callback(isFine ? std::optional(request->Text()) : std::nullopt);
}

}  // namespace tansy::Osprey
