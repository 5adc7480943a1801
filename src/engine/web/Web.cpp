#include "engine/web/Web.h"

#include <algorithm>
#include <memory>
#include <utility>
#include <vector>

#include "base/Bytes.h"
#include "base/RunState.h"
#include "engine/files/Files.h"
#include "engine/files/Folders.h"
#include "engine/web/HttpTransfers.h"
#include "engine/web/WebRequest.h"

namespace tansy {

namespace {

/// Where the response to a request comes from. `None`: the URL is invalid, so the request fails.
enum class Road { Network, Responder, File, None };

struct Running {
  uint64_t id;
  /// Always valid: a request is removed from `WebState::running` before it is destroyed.
  WebRequest* request;
  WebCall call;
  Road road;
};

struct WebState {
  std::vector<Running> running;
  Web::Responder responder;
  std::unique_ptr<HttpTransfers> transfers;

  HttpTransfers& Transfers() {
    if (!transfers) transfers = std::make_unique<HttpTransfers>();
    return *transfers;
  }
};

RunState<WebState> State;

std::optional<std::string> LocalPath(std::string_view address) {
  constexpr std::string_view scheme = "file://";
  if (address.starts_with(scheme)) return UnescapeUri(address.substr(scheme.size()));
  if (address.starts_with('/')) return std::string(address);
  return {};
}

/// Whether a local file may be read by a request. URLs may come from outside the game, so only files in the
/// game's own folders are allowed.
bool IsOwn(const std::string& path) {
  return Files::Contains(Folders::Persistent(), path) || Files::Contains(Folders::Data(), path);
}

WebAnswer AnswerOfFile(const WebCall& call) {
  const std::optional<std::string> path = LocalPath(call.address);
  if (!path || !IsOwn(*path)) return {.status = 403, .error = "The file belongs to no folder of the game"};
  std::optional<std::string> bytes = Files::Read(*path);
  if (!bytes) return {.status = 404, .error = "There is no such file"};
  return {.status = 200, .body = std::move(*bytes)};
}

std::optional<WebAnswer> AnswerAtHand(const Running& one) {
  switch (one.road) {
    case Road::Responder:
      return State->responder(one.call);
    case Road::File:
      return AnswerOfFile(one.call);
    case Road::None:
      return WebAnswer{.status = 0, .result = WebResult::ConnectionError, .error = "This is no address"};
    case Road::Network:
      break;
  }
  return {};
}

}  // namespace

void Web::Poll() {
  if (!State.Exists() || State->running.empty()) return;
  std::vector<std::pair<uint64_t, WebAnswer>> answers;
  if (State->transfers) answers = State->transfers->Poll();
  for (const Running& one : State->running)
    if (std::optional<WebAnswer> answer = AnswerAtHand(one)) answers.emplace_back(one.id, std::move(*answer));

  // Look up each request by its id just before it is completed. Code that was waiting for one of the earlier
  // responses may have cancelled this request.
  for (auto& [id, answer] : answers) {
    std::vector<Running>& running = State->running;
    const auto place =
        std::find_if(running.begin(), running.end(), [id = id](const Running& one) { return one.id == id; });
    if (place == running.end()) continue;
    const std::shared_ptr<WebRequest> request = place->request->shared_from_this();
    running.erase(place);
    request->Complete(std::move(answer));
  }
}

void Web::AnswerWith(Responder responder) { State->responder = std::move(responder); }

uint64_t Web::Begin(WebRequest& request, WebCall call) {
  static uint64_t lastId = 0;
  const uint64_t id = ++lastId;
  Road road = Road::None;
  if (LocalPath(call.address))
    road = Road::File;
  else if (HttpTransfers::CleanAddress(call.address))
    road = State->responder ? Road::Responder : Road::Network;
  if (road == Road::Network) State->Transfers().Begin(id, call);
  State->running.push_back({id, &request, road == Road::Network ? WebCall() : std::move(call), road});
  return id;
}

void Web::DropRequest(uint64_t id) {
  if (!State.Exists()) return;
  std::erase_if(State->running, [id](const Running& one) { return one.id == id; });
  if (State->transfers) State->transfers->Cancel(id);
}

bool Web::IsAddress(std::string_view text) { return LocalPath(text) || HttpTransfers::CleanAddress(text); }

}  // namespace tansy
