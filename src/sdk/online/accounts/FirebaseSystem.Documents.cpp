#include "sdk/online/accounts/FirebaseSystem.h"

#include <algorithm>

#include "base/Guard.h"
#include "engine/core/Clock.h"
#include "engine/core/Engine.h"
#include "sdk/foundation/bridge/KestrelSdk.h"
#include "sdk/foundation/bridge/KestrelSdkListener.h"
#include "sdk/foundation/core/Promise.h"

namespace tansy {

using Osprey::KestrelSdk;
using Osprey::KestrelSdkListener;

namespace {

/// The name under which requests for the player's own document wait in the `RequestQueue`.
const std::string OwnDocument = "default";
constexpr const char* UniqueId = "func_unique_id";
/// The member of a document that contains the mark of `ReadToReplaceAsync`.
constexpr const char* MarkMember = "mark";
/// How often `ReadToReplaceAsync` reads a document until it gets an up-to-date response. Each response to an
/// earlier read uses up one try, for example if the player has opened the mail panel several times.
constexpr int MostTries = 10;

/// A response of the form "name|rest", where `name` is the collection, document or function that was
/// requested.
struct Answer {
  std::string name;
  std::string rest;
};
std::optional<Answer> SplitAtBar(const std::string& text) {
  const size_t bar = text.find('|');
  if (bar == std::string::npos) return std::nullopt;
  return Answer{text.substr(0, bar), text.substr(bar + 1)};
}

/// Splits a response of the form "document name|JSON". Returns nullopt if there is no name. A "|" after the
/// first bracket belongs to the JSON.
std::optional<Answer> SplitDocument(const std::string& payload) {
  std::optional<Answer> answer = SplitAtBar(payload);
  if (answer && answer->name.find_first_of("{[") != std::string::npos) answer.reset();
  return answer;
}

std::string IdIn(const std::string& json) {
  try {
    const Json answer = Json::Parse(json);
    const Json* const id = answer.IsObject() ? answer.Find(UniqueId) : nullptr;
    return id ? id->ToText() : "";
  } catch (const JsonError&) {
    return "";
  }
}

/// Returns the mark in a response to a read; empty if the document has no mark. Returns nullopt if the
/// response contains no document, or a damaged one.
std::optional<std::string> FindMark(const std::string& text) {
  try {
    const Json document = text.empty() ? Json() : Json::Parse(text);
    if (document.IsObject() && !document.Members().empty()) return document[MarkMember].ToText();
  } catch (const JsonError&) {
  }
  return std::nullopt;
}

RequestQueue::Meant MatchesName(std::string name) {
  return [name = std::move(name)](const std::string& other) { return other == name; };
}
RequestQueue::Meant MatchesAll() {
  return [](const std::string&) { return true; };
}
/// Returns a function that matches the requests with this id. If the id is empty, it matches all requests.
RequestQueue::Meant WithId(const std::string& id) { return id.empty() ? MatchesAll() : MatchesName(id); }

}  // namespace

void FirebaseSystem::ListenToDocuments() {
  // Messages from the SDK must not be handled while the SDK is still in the call that sends them. So each
  // message is handled a little later, after `AnswerDelay`.
  const auto listen = [this](KestrelSdkListener::TextEvent& event, auto look) {
    event->Add(this, [look](const std::string& text) {
      if (!text.empty() && text != "{}") After(AnswerDelay, [look, text] { look(text); });
    });
  };
  const auto listenSplit = [&listen](KestrelSdkListener::TextEvent& event, auto look) {
    listen(event, [look](const std::string& text) {
      if (const std::optional<Answer> answer = SplitAtBar(text)) look(answer->name, answer->rest);
    });
  };
  using Text = const std::string&;
  listenSplit(KestrelSdkListener::OnFirestoreReadData,
              [this](Text collection, Text payload) { OnReadFirestoreSuccessCB(collection, payload); });
  listenSplit(KestrelSdkListener::OnFirestoreReadFail,
              [this](Text collection, Text payload) { OnReadFirestoreFailCB(collection, payload); });
  listenSplit(KestrelSdkListener::OnFirestoreUpdateSuccess, [this](Text collection, Text key) {
    UpdateFirestoreCallBack.Succeed(collection, MatchesName(key), key);
  });
  listenSplit(KestrelSdkListener::OnFirestoreUpdateFail, [this](Text collection, Text key) {
    UpdateFirestoreCallBack.Fail(collection, MatchesName(key), key);
  });
  listen(KestrelSdkListener::OnFirestoreSetSuccess,
         [this](Text collection) { SetFirestoreCallBack.Succeed(collection, MatchesAll(), ""); });
  listen(KestrelSdkListener::OnFirestoreSetFail,
         [this](Text collection) { SetFirestoreCallBack.Fail(collection, MatchesAll(), ""); });
  listen(KestrelSdkListener::OnCloudFunctionResult,
         [this](Text answer) { ParseSuccessCloudFunction(answer); });
  listen(KestrelSdkListener::OnCloudFunctionFailed, [this](Text answer) {
    KestrelSdk::Instance().HideProgressBar();
    ParseFailCloudFunction(answer);
  });
}

// --- Reading -----------------------------------------------------------------------------------

void FirebaseSystem::ReadFirestoreAsync(const std::string& collection, TextCallback ok, TextCallback err) {
  Read(collection, OwnDocument, std::move(ok), std::move(err));
}
void FirebaseSystem::ReadFirestoreAsync(const std::string& collection, const std::string& document,
                                        TextCallback ok, TextCallback err) {
  Read(collection, document, std::move(ok), std::move(err));
}

void FirebaseSystem::Read(const std::string& collection, const std::string& document, TextCallback ok,
                          TextCallback err) {
  if (IsLeavingAccount()) {
    if (err) err(document);
    return;
  }
  Reads& reads = reads_[collection];
  if (!reads.sentForLastAccounts.empty()) {
    reads.held.push_back({document, std::move(ok), std::move(err)});
    return;
  }
  reads.sent.push_back(Clock::RealTime());
  ReadFirestoreCallBack.Add(collection, document, std::move(ok), std::move(err));
  if (document == OwnDocument)
    KestrelSdk::Instance().ReadFirestore(collection);
  else
    KestrelSdk::Instance().ReadFirestore(collection, document);
}

void FirebaseSystem::ReadToReplaceAsync(const std::string& collection, const TextCallback& ok,
                                        const TextCallback& err) {
  reads_[collection].toReplace.push_back({OwnDocument, ok, err});
  ReadNextToReplace(collection);
}

void FirebaseSystem::ReadNextToReplace(const std::string& collection) {
  Reads& reads = reads_[collection];
  if (reads.toReplace.empty() || std::exchange(reads.isMarking, true)) return;
  const auto end = [this, collection, callers = std::exchange(reads.toReplace, {})](
                       TextCallback HeldRead::*callback, const std::string& text) {
    reads_[collection].isMarking = false;
    for (const HeldRead& caller : callers)
      RunGuarded("A read to replace a document", [&] { (caller.*callback)(text); });
    ReadNextToReplace(collection);
  };
  lastMark_ = std::max(lastMark_ + 1, Clock::UtcNow().UtcTicks());
  ReadMarked(
      collection, std::to_string(lastMark_), [end](const std::string& text) { end(&HeldRead::ok, text); },
      [end](const std::string& text) { end(&HeldRead::err, text); }, MostTries);
}

void FirebaseSystem::ReadMarked(const std::string& collection, const std::string& mark,
                                const TextCallback& ok, const TextCallback& err, int tries) {
  const auto again = [=, this] {
    if (tries == 1) return err("");
    ReadMarked(collection, mark, ok, err, tries - 1);
  };
  const auto check = [=](bool isWritten, const std::string& text) {
    const std::optional<std::string> found = FindMark(text);
    const bool isCurrent = found ? found == mark : !isWritten;
    isCurrent ? ok(text) : again();
  };
  // Whether the cloud has written the mark. The promise is rejected if the cloud doesn't respond.
  const auto written = std::make_shared<Osprey::Promises::Promise<bool>>();
  UpdateFirestoreAsync(
      collection, mark, Json(Json::Object{{MarkMember, mark}}).Text(),
      [written](const std::string&) { written->Resolve(true); },
      [written](const std::string& key) { key.empty() ? written->Reject() : written->Resolve(false); });
  const auto take = [=, this](const std::string& text) {
    // While the device is offline, the SDK responds with an old copy of the document, to which it has already
    // added the mark. So if the cloud hasn't responded to the mark yet, the document is read once more after
    // that.
    const bool isEarly = written->IsPending();
    const auto proceed = [=, this](bool isWritten) {
      if (!isEarly) return check(isWritten, text);
      ReadFirestoreAsync(
          collection, [=](const std::string& later) { check(isWritten, later); }, err);
    };
    written->Then(proceed, [err](const Error&) { err(""); });
  };
  ReadFirestoreAsync(collection, take, err);
}

bool FirebaseSystem::TakeAnswer(const std::string& collection) {
  Reads& reads = reads_[collection];
  if (!reads.sentForLastAccounts.empty()) {
    reads.sentForLastAccounts.pop_front();
    ReadHeld(collection);
    return true;
  }
  if (!reads.sent.empty()) reads.sent.pop_front();
  return false;
}

void FirebaseSystem::ReadHeld(const std::string& collection) {
  Reads& reads = reads_[collection];
  if (!reads.sentForLastAccounts.empty()) return;
  for (HeldRead& read : std::exchange(reads.held, {}))
    Read(collection, read.document, std::move(read.ok), std::move(read.err));
}

bool FirebaseSystem::HasLeft(const std::string& account) const {
  return account != _firebaseID && std::ranges::find(leftAccounts_, account) != leftAccounts_.end();
}

bool FirebaseSystem::IsLeavingAccount() const {
  return !documentAccountId_.empty() && KestrelSdk::Instance().GetFirebaseUserId() != documentAccountId_;
}

void FirebaseSystem::DropRequestsOfLastAccount() {
  const double now = Clock::RealTime();
  const int account = ++lastAccount_;
  leftAccounts_.push_back(documentAccountId_);
  std::vector<HeldRead> held;
  for (auto& [collection, reads] : reads_) {
    for (std::vector<HeldRead>* const unsent : {&reads.held, &reads.toReplace}) {
      std::move(unsent->begin(), unsent->end(), std::back_inserter(held));
      unsent->clear();
    }
    reads.givenUp +=
        std::erase_if(reads.sent, [now](double time) { return time + RequestQueue::LongestWait < now; });
    if (reads.sent.empty()) continue;
    reads.sentForLastAccounts.insert(reads.sentForLastAccounts.end(), reads.sent.size(), account);
    reads.sent.clear();
    After(RequestQueue::LongestWait * 1000, [this, name = collection, account] {
      Reads& late = reads_[name];
      late.givenUp +=
          std::erase_if(late.sentForLastAccounts, [account](int sentFor) { return sentFor <= account; });
      ReadHeld(name);
    });
  }
  for (const HeldRead& read : held)
    if (read.err) RunGuarded("A read for the last account", [&read] { read.err(read.document); });
  for (RequestQueue* const queue : {&ReadFirestoreCallBack, &UpdateFirestoreCallBack, &SetFirestoreCallBack})
    queue->FailAll();
}

void FirebaseSystem::OnReadFirestoreSuccessCB(const std::string& collection, const std::string& payload) {
  if (TakeAnswer(collection)) return;
  // An empty response may be late, and belong to a previous account. If it were taken for the current
  // account's document, the next save would overwrite that document. So the document is read again.
  if (Reads& reads = reads_[collection]; reads.givenUp > 0 && (payload.empty() || payload == "{}")) {
    --reads.givenUp;
    reads.sent.push_back(Clock::RealTime());
    return KestrelSdk::Instance().ReadFirestore(collection);
  }
  const std::optional<Answer> named = SplitDocument(payload);
  const bool isAwaited = named && ReadFirestoreCallBack.IsWaiting(collection, named->name);
  if (isAwaited) return ReadFirestoreCallBack.Succeed(collection, MatchesName(named->name), named->rest);
  const bool isOther = named && named->rest.find_first_of("{[") != std::string::npos;
  if (!isOther) ReadFirestoreCallBack.Succeed(collection, MatchesName(OwnDocument), payload);
}

void FirebaseSystem::OnReadFirestoreFailCB(const std::string& collection, const std::string& payload) {
  if (TakeAnswer(collection)) return;
  const std::optional<Answer> named = SplitDocument(payload);
  if (named && ReadFirestoreCallBack.IsWaiting(collection, named->name))
    return ReadFirestoreCallBack.Fail(collection, MatchesName(named->name), named->rest);
  // The response names no document that is being read. If the player's own document is being read, only that
  // read fails. Otherwise, all reads in the collection fail.
  const bool isOwn = ReadFirestoreCallBack.IsWaiting(collection, OwnDocument);
  ReadFirestoreCallBack.Fail(collection, isOwn ? MatchesName(OwnDocument) : MatchesAll(), payload);
}

// --- Writing -----------------------------------------------------------------------------------

void FirebaseSystem::UpdateFirestoreAsync(const std::string& collection, const std::string& key,
                                          const std::string& json, TextCallback ok, TextCallback err) {
  if (IsLeavingAccount()) {
    if (err) err(key);
    return;
  }
  UpdateFirestoreCallBack.Add(collection, key, std::move(ok), std::move(err));
  KestrelSdk::Instance().UpdateFirestore(collection, key, json);
}

void FirebaseSystem::SetFirestoreAsync(const std::string& collection, const std::string& json, Callback ok,
                                       Callback err) {
  // If `json` is empty, the request fails immediately, because the SDK would ignore it and never respond.
  if (json.empty() || IsLeavingAccount()) {
    if (err) err();
    return;
  }
  const auto ignoringText = [](Callback callback) -> TextCallback {
    if (!callback) return nullptr;
    return [callback = std::move(callback)](const std::string&) { callback(); };
  };
  SetFirestoreCallBack.Add(collection, "", ignoringText(std::move(ok)), ignoringText(std::move(err)));
  KestrelSdk::Instance().SetFirestore(collection, json);
}

// --- Functions ---------------------------------------------------------------------------------

void FirebaseSystem::ExecuteCloudFunctionAsync(const std::string& function, Json parameters, TextCallback ok,
                                               TextCallback err, const std::string& uniqueID) {
  if (function.empty()) return;
  if (!uniqueID.empty()) parameters.Set(UniqueId, uniqueID);
  const bool isEmpty = !parameters.IsObject() || parameters.Members().empty();
  CloudFunctionCallBack.Add(function, uniqueID, std::move(ok), std::move(err));
  KestrelSdk::Instance().CloudFunction(function, isEmpty ? "" : parameters.Text());
}

void FirebaseSystem::ParseSuccessCloudFunction(const std::string& text) {
  const std::optional<Answer> answer = SplitAtBar(text);
  if (answer && !answer->rest.empty())
    CloudFunctionCallBack.Succeed(answer->name, WithId(IdIn(answer->rest)), answer->rest);
}

void FirebaseSystem::ParseFailCloudFunction(const std::string& text) {
  if (const std::optional<Answer> answer = SplitAtBar(text))
    CloudFunctionCallBack.Fail(answer->name, WithId(IdIn(answer->rest)), answer->rest);
}

}  // namespace tansy
