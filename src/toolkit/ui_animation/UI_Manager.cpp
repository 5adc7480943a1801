/*
 * Keeps refresh handlers by group and owner, and calls them when their group is notified. Apart
 * from that, it searches the open windows layer by layer to find, remove or animate one. The
 * public overloads without a layer name pass null to the private `Remove` and `Notify`, which then
 * look at all layers. `InitWhenEngineInitialize` fills the tables of layers and scenes from their
 * assets.
 */
#include "toolkit/ui_animation/UI_Manager.h"

#include <algorithm>

#include "base/Guard.h"
#include "base/Log.h"
#include "toolkit/ui_animation/UI_Registers.h"
#include "toolkit/ui_animation/UI_Window.h"

namespace tansy::OspreyCore {

// --- Refresh events --------------------------------------------------------------

void UI_Manager::RegisterRefreshEvent(Ref<SceneObject> owner, Handler handler, const std::string& group) {
  // Creates the group on first use. An owner has one entry per group, so the calls are ordered by
  // owner first: if A, B and A register in turn, both handlers of A run before the one of B.
  std::vector<Owner>& owners = uiElementRefreshEventRegisterDic[group];
  auto known = std::find_if(owners.begin(), owners.end(),
                            [&owner](const Owner& one) { return one.object.Id() == owner.Id(); });
  if (known == owners.end()) known = owners.insert(owners.end(), {owner, {}});
  known->handlers.Add(std::move(handler));
}

void UI_Manager::UnRegisterRefreshEvent(Ref<SceneObject> owner) {
  for (auto& [group, owners] : uiElementRefreshEventRegisterDic)
    std::erase_if(owners, [&owner](const Owner& one) { return one.object.Id() == owner.Id(); });
}

void UI_Manager::UnRegisterRefreshEvent(const std::string& group) {
  uiElementRefreshEventRegisterDic.erase(group);
}

void UI_Manager::InvokeRefreshEvent(const std::string& parameter, const std::string& group) {
  const auto found = uiElementRefreshEventRegisterDic.find(group);
  // An unknown group is not an error, and looking it up with `find` doesn't create it.
  if (found == uiElementRefreshEventRegisterDic.end()) return;
  const auto isGone = [](const Owner& owner) { return !owner.object || owner.object->IsDestroyed(); };
  // Remove owners that were destroyed without unregistering.
  std::erase_if(found->second, isGone);
  // The loop uses a copy, because handlers may register or unregister handlers, notify groups and destroy
  // other owners.
  const std::vector<Owner> owners = found->second;
  // An owner that registers during the loop is first called at the next notification. One that
  // unregisters during the loop is still in the copy and is still called.
  for (const Owner& owner : owners) {
    // Checked again for each owner, because an earlier handler may have destroyed or deactivated
    // it since the copy was made.
    if (isGone(owner) || !owner.object->ActiveSelf()) continue;
    // An error in one view must not stop the others or the caller.
    RunGuarded("[UI_Manager] A view of " + group, [&] { owner.handlers.Raise(parameter); });
  }
}

// --- Registers -------------------------------------------------------------------

void UI_Manager::InitWhenEngineInitialize() {
  // Call this only once, because the names are appended: a second call would list each layer and
  // window again.
  if (const auto layers = UI_LayerRegisterData::getData()) {
    for (size_t i = 0; i < layers->dataList_.size(); ++i) {
      // The position in the asset becomes the index, so the first layer gets 0 and the second gets
      // 1.
      uiLayerNameIndexDic_[layers->dataList_[i].registName_] = static_cast<int>(i);
      uiLayerNameList_.push_back(layers->dataList_[i].registName_);
    }
    Log::Info("UI层级数据加载完毕 (the layers are loaded)");
  } else {
    // The scenes are still loaded after this error, since they don't depend on the layers.
    Log::Error("UI层级数据加载失败 (the layers can't be loaded)");
  }
  const auto scenes = UI_SceneRegisterData::getData();
  if (!scenes) {
    Log::Error("UI场景关联数据加载失败 (the windows of the scenes can't be loaded)");
    return;
  }
  for (const UI_SceneRegisterAtomData& scene : scenes->dataList_)
    for (const auto& [layer, windows] : scene.sceneLayerDic_) {
      // Appending merges entries that have the same scene path and layer, instead of letting the
      // last one win.
      std::vector<std::string>& known = uiSceneLayerWindowDic_[scene.scenePath_][layer];
      known.insert(known.end(), windows.begin(), windows.end());
    }
  Log::Info("UI场景关联数据加载完毕 (the windows of the scenes are loaded)");
}

// --- Open windows ----------------------------------------------------------------

Ref<SceneObject> UI_Manager::FindWindow(const std::string& windowName, const std::string& layerName) const {
  if (const Windows* windows = uiFindWindowsDic_.Find(layerName))
    for (const Ref<SceneObject>& window : *windows)
      if (window && window->Name() == windowName) return window;
  return {};
}

// Removes at most one window: the first match in the first layer that has one. `delayTime` has no
// effect without `releaseObj`.
template <class Test>
bool UI_Manager::Remove(const std::string* layerName, const Test& test, bool releaseObj, float delayTime) {
  for (auto& [layer, windows] : uiFindWindowsDic_) {
    if (layerName && layer != *layerName) continue;
    const auto found = std::find_if(windows.begin(), windows.end(), [&test](const Ref<SceneObject>& window) {
      return window && test(*window);
    });
    if (found == windows.end()) continue;
    // Copied before `erase`, which invalidates `found`. The window leaves the list at once, even
    // if it is destroyed later: with a delay of 2 seconds, searches already miss it during that
    // time.
    const Ref<SceneObject> window = *found;
    windows.erase(found);
    if (releaseObj) window->Destroy(delayTime);
    return true;
  }
  return false;
}

bool UI_Manager::RemoveWindowByName(const std::string& windowName, bool releaseObj, float delayTime) {
  return Remove(
      nullptr, [&windowName](const SceneObject& window) { return window.Name() == windowName; }, releaseObj,
      delayTime);
}
bool UI_Manager::RemoveWindowByName(const std::string& layerName, const std::string& windowName,
                                    bool releaseObj) {
  return Remove(
      &layerName, [&windowName](const SceneObject& window) { return window.Name() == windowName; },
      releaseObj, 0);
}
// Compares the objects themselves, so the right one is removed even if several windows have the
// same name.
bool UI_Manager::RemoveWindowByObj(Ref<SceneObject> obj, bool releaseObj) {
  return Remove(
      nullptr, [&obj](const SceneObject& window) { return obj == &window; }, releaseObj, 0);
}

bool UI_Manager::Notify(const std::string* layerName, const std::string& windowName, bool enterActionRun) {
  for (const auto& [layer, windows] : uiFindWindowsDic_) {
    if (layerName && layer != *layerName) continue;
    for (const Ref<SceneObject>& object : windows) {
      const Ref<UI_Window> window =
          object && object->Name() == windowName ? object->Get<UI_Window>() : Ref<UI_Window>();
      // An object with the right name but without a `UI_Window` is skipped, and the search goes
      // on.
      if (!window) continue;
      if (enterActionRun)
        window->RunEnterAction();
      else
        window->RunOutAction();
      // Tells that a window was found, not that anything was animated. Leaving right after the
      // call also keeps the loop from continuing over a list that closing the window may have
      // changed.
      return true;
    }
  }
  return false;
}
bool UI_Manager::NotifyWindowRunEnterOrOutAction(const std::string& windowName, bool enterActionRun) {
  return Notify(nullptr, windowName, enterActionRun);
}
bool UI_Manager::NotifyWindowRunEnterOrOutAction(const std::string& layerName, const std::string& windowName,
                                                 bool enterActionRun) {
  return Notify(&layerName, windowName, enterActionRun);
}

}  // namespace tansy::OspreyCore
