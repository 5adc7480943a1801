/*
 * Decides which configuration document the game uses, and looks for updates. `Initialize` loads
 * the shipped document, `LoadSaveData` swaps in a saved one with a higher version, and
 * `RequestNetConfigJson` chooses whether and how to ask the server. With a saved ETag, a HEAD
 * request comes first, and the download follows only if the tag differs. `TakeDownload` puts the
 * result in use and saves it, and `LoadComplete` then tells the listeners. The look-ups read the
 * document that `model_` holds at that moment, so their results can change after a download.
 */
#include "sdk/foundation/core/ConfigService.h"

#include "base/Bytes.h"
#include "base/Format.h"
#include "base/Log.h"
#include "base/Utf.h"
#include "engine/web/WebRequest.h"
#include "sdk/foundation/assets/AssetLoaderService.h"
#include "sdk/foundation/bridge/KestrelSdk.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "sdk/foundation/core/TimerSystem.h"
#include "sdk/foundation/util/SceneAttachment.h"

namespace tansy::Osprey::Config {

using SaveData::SaveUtils;

namespace {

constexpr const char* LastVersionKey = "net_config_lastversion";
constexpr const char* FirstEnterKey = "net_config_firstenter";
constexpr int HeadTimeout = 20, DownloadTimeout = 50;
constexpr size_t LargestDocument = size_t{64} << 20;

// The version is part of both keys: version 12 is saved under "net_config_12", and its ETag under
// "net_config_t12".
std::string TextKey(int64_t version) { return Format(ConfigModel::SaveData_ConfigInfo, version); }
std::string ETagKey(int64_t version) { return Format(ConfigModel::SaveData_ETag, version); }

/// Returns whether the document has the entries that the game's start needs.
bool IsUsable(const std::shared_ptr<const ConfigDocument>& document) {
  // `UseShippedDocument` dereferences the entry "remoteUrl" without a check of its own, so it
  // relies on this test.
  return document && document->Has("version") && document->Has("remoteUrl");
}

// Leaves `LastVersionKey` alone, so the caller must delete it or set it to another version.
void Forget(int64_t version) {
  SaveUtils::DeleteKey(TextKey(version));
  SaveUtils::DeleteKey(ETagKey(version));
}

}  // namespace

// --- Start -----------------------------------------------------------------------

Promises::PromiseRef<> ConfigService::Initialize(bool firstUnRequest) {
  const auto promise = std::make_shared<Promises::Promise<>>();
  *IsFirstUnRequest = firstUnRequest;
  Addressable::AssetLoaderService::GetTextAssetAsync("net_config")
      ->Then(
          [promise](const std::shared_ptr<const TextAsset>& asset) {
            // The text is passed by value, so the asset can be released right afterwards.
            UseShippedDocument(asset->text, promise);
            Addressable::AssetLoaderService::ReleaseAsset(asset);
          },
          [promise](const Error& error) {
            LoadComplete();
            promise->Reject(Error("[ConfigService] load net_config.json error!" + error.Message()));
          });
  return promise;
}

void ConfigService::UseShippedDocument(std::string text, const Promises::PromiseRef<>& promise) {
  const std::shared_ptr<const ConfigDocument> document = ConfigDocument::Read(std::move(text));
  if (!IsUsable(document)) {
    LoadComplete();
    promise->Reject(Error("[ConfigService] net_config.json unuse,it's bad!"));
    return;
  }
  model_->ConfigInfo = document;
  model_->Shipped = document;
  model_->Version = document->Version();
  // Set only here, so requests go to the address in the shipped document even when a saved or
  // downloaded one is in use.
  model_->CdnRemoteUrl = ConfigDocument::TextOf(*document->Find("remoteUrl"));
  // If no request is sent, `DownLoadSuccess` is raised inside this call, before the promise is
  // resolved.
  LoadNetConfig();
  promise->Resolve();
}

void ConfigService::LoadNetConfig() {
  LoadSaveData();
  RequestNetConfigJson();
}

void ConfigService::LoadSaveData() {
  if (!SaveUtils::HasKey(LastVersionKey)) return;
  const int64_t kept = SaveUtils::GetLong(LastVersionKey);
  // With shipped version 5, a saved 7 is put in use, a saved 5 only supplies its ETag, and a saved
  // 3 is deleted.
  if (kept > model_->Version) {
    const std::shared_ptr<const ConfigDocument> document =
        ConfigDocument::Read(SaveUtils::GetString(TextKey(kept)));
    if (!IsUsable(document)) {
      // The saved document is damaged. It is deleted together with its ETag, so that the next update
      // downloads it again.
      Forget(kept);
      SaveUtils::DeleteKey(LastVersionKey);
      return;
    }
    model_->ConfigInfo = document;
    // Makes the comparison below succeed, so that the ETag of the saved document is loaded too.
    model_->Version = kept;
  }
  if (kept == model_->Version) {
    model_->ETagLastStr = SaveUtils::GetString(ETagKey(kept), model_->ETagLastStr);
  } else {
    // The game was updated, and now ships with a newer document than the saved one. So the saved one is
    // deleted.
    Forget(kept);
    SaveUtils::DeleteKey(LastVersionKey);
    // Without this key, the next start counts as a first one again for `IsFirstUnRequest`.
    SaveUtils::DeleteKey(FirstEnterKey);
  }
}

// --- Update ------------------------------------------------------------------------

void ConfigService::RequestNetConfigJson() {
  if (!model_->ConfigInfo) return;
  if (model_->CdnRemoteUrl.empty()) {
    LoadComplete();
  } else if (*IsFirstUnRequest && !SaveUtils::HasKey(FirstEnterKey)) {
    LoadComplete();
    // Only the presence of the key is tested, so the stored value has no effect.
    SaveUtils::SetBool(FirstEnterKey, false);
  } else {
    // Without an ETag there is nothing to compare, so the HEAD request is left out.
    SceneAttachment::AttachRoutine(model_->ETagLastStr.empty() ? YieldGetNetConfig() : GetNetConfigHead());
  }
}

std::string ConfigService::RequestAddress() {
  // The time changes the address every second, so a cache that goes by the full address can't
  // answer with an older copy.
  return Format("{0}?t={1}", model_->CdnRemoteUrl, Timer::TimerSystem::ServerUtcNow().UnixSeconds());
}

Routine ConfigService::GetNetConfigHead() {
  const std::shared_ptr<WebRequest> request = WebRequest::Head(RequestAddress(), {.timeout = HeadTimeout});
  co_await request;
  // `YieldGetNetConfig` calls `LoadComplete` itself, so only the other branch does it here;
  // otherwise the event would be raised twice. A failed HEAD request ends the attempt without a
  // download.
  if (request->Succeeded() && request->Header("ETag") != model_->ETagLastStr)
    co_await YieldGetNetConfig();
  else
    LoadComplete();
}

Routine ConfigService::YieldGetNetConfig() {
  const std::shared_ptr<WebRequest> request = WebRequest::Get(RequestAddress(), {.timeout = DownloadTimeout});
  co_await request;
  // Must come before `LoadComplete`, so that the handlers get the new document. After a failed
  // download they get the one used so far.
  if (request->Succeeded()) TakeDownload(request->Bytes(), request->Header("ETag"));
  LoadComplete();
}

void ConfigService::TakeDownload(const std::string& body, const std::string& eTag) {
  const std::optional<std::string> text = Gunzip(body, LargestDocument);
  const std::shared_ptr<const ConfigDocument> document = text ? ConfigDocument::Read(*text) : nullptr;
  // The document in use stays if the download can't be unpacked, is malformed or has no version.
  if (!document || !document->Has("version")) return;
  model_->ConfigInfo = document;
  // Only saves a document that the next start of the game would accept.
  if (!IsUsable(document)) return;
  const int64_t version = document->Version();
  // If nothing was saved before, the default makes both numbers equal, and nothing is deleted.
  if (const int64_t before = SaveUtils::GetLong(LastVersionKey, version); before != version) Forget(before);
  SaveUtils::SetString(ETagKey(version), eTag);
  SaveUtils::SetString(TextKey(version), document->Text());
  // Set last, so that it doesn't name a new version before the text and ETag of that version are
  // stored.
  SaveUtils::SetLong(LastVersionKey, version);
}

void ConfigService::LoadComplete() {
  // The local pointer keeps the document alive while the handlers run, because a handler may replace
  // `ConfigInfo`.
  if (const std::shared_ptr<const ConfigDocument> document = model_->ConfigInfo)
    DownLoadSuccess->Raise(*document);
  else
    DownloadError->Raise();
}

// --- Look-ups ------------------------------------------------------------------------

std::optional<std::string_view> ConfigService::Find(const std::string& key) {
  // The returned view points into `ConfigInfo`, so use it before that document can be replaced.
  if (!model_->ConfigInfo) return std::nullopt;
  // A null under the lower-case key counts as absent, so the key as given is still tried.
  const std::optional<std::string_view> lower = model_->ConfigInfo->Find(ToLower(key));
  return lower ? lower : model_->ConfigInfo->Find(key);
}

std::string ConfigService::GetJson(const std::string& key) {
  const std::optional<std::string_view> entry = Find(key);
  return entry ? ConfigDocument::TextOf(*entry) : "";
}

bool ConfigService::Read(std::string_view key, const std::function<void()>& read) {
  try {
    read();
    // `TryGetProductSegmentValue` passes this result on, while `TryGetValue` ignores it.
    return true;
  } catch (const Error& error) {
    Log::Warning(Format("[ConfigService] {0}: {1}", key, error.Message()));
    return false;
  }
}

Json ConfigService::FindInSegment(const std::string& key) {
  constexpr const char* Segments = "prod_segment";
  Json found;
  Read(Segments, [&] {
    const Json segments = Json::Parse(GetJson(Segments));
    const std::string segment = KestrelSdk::Instance().GetProductSegment();
    // The order matters, because the first match wins. A null in the player's own segment is also
    // a match, so "default" isn't searched then. Unlike in `Find`, the key must match in case.
    for (const std::string& name : {segment, std::string("default")})
      if (const Json* const values = segments.Find(name))
        for (const JsonMember& value : values->Members())
          if (value.name == key) {
            found = value.value;
            // Leaves only the lambda, but ends both loops. `found` is set just before this, so it
            // stays null after an error or without a match.
            return;
          }
  });
  return found;
}

}  // namespace tansy::Osprey::Config
