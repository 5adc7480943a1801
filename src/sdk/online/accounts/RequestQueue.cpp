/*
 * Keeps the callbacks of requests in one list per place and hands each request at most one result.
 * An answer, a failure and the time limit all take the request out of its list through
 * `RemoveMatching` before they call back, so the first to arrive wins and later ones find nothing.
 */
#include "sdk/online/accounts/RequestQueue.h"

#include <algorithm>

#include "base/Guard.h"
#include "engine/core/Engine.h"

namespace tansy {

void RequestQueue::Add(const std::string& place, const std::string& name, Callback ok, Callback err) {
  const uint64_t number = ++last_;
  requests_[place].push_back({number, name, std::move(ok), std::move(err)});
  // The timer isn't cancelled when a response arrives. It looks for the number and not the name,
  // because a newer request may have the same name by then. It uses `this`, so the queue must
  // still exist after the wait.
  After(LongestWait * 1000, [this, place, number] {
    for (const Request& late :
         RemoveMatching(place, [number](const Request& one) { return one.number == number; }))
      if (late.err) RunGuarded("A request to " + place, [&late] { late.err(""); });
  });
}

bool RequestQueue::IsWaiting(const std::string& place, const std::string& name) const {
  const std::vector<Request>* const waiting = requests_.Find(place);
  return waiting && std::any_of(waiting->begin(), waiting->end(),
                                [&name](const Request& one) { return one.name == name; });
}

std::vector<RequestQueue::Request> RequestQueue::RemoveMatching(
    const std::string& place, const std::function<bool(const Request&)>& isMeant) {
  std::vector<Request>* const waiting = requests_.Find(place);
  if (!waiting) return {};
  // If 2 and 4 are meant among 1, 2, 3, 4, the list becomes 1, 3, 2, 4. The tail 2, 4 is moved out
  // and returned as 4, 2.
  const auto meant = std::stable_partition(waiting->begin(), waiting->end(),
                                           [&isMeant](const Request& one) { return !isMeant(one); });
  std::vector<Request> taken(std::make_move_iterator(meant), std::make_move_iterator(waiting->end()));
  waiting->erase(meant, waiting->end());
  std::reverse(taken.begin(), taken.end());
  return taken;
}

void RequestQueue::Succeed(const std::string& place, const Meant& isMeant, const std::string& answer) {
  for (const Request& one :
       RemoveMatching(place, [&isMeant](const Request& each) { return isMeant(each.name); }))
    if (one.ok) RunGuarded("The answer of " + place, [&] { one.ok(answer); });
}

void RequestQueue::Fail(const std::string& place, const Meant& isMeant, const std::string& answer) {
  for (const Request& one :
       RemoveMatching(place, [&isMeant](const Request& each) { return isMeant(each.name); }))
    if (one.err) RunGuarded("The failure of " + place, [&] { one.err(answer); });
}

void RequestQueue::FailAll() {
  std::vector<std::string> places;
  // The names are copied first, because the callbacks that `Fail` runs may add requests and so
  // change `requests_` during the loop.
  for (const auto& [place, waiting] : requests_) places.push_back(place);
  for (const std::string& place : places)
    Fail(
        place, [](const std::string&) { return true; }, "");
}

}  // namespace tansy
