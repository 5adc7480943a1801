/*
 * Two independent jobs share this component. Playing time is measured from the last report and
 * sent when the app is paused or `TrackEngagementTime` is called. The support service is polled by
 * one endless routine, which waits, sends a request through `OspreyHttpHelper` and goes on without
 * waiting for the answer. The answer arrives in a callback that resets the waiting time, so the
 * length of the next wait tells whether requests are finishing.
 */
#include "sdk/foundation/services/SDKHelper.h"

#include <algorithm>
#include <array>

#include "base/Json.h"
#include "base/Numbers.h"
#include "base/Random.h"
#include "engine/core/Clock.h"
#include "sdk/foundation/bridge/KestrelSdk.h"
#include "sdk/foundation/services/OspreyHttpHelper.h"
#include "toolkit/utils/SceneSingleton.h"

namespace tansy::Osprey {

COMPONENT(SDKHelper)

namespace {

constexpr double ShortestEngagement = 5;
constexpr float SecondsBeforeAsking = 3;
constexpr int RequestTimeout = 10;
/// Possible waiting times between two requests to the support service, in seconds. Normally, the longest one
/// is used. If requests don't finish, random ones are used for a while.
constexpr std::array<int, 3> CheckInterval{10, 30, 60};
/// While no request finishes, each waiting time is repeated this many times before a new one is chosen.
constexpr int Iteration = 2;
// Any negative interval tells `GetSACheckInterval` to start over.
constexpr int FreshStart = -1;

}  // namespace

Ref<SDKHelper> SDKHelper::Instance() {
  return FindTheOne(*_instance, {.searches = false, .objectName = "SDKHelper"});
}

void SDKHelper::OnCreate() {
  *_instance = this;
  Object().Persist();
}
void SDKHelper::OnAppPause(bool paused) {
  if (paused) TrackEngagementTime();
}

void SDKHelper::TrackEngagementTime() {
  const double now = Clock::Time();
  // Shorter spans aren't lost, because the last time stays unchanged and they count toward the
  // next report. With a last time of 100, a call at 104 does nothing, and one at 107.5 reports 7.
  if (now - lastSavePlayGameTime < ShortestEngagement) return;
  const int seconds = Truncate(now - lastSavePlayGameTime);
  lastSavePlayGameTime = now;
  KestrelSdk::Instance().TrackEngagement(seconds);
  OnEngagementTime->Raise(seconds);
}

// --- Replies -----------------------------------------------------------------------

void SDKHelper::HelpEngagement(const std::string& projectId, const std::string& uid,
                               const std::string& userInfoJson, ReplyCallback callBack) {
  if (projectId.empty() || uid.empty() || userInfoJson.empty()) return;
  const Ref<SDKHelper> helper = Instance();
  if (!helper) return;
  // The old routine loops forever, so it must be stopped before its handle is overwritten;
  // otherwise both would keep polling.
  helper->Stop(helper->askRoutine_);
  helper->askRoutine_ = helper->Start(helper->AskForReplies(projectId, uid, std::move(callBack)));
}

Routine SDKHelper::AskForReplies(std::string projectId, std::string uid, ReplyCallback callBack) {
  // Shared with the callbacks, because an answer may arrive after this routine was stopped. Each
  // routine has its own interval, so a late answer can't reset that of its successor.
  const auto interval = std::make_shared<int>(FreshStart);
  co_await Seconds(SecondsBeforeAsking);
  for (;;) {
    *interval = GetSACheckInterval(*interval);
    // The wait comes before the request, so the first one is sent after 3 + 60 seconds.
    co_await Seconds(static_cast<float>(*interval));
    // This also runs for failed requests, which count as finished and reset the interval as well.
    const auto answered = [interval, callBack](const std::optional<std::string>& text) {
      const Answer answer = text ? ReadAnswer(*text) : Answer();
      if (callBack) callBack(answer.success, answer.hasNewMsg, answer.msgContent);
      *interval = FreshStart;
    };
    OspreyHttpHelper::Instance()->MakeRequest(
        *ServiceAddress, answered, {{"projectId", projectId}, {"customerId", uid}}, {}, RequestTimeout);
  }
}

SDKHelper::Answer SDKHelper::ReadAnswer(const std::string& text) {
  Answer answer;
  try {
    const Json reply = Json::Parse(text);
    const Json& response = reply["response"];
    // Each check returns early, so the later fields keep their defaults: a reply text is read only
    // if the service reports both success and a new message.
    if (reply["result"].ToText() != "ok" || !response.IsObject()) return answer;
    if (!TryParseBool(response["success"].ToText(), answer.success) || !answer.success) return answer;
    if (!TryParseBool(response["hasnew"].ToText(), answer.hasNewMsg) || !answer.hasNewMsg) return answer;
    answer.msgContent = response["content"].ToText();
  } catch (const JsonError&) {
    // A response that is not valid JSON is treated like a failed request.
  }
  return answer;
}

// Without any answer, the waits are 60 three times (once fresh, twice repeated), then a random
// value three times, another random pick three times, and from then on 60 until an answer resets
// the interval.
int SDKHelper::GetSACheckInterval(int current) {
  const int longest = *std::max_element(CheckInterval.begin(), CheckInterval.end());
  if (current < 0) {
    checkTimes = Iteration;
    noSolutionTimes = 0;
    return longest;
  }
  if (checkTimes > 0) {
    --checkTimes;
    return current;
  }
  checkTimes = Iteration;
  return ++noSolutionTimes < 3 ? CheckInterval[static_cast<size_t>(Random::Index(CheckInterval.size()))]
                               : longest;
}

}  // namespace tansy::Osprey
