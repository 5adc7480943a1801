/*
 * Turns keys into assets, copies of objects and scenes, either at once or in work posted to the
 * engine. A deferred call creates an operation, posts a function that shares ownership of it, and
 * returns it to the caller, who may release it before that function runs. For assets and
 * instances, the posted function also does the loading or copying. The operations are listed as
 * weak pointers too, so that an asset can be released without its handle.
 */
#include "engine/assets/Assets.h"

#include "base/Errors.h"
#include "base/Guard.h"
#include "base/Log.h"
#include "base/Palette.h"
#include "base/RunState.h"
#include "engine/assets/Catalogue.h"
#include "engine/assets/Template.h"
#include "engine/core/Engine.h"
#include "engine/core/Scene.h"
#include "engine/text/TextLayout.h"
#include "engine/ui/Styles.h"

namespace tansy {

namespace {

/// All operations whose handle a caller still holds. `ReleaseAsset` searches them.
RunState<std::vector<std::weak_ptr<AssetOperation>>> Handles;

/// The beginning of the log line for an error in a callback that waits for an operation.
constexpr std::string_view WhoWaits = "[Assets] A callback";

}  // namespace

void Assets::Begin() {
  Catalogue::OfRun();
  TextLayout::FindSprite = [](std::string_view name) { return Load<Sprite>(name); };
  Palette::Find = Styles::FindColor;
}

bool Assets::Has(std::string_view key) {
  if (key.empty()) return false;
  // The catalogue is searched without the part in brackets, so only loading the sprite shows
  // whether the atlas has it.
  if (key.ends_with(']') && key.find('[') != std::string_view::npos) return Load<Sprite>(key) != nullptr;
  return Catalogue::OfRun().Find(key) || Template::TypeNamed(key);
}

const std::vector<std::string>& Assets::Keys() { return Catalogue::OfRun().Keys(); }

void Assets::ThrowMissing(std::string_view key, std::string_view type) {
  throw MissingObjectError("\"" + std::string(key) + "\" names no " + std::string(type) + ".");
}

// --- Operations ------------------------------------------------------------------

void AssetOperation::Load(std::string_view key, const AssetType* type) {
  type_ = type;
  // Without a type, the key names a template. Only one of `asset_` and `object_` is ever set.
  if (type)
    asset_ = LoadAsset(key, *type);
  else
    object_ = Template::Find(key);
  succeeded_ = asset_ || object_;
}

// An error in a callback is caught here, so that `Finish` still runs.
void AssetOperation::End() {
  RunGuarded(WhoWaits, [this] { Completed.Raise(*this); });
  Finish();
}

void AssetOperation::Release() {
  if (!IsValid()) return;
  released_ = true;
  // Without `isInstance_`, the object is the shared template, which other callers may use, so it
  // is only dropped.
  if (isInstance_ && object_) object_->Destroy();
  asset_ = nullptr;
  object_ = nullptr;
}

AssetHandle Assets::NewHandle() {
  // Dropping expired entries at each new handle keeps the list from growing without end.
  std::erase_if(*Handles, [](const auto& handle) { return handle.expired(); });
  const auto handle = std::make_shared<AssetOperation>();
  Handles->push_back(handle);
  return handle;
}

AssetHandle Assets::Init() {
  const AssetHandle handle = NewHandle();
  handle->succeeded_ = true;
  // Posted, so that the caller can still add callbacks to `Completed`.
  Engine::Post([handle] { handle->End(); });
  return handle;
}

AssetHandle Assets::OpenAsset(std::string_view key, const AssetType* type) {
  const AssetHandle handle = NewHandle();
  handle->Load(key, type);
  // `Completed` is not raised, because no one can have subscribed before the handle is returned.
  handle->Finish();
  return handle;
}

AssetHandle Assets::OpenAssetLater(std::string key, const AssetType* type, Answer done) {
  const AssetHandle handle = NewHandle();
  Engine::Post([handle, key = std::move(key), type, done = std::move(done)] {
    // The caller released the handle before the load, so no callback runs.
    if (!handle->IsValid()) return handle->Finish();
    handle->Load(key, type);
    // Runs after a failed load too, so `done` must check the result.
    RunGuarded(WhoWaits, [&] { done(*handle); });
    handle->End();
  });
  return handle;
}

void Assets::Release(const AssetHandle& handle) {
  if (handle) handle->Release();
}

void Assets::ReleaseAsset(const std::shared_ptr<const void>& asset) {
  // Each call releases one handle, the oldest that holds the asset. If two handles hold it, a
  // second call finds the other, because `Release` clears `asset_`.
  for (const std::weak_ptr<AssetOperation>& one : *Handles)
    if (const AssetHandle handle = one.lock(); handle && asset && handle->asset_ == asset)
      return handle->Release();
}

void Assets::ReleaseInstance(Ref<SceneObject> instance) {
  if (instance) instance->Destroy();
}

// --- Objects ---------------------------------------------------------------------

Ref<SceneObject> Assets::FindTemplate(std::string_view key) { return Template::Find(key); }

Ref<SceneObject> Assets::Instantiate(std::string_view key, Ref<Node> parent) {
  // An ID of 0 means that no parent was given, which is allowed. A parent with another ID that no
  // longer exists makes the call return null.
  const bool isParentGone = parent.Id() != 0 && !parent;
  const Ref<SceneObject> source = isParentGone ? Ref<SceneObject>() : Template::Find(key);
  return source ? source->Copy(std::string(key), parent) : Ref<SceneObject>();
}

AssetHandle Assets::InstantiateLater(std::string key, Ref<Node> parent,
                                     std::function<void(Ref<SceneObject>)> done) {
  if (key.empty()) return nullptr;
  const AssetHandle handle = NewHandle();
  handle->isInstance_ = true;
  Engine::Post([handle, key = std::move(key), parent, done = std::move(done)] {
    const bool isParentGone = parent.Id() != 0 && (!parent || parent->Object().IsDestroyed());
    if (!handle->IsValid() || isParentGone) return handle->Finish();
    handle->object_ = Instantiate(key, parent);
    handle->succeeded_ = handle->object_.Exists();
    // Unlike `Completed`, `done` runs only if the object was created.
    if (handle->succeeded_ && done) RunGuarded(WhoWaits, [&] { done(handle->object_); });
    handle->End();
  });
  return handle;
}

// --- Scenes ----------------------------------------------------------------------

AssetHandle Assets::LoadScene(std::string key, std::function<void()> done) {
  const AssetHandle handle = NewHandle();
  // For an unknown key no scene is loaded and `done` is skipped, but the operation still ends.
  handle->succeeded_ = Has(key);
  if (handle->succeeded_) Scene::Load(std::move(key));
  // Posted after the work that Scene::Load posts, so the scene is complete when this runs.
  Engine::Post([handle, done = std::move(done)] {
    if (handle->succeeded_ && done) RunGuarded(WhoWaits, done);
    handle->End();
  });
  return handle;
}

void Assets::BuildScene(const std::string& key) {
  if (!Template::BuildScene(key)) Log::Error("[Assets.BuildScene] There is no scene " + key + ".");
}

}  // namespace tansy
