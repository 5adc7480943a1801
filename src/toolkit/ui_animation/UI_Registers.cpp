/*
 * Searches and edits the tables of layers, scenes and windows, and implements two steps that act
 * on open windows. The tables are plain lists searched from the front, and their add functions
 * check for the name first to keep it unique. The steps have no tween of their own: they add a
 * call to the parent sequence, and `UI_Manager` does the work when the sequence reaches it.
 */
#include "toolkit/ui_animation/UI_Registers.h"

#include <algorithm>

#include "base/Log.h"
#include "engine/assets/Template.h"
#include "engine/ui/Canvas.h"
#include "toolkit/ui_animation/EditorAsset.h"
#include "toolkit/ui_animation/UI_Manager.h"

namespace tansy::OspreyCore {

DERIVED_MEMBERS_OF(ActionWindow, ActionBase, layerName_, windowName_)

RECORD_TYPE(ActionBase, Action_Common_RemoveWindow)
DERIVED_MEMBERS_OF(Action_Common_RemoveWindow, ActionWindow)
RECORD_TYPE(ActionBase, Action_Common_NotifyWindowRunOutAction)
DERIVED_MEMBERS_OF(Action_Common_NotifyWindowRunOutAction, ActionWindow)

namespace {

// `field` points to the member to compare, so one search serves entries of different types.
template <class List, class Name>
bool HasName(const List& list, Name field, const std::string& name) {
  return std::any_of(list.begin(), list.end(), [&](const auto& entry) { return entry.*field == name; });
}

}  // namespace

std::shared_ptr<const UI_LayerRegisterData> UI_LayerRegisterData::getData() {
  return LoadEditorAsset<UI_LayerRegisterData>(DataFileName);
}
bool UI_LayerRegisterData::IsDataRegisted(const std::string& registName) const {
  return HasName(dataList_, &UI_LayerRegisterAtomData::registName_, registName);
}
// A name that exists already is ignored without a message and keeps its old description.
void UI_LayerRegisterData::AddNewAtomData(const std::string& registName, const std::string& des) {
  if (!IsDataRegisted(registName)) dataList_.push_back({registName, des});
}

std::shared_ptr<const UI_SceneRegisterData> UI_SceneRegisterData::getData() {
  return LoadEditorAsset<UI_SceneRegisterData>(DataFileName);
}
bool UI_SceneRegisterData::IsSceneRegisted(const std::string& scene) const {
  return HasName(dataList_, &UI_SceneRegisterAtomData::scenePath_, scene);
}
void UI_SceneRegisterData::AddNewSceneRegisterAtomData(const std::string& scene) {
  if (IsSceneRegisted(scene)) {
    Log::Error("已注册场景 (" + scene + " is registered already)");
    return;
  }
  dataList_.emplace_back().scenePath_ = scene;
}

void UI_SceneRegisterAtomData::deleteWindowDataByName(const std::string& layerName,
                                                      const std::string& windowName) {
  std::vector<std::string>* const windows = sceneLayerDic_.Find(layerName);
  if (!windows) return;
  const auto window = std::find(windows->begin(), windows->end(), windowName);
  if (window == windows->end()) return;
  windows->erase(window);
  if (windows->empty()) sceneLayerDic_.Remove(layerName);
}

void UI_SceneRegisterAtomData::Move(const std::string& layerName, const std::string& windowName, int by) {
  std::vector<std::string>* const windows = sceneLayerDic_.Find(layerName);
  if (!windows) return;
  const auto window = std::find(windows->begin(), windows->end(), windowName);
  // In the list A, B, C, moving B by 1 gives target 2 and the order A, C, B. Moving A by -1 gives
  // -1 and moving C by 1 gives 3, so both stay. An unknown name has index 3, and -1 would turn
  // that into the valid target 2, which is why the end is also tested below.
  const auto target = window - windows->begin() + by;
  if (window != windows->end() && target >= 0 && target < static_cast<std::ptrdiff_t>(windows->size()))
    std::iter_swap(window, windows->begin() + target);
}

void UI_WindowRegisterAtomData::OnWindowTemplateChanged() {
  const Ref<SceneObject> window =
      windowTemplate_.empty() ? Ref<SceneObject>() : Template::Find(windowTemplate_);
  // Only a template that was found can be marked. An empty or unknown key leaves the flag false.
  invaildWindowTemplateData_ = window && !window->Get<Canvas>();
}

// The pointer leads into `dataList_`, so don't keep it across `AddNewAtomData`, which may move the
// entries.
UI_WindowRegisterAtomData* UI_WindowRegisterData::getWindowRegisterAtomData(const std::string& name) {
  for (UI_WindowRegisterAtomData& data : dataList_)
    if (data.registName_ == name) return &data;
  return nullptr;
}

void UI_WindowRegisterData::AddNewAtomData(const std::string& registName, const std::string& des,
                                           const std::string& windowTemplate) {
  if (IsDataRegisted(registName)) return;
  // Follows the order of the fields, with the template before the description, unlike the
  // parameters. All are strings, so the compiler wouldn't notice a swap.
  dataList_.push_back({registName, windowTemplate, des});
  dataList_.back().OnWindowTemplateChanged();
}

// --- Steps -----------------------------------------------------------------------

Tween Action_Common_RemoveWindow::GetAndLinkTween(Ref<SceneObject>, const Sequence* parentSequence) const {
  // Without a parent sequence, the step does nothing. The names are copied into the callback,
  // which therefore uses the values from the time when the sequence was built.
  if (parentSequence)
    parentSequence->Call(this, [layer = layerName_, window = windowName_] {
      const Ref<UI_Manager> manager = UI_Manager::Instance();
      // Both branches destroy the window without delay. The result is ignored, so a window that
      // isn't open doesn't disturb the sequence.
      if (layer.empty())
        manager->RemoveWindowByName(window, true, 0.0f);
      else
        manager->RemoveWindowByName(layer, window, true);
    });
  return {};
}

Tween Action_Common_NotifyWindowRunOutAction::GetAndLinkTween(Ref<SceneObject>,
                                                              const Sequence* parentSequence) const {
  if (parentSequence)
    parentSequence->Call(this, [layer = layerName_, window = windowName_] {
      const Ref<UI_Manager> manager = UI_Manager::Instance();
      // `false` selects the exit animation.
      if (layer.empty())
        manager->NotifyWindowRunEnterOrOutAction(window, false);
      else
        manager->NotifyWindowRunEnterOrOutAction(layer, window, false);
    });
  return {};
}

}  // namespace tansy::OspreyCore
