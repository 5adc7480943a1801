/*
 * Runs one tutorial at a time, as a chain of steps over a shared dark layer. `RunTutorWithName`
 * looks the tutorial up in the loaded data and hands it to `RunTutor`, which resets `run_` and
 * lets `GoNextTutor` begin the first step. Further calls of `GoNextTutor` end the current step and
 * begin the next, until none is left and `EndCurrentTutor` cleans up and calls the end callbacks.
 * A scene change or `CloseTutor` aborts through `ForceEndTutor`.
 */
#include "game/lessons/UI_TutorManager.h"

#include <algorithm>
#include <array>
#include <string_view>
#include <utility>

#include "base/Format.h"
#include "base/Log.h"
#include "engine/core/Scene.h"
#include "game/lessons/UI_TutorLayer.h"
#include "game/shell/assets/AssetSystem.h"
#include "game/shell/names/Consts.h"
#include "game/shell/services/AnalyticsUtil.h"
#include "sdk/foundation/core/SaveUtils.h"

namespace tansy {

using Osprey::SaveData::SaveUtils;

Ref<UI_TutorLayer> UI_TutorManager::Layer() {
  if (*layer_) return *layer_;
  const Ref<SceneObject> object = AssetSystem::Instance().Instantiate("TudorLayer");
  if (!object || !object->Get<UI_TutorLayer>()) {
    Log::Error(
        "教学层初始化失败,教学模块将无法正常使用 (there is no template TudorLayer; no tutorial can run)");
    return {};
  }
  object->Persist();
  object->SetActive(false);
  // Reached only when a layer is created, so calls that return the stored layer don't register the
  // handler again.
  Scene::Changed().Add(OnSceneChange);
  return *layer_ = object->Get<UI_TutorLayer>();
}

void UI_TutorManager::RunTutorWithName(const std::string& name, std::function<void()> endCallBack) {
  if (*isTutorClose) return;
  ShowAnalytics(name);
  if (IsTutoring())
    return Log::Warning("当前教学未结束,新教学未能正常进行! (" + name +
                        " doesn't run, because another tutorial is running)");
  if (!*data_) *data_ = UI_TutorData::GetData();
  if (!*data_)
    return Log::Error(
        "教学数据初始化失败,教学模块将无法正常使用 (there is no UI_TutorData; no tutorial can run)");
  // The `TutorialRef` below points to the tutorial but shares ownership of the whole data, so
  // `ClearData` can't free a tutorial that is still running.
  if (const UI_TutorAtomData* const tutorial = (*data_)->GetTutorAtomData(name);
      tutorial && tutorial->CanBegin())
    RunTutor(TutorialRef(*data_, tutorial), std::move(endCallBack));
}

void UI_TutorManager::RunTutor(TutorialRef tutorial, std::function<void()> endCallBack) {
  if (tutorial->steps.empty())
    return Log::Warning("当前教学内容为空,新教学未能正常进行! (" + tutorial->Name + " has no steps)");
  // Must come before `run_` is set. Otherwise, `IsTutoring` would stay true without a layer, and
  // block later tutorials.
  if (!Layer()) return;
  *run_ = {.tutorial = std::move(tutorial)};
  // Must follow the assignment to `run_`, which replaces the list of end callbacks.
  if (endCallBack) AddTutorEndAction(std::move(endCallBack));
  GoNextTutor();
}

bool UI_TutorManager::HasHad(const std::string& name) {
  return SaveUtils::GetBool(Consts::SaveTutorial_Prefix + name);
}

bool UI_TutorManager::RunOnce(const std::string& name, bool helps) {
  if (HasHad(name)) return false;
  if (helps) RunTutorWithName(name);
  SaveUtils::SetBool(Consts::SaveTutorial_Prefix + name, true);
  return helps;
}

void UI_TutorManager::GoNextTutor() {
  if (!IsTutoring()) return;
  if (const auto over = std::exchange(run_->step, nullptr)) over->OnEndTutor(*Layer());
  // The index starts at -1, so the first call begins step 0. With 3 steps, the fourth call reaches
  // index 3, finds no step and ends the tutorial.
  ++run_->index;
  const auto next = run_->tutorial->GetDataByIndex(static_cast<size_t>(run_->index));
  if (!next) return EndCurrentTutor();
  run_->step = RecordTypes<UI_TutorAtomBaseData>::Of(*next)->copy(*next);
  // `OnBeginTutor` may end the tutorial, which clears `run_`. This reference keeps the step alive during the
  // call.
  const std::shared_ptr<UI_TutorAtomBaseData> step = run_->step;
  step->OnBeginTutor(*Layer());
}

std::function<void()> UI_TutorManager::GoOnFromHere(void (*next)()) {
  return [next, here = std::weak_ptr<UI_TutorAtomBaseData>(run_->step)] {
    // A timer set in one step may fire during the next; the comparison then fails and nothing
    // happens. The check for null matters after the tutorial has ended, when the expired step and
    // `run_->step` are both null and would compare equal.
    if (const auto step = here.lock(); step && step == run_->step) next();
  };
}

void UI_TutorManager::EndCurrentTutor() {
  const auto step = std::exchange(run_->step, nullptr);
  if (const Ref<UI_TutorLayer> layer = *layer_) {
    if (step) step->OnEndTutor(*layer);
    layer->Clear();
    layer->Object().SetActive(false);
  }
  *curMergeClickPos = *curMergeDragStartPos = *curMergeDragEndPos = {};
  // Clear `run_` before the callbacks, since a callback may start the next tutorial.
  const Run over = std::exchange(*run_, {});
  // `over` is a local copy, so a callback that starts a tutorial adds to the new `run_->ends`, not
  // to the list in this loop.
  for (const std::function<void()>& end : over.ends) end();
}

void UI_TutorManager::ForceEndTutor() {
  if (!*layer_) return;
  EndCurrentTutor();
  if (*ForceEndTutorAppendCallback) (*ForceEndTutorAppendCallback)();
}

void UI_TutorManager::GiveUp(const std::string& reason) {
  // Logs first, because `ForceEndTutor` clears the name and index.
  if (IsTutoring())
    Log::Warning(Format("UI_TutorData, \"{0}\", step {1}: {2}; the tutorial ends here", run_->tutorial->Name,
                        run_->index + 1, reason));
  ForceEndTutor();
}

void UI_TutorManager::CloseTutor() {
  *isTutorClose = true;
  // The flag is already set here, so an end callback can't start another tutorial by name.
  if (IsTutoring()) ForceEndTutor();
}

void UI_TutorManager::ShowAnalytics(const std::string& name) {
  static constexpr std::array<std::string_view, 13> steps = {
      "StartMerge",       "MergeGuide",       "MergeMapTask",   "EnterMerge",       "MergeBackpack",
      "MergeLevelReward", "MergeDungeonGame", "MergeUseEnergy", "MergeLevelButton", "MergeOpenBox",
      "MergeBoxSpeed",    "MergeGetReward",   "MergeDungeon"};
  // The position in the list is the reported number: "StartMerge" is 1, "MergeDungeon" is 13.
  // Inserting a name shifts all numbers after it.
  const auto step = std::ranges::find(steps, name);
  if (step != steps.end())
    AnalyticsUtil::TrackRetentionStep(static_cast<int>(step - steps.begin()) + 1, name);
}

}  // namespace tansy
