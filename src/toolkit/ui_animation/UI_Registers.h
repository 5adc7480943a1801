#pragma once

#include <memory>
#include <string>
#include <vector>

#include "base/Members.h"
#include "toolkit/ui_animation/ActionBase.h"

namespace tansy::OspreyCore {

/// Unused by this game.
struct UI_LayerRegisterAtomData {
  std::string registName_;
  std::string description_;
  MEMBERS(UI_LayerRegisterAtomData, registName_, description_)
};

/// The layers of the interface, from bottom to top. Unused by this game.
struct UI_LayerRegisterData {
  static constexpr const char* DataFilePath = "Assets/data";
  static constexpr const char* DataFileName = "UI_LayerRegisterData.asset";
  std::vector<UI_LayerRegisterAtomData> dataList_;
  MEMBERS(UI_LayerRegisterData, dataList_)

  static std::shared_ptr<const UI_LayerRegisterData> getData();
  void AddNewAtomData(const std::string& registName, const std::string& des);
  bool IsDataRegisted(const std::string& registName) const;
};

/// Unused by this game.
struct UI_SceneRegisterAtomData {
  std::string scenePath_;
  /// The names of the windows on each layer. The key is the name of the layer.
  OrderedMap<std::string, std::vector<std::string>> sceneLayerDic_;
  MEMBERS(UI_SceneRegisterAtomData, scenePath_, sceneLayerDic_)

  void deleteLayerDataByName(const std::string& name) { sceneLayerDic_.Remove(name); }
  /// Removes a window from its layer, and the layer if it has no other windows.
  void deleteWindowDataByName(const std::string& layerName, const std::string& windowName);
  void moveForwardWindowDataByName(const std::string& layerName, const std::string& windowName) {
    Move(layerName, windowName, -1);
  }
  void moveBackwardWindowDataByName(const std::string& layerName, const std::string& windowName) {
    Move(layerName, windowName, 1);
  }

 private:
  void Move(const std::string& layerName, const std::string& windowName, int by);
};

/// The windows on each layer, for every scene. Unused by this game.
struct UI_SceneRegisterData {
  static constexpr const char* DataFilePath = "Assets/data";
  static constexpr const char* DataFileName = "UI_SceneRegisterData.asset";
  std::vector<UI_SceneRegisterAtomData> dataList_;
  MEMBERS(UI_SceneRegisterData, dataList_)

  static std::shared_ptr<const UI_SceneRegisterData> getData();
  void AddNewSceneRegisterAtomData(const std::string& scene);
  bool IsSceneRegisted(const std::string& scene) const;
};

/// A window and the key of its template. Unused by this game.
struct UI_WindowRegisterAtomData {
  std::string registName_;
  std::string windowTemplate_;
  std::string description_;
  /// Whether the window's template lacks a canvas of its own.
  bool invaildWindowTemplateData_ = false;
  MEMBERS(UI_WindowRegisterAtomData, registName_, windowTemplate_, description_, invaildWindowTemplateData_)

  void OnWindowTemplateChanged();
};

/// Unused by this game.
struct UI_WindowRegisterData {
  static constexpr const char* DataFilePath = "Assets/data";
  static constexpr const char* DataFileName = "UI_WindowRegisterData.asset";
  std::vector<UI_WindowRegisterAtomData> dataList_;
  MEMBERS(UI_WindowRegisterData, dataList_)

  /// Returns the data of the window, or nullptr if no window has this name.
  UI_WindowRegisterAtomData* getWindowRegisterAtomData(const std::string& name);
  void AddNewAtomData(const std::string& registName, const std::string& des,
                      const std::string& windowTemplate);
  bool IsDataRegisted(const std::string& registName) {
    return getWindowRegisterAtomData(registName) != nullptr;
  }
};

/// Base class of the steps that change open windows. Unused by this game.
class ActionWindow : public ActionBase {
 public:
  ActionWindow() : ActionBase(/*showParallel=*/false, /*showEase=*/false, /*showDelay=*/false) {}
  /// The name of the window's layer. If the name is empty, the step looks for the window on all layers.
  std::string layerName_;
  std::string windowName_;
  /// The names of layers and of windows from which a designer can choose in a design tool.
  std::vector<std::string> UILayerNameList_, UIWindowNameList_;
  HAS_MEMBERS(ActionWindow)
};

/// Unused by this game.
class Action_Common_RemoveWindow : public ActionOf<Action_Common_RemoveWindow, ActionWindow> {
 public:
  static constexpr const char* Label = "UI相关/释放窗体行为";
  Tween GetAndLinkTween(Ref<SceneObject> obj, const Sequence* parentSequence) const override;
  HAS_MEMBERS(Action_Common_RemoveWindow)
};

/// Unused by this game.
class Action_Common_NotifyWindowRunOutAction
    : public ActionOf<Action_Common_NotifyWindowRunOutAction, ActionWindow> {
 public:
  static constexpr const char* Label = "UI相关/通知窗体离场行为";
  Tween GetAndLinkTween(Ref<SceneObject> obj, const Sequence* parentSequence) const override;
  HAS_MEMBERS(Action_Common_NotifyWindowRunOutAction)
};

}  // namespace tansy::OspreyCore
