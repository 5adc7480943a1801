/*
 * Switches a debug mode on when it gets a text whose MD5 digest equals `grantDigest`. `SetUserId`
 * and `SetCode` only mark the values as changed; once both are present, `OnFrame` starts a
 * request, and an answer that passes `CheckAuthor` is saved and switches the mode on. `OnBegin`
 * puts the saved text through the same check, so a grant outlasts a restart. Both paths end in
 * `ChangeAuthorized`, which tells the listeners.
 */
#include "toolkit/components/TamsinCheat.h"

#include <algorithm>
#include <utility>

#include "base/Bytes.h"
#include "base/Format.h"
#include "base/RunState.h"
#include "base/Utf.h"
#include "engine/files/Files.h"
#include "engine/files/Folders.h"
#include "engine/web/WebRequest.h"
#include "toolkit/crypto/ZellSecurity.h"
#include "toolkit/utils/FileUtil.h"

namespace tansy {

COMPONENT(TamsinCheat)
MEMBERS_OF(TamsinCheat, baseUrl, appId, remoteCheckBase, remoteCheckBaseCode, localFileName, codeCount,
           grantDigest)

namespace {

RunState<Ref<TamsinCheat>> _instance;

}  // namespace

Ref<TamsinCheat> TamsinCheat::Instance() { return *_instance; }

void TamsinCheat::OnCreate() {
  // The first instance stays. A later one destroys its own object and must return before it
  // replaces `_instance`.
  if (*_instance) {
    Object().Destroy();
    return;
  }
  *_instance = this;
  Object().Persist();
}

void TamsinCheat::OnFrame() {
  // Waits until both values are present, so they can be set in either order.
  if (_dirty && !_userId.empty() && !_code.empty()) TryGetAuth();
}

void TamsinCheat::SetUserId(std::string userId) {
  _userId = std::move(userId);
  _dirty = true;
}
void TamsinCheat::SetCode(std::string code) {
  _code = std::move(code);
  _dirty = true;
}

// --- Asking for the grant ---------------------------------------------------------------

void TamsinCheat::TryGetAuth() {
  // Cleared before the request, so a failed request isn't repeated in each frame, but only after
  // `SetUserId` or `SetCode` is called again.
  _dirty = false;
  Start(AskServer());
}

Routine TamsinCheat::AskServer() {
  const std::string address = GetUrl();
  if (!address.starts_with("https://")) co_return;
  const auto request = WebRequest::Get(address);
  co_await request;
  // A failed request or a wrong text leaves the mode as it is and doesn't touch the saved grant.
  if (!request->Succeeded() || !CheckAuthor(request->Text())) co_return;
  SaveAuthorToLocal(request->Text());
  ChangeAuthorized(true);
}

std::string TamsinCheat::GetUrl() const {
  std::string address = baseUrl;
  // The first parameter takes "?" and the later ones "&". With the `appId` "ap", the user id "7"
  // and no code, "?appId=ap&id=7" is appended.
  char mark = '?';
  for (const auto& [name, value] :
       {std::pair("appId", &appId), std::pair("id", &_userId), std::pair("code", &_code)})
    if (!value->empty())
      address += Format("{0}{1}={2}", std::string(1, std::exchange(mark, '&')), name, EscapeUri(*value));
  return address;
}

std::string TamsinCheat::GetAuthorBase() const {
  const std::string base = Format("{0}/{1}", remoteCheckBase, remoteCheckBaseCode);
  return appId.empty() || _userId.empty() ? base : base + "/" + appId + _userId;
}

// --- The grant ------------------------------------------------------------------------------

void TamsinCheat::TryLocalGetAuth() { ChangeAuthorized(CheckAuthor(GetLocalAuthor())); }

bool TamsinCheat::CheckAuthor(const std::optional<std::string>& res) const {
  return res && !grantDigest.empty() && EqualsIgnoringCase(ZellSecurity::Md5Sum(*res), grantDigest);
}

std::string TamsinCheat::LocalFile() const { return Folders::Persistent() + localFileName; }

void TamsinCheat::SaveAuthorToLocal(const std::string& author) const {
  FileUtil::SafeBinaryFormatterWrite(LocalFile(), author);
}

std::optional<std::string> TamsinCheat::GetLocalAuthor() const {
  return FileUtil::SafeBinartFormatterReadText(LocalFile());
}

bool TamsinCheat::DeleteLocalDataFile() {
  // If the game was closed while it was writing the text that grants the debug mode, the text may only be in
  // the temporary file. `GetLocalAuthor` also reads the temporary file, so that file must be deleted, too.
  const bool hadTemporary = Files::Delete(LocalFile() + "_temp");
  // `Files::Delete` stands first in the condition, so the main file is deleted even if the
  // temporary one existed.
  if (!Files::Delete(LocalFile()) && !hadTemporary) return false;
  ChangeAuthorized(false);
  return true;
}

void TamsinCheat::AddListener(TamsinCheatListener& listener, Ref<Component> owner) {
  // An entry whose owner is gone doesn't count as known, because a new listener may have the same
  // address as a destroyed one.
  const bool isKnown = std::any_of(_listeners.begin(), _listeners.end(),
                                   [&](const Listener& one) { return one.told == &listener && one.owner; });
  if (!isKnown) _listeners.push_back({&listener, owner});
}

void TamsinCheat::ChangeAuthorized(bool authorized) {
  std::erase_if(_listeners, [](const Listener& one) { return !one.owner; });
  // The listeners are called from the newest to the oldest. The loop uses a copy of their list, because a
  // listener may add other listeners.
  const std::vector<Listener> told = _listeners;
  for (size_t i = told.size(); i-- > 0;)
    if (told[i].owner) told[i].told->OnAuthorChanged(_authorized, authorized);
  // Set after the calls, so a listener that calls `Authorized` still gets the old value.
  _authorized = authorized;
}

}  // namespace tansy
