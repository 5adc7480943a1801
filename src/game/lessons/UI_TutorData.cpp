/*
 * Loads the tutorials, checks them, and finds, adds, renames, copies and deletes them by name. The
 * name serves as the key: the editing functions refuse a name that is in use, and lookups return
 * the first match. Mistakes in the loaded data are logged, but the data is returned all the same.
 */
#include "game/lessons/UI_TutorData.h"

#include <algorithm>

#include "base/Log.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Texts.h"
#include "engine/core/SceneObject.h"
#include "game/lessons/BasicSteps.h"
#include "game/lessons/UI_TutorLayer.h"

namespace tansy {

void UI_TutorDialog::ShowDialoa(UI_TutorLayer& layer) const {
  const std::string& words = UseTranslate ? StrLanguageKey : StrContent;
  if (words.empty()) return;
  // The ratio counts from the middle, so it scales half the height: on a layer 1920 units high,
  // 0.5 gives 480 and -1 gives -960.
  const float height = ShowPosYRatio * layer.GetRect()->Size().y / 2;
  if (UseTranslate)
    layer.SetDialogByKey(words, height);
  else
    layer.SetDialogByContent(words, height);
}

// Steps that override this must call it, or their dialog stays open.
void UI_TutorAtomBaseData::OnEndTutor(UI_TutorLayer& layer) { layer.HideDialog(); }

UI_TutorAtomData UI_TutorAtomData::Clone(std::string name, std::string description) const {
  UI_TutorAtomData copy{std::move(name), std::move(description), {}};
  // Copying only the pointers would make both tutorials share their steps. The record type is
  // looked up from the step itself, so that the copy keeps its derived type and fields.
  for (const auto& step : steps)
    copy.steps.push_back(RecordTypes<UI_TutorAtomBaseData>::Of(*step)->copy(*step));
  return copy;
}

bool UI_TutorAtomData::CanBegin() const {
  // A tutorial without steps passes. The check for it also protects `front()`, which must not be
  // called on an empty vector.
  return steps.empty() || dynamic_cast<const UI_TutorStart*>(steps.front().get());
}

std::shared_ptr<const UI_TutorData> UI_TutorData::GetData() {
  const auto data = Assets::Load<UI_TutorData>("UI_TutorData");
  if (!data) return nullptr;
  for (const UI_TutorAtomData& tutorial : data->tutorials) {
    if (!tutorial.CanBegin())
      Log::Error("UI_TutorData, \"" + tutorial.Name +
                 "\", step 1: it has to be a UI_TutorStart; the tutorial never runs");
    // Steps are counted from 1 in the log, so index 0 is reported as step 1.
    for (size_t i = 0; i < tutorial.steps.size(); ++i)
      if (const std::string mistake = tutorial.steps[i]->CheckMember(); !mistake.empty())
        Log::Error("UI_TutorData, \"" + tutorial.Name + "\", step " + std::to_string(i + 1) + ": " + mistake);
  }
  return data;
}

const UI_TutorAtomData* UI_TutorData::GetTutorAtomData(const std::string& name) const {
  const auto found = std::ranges::find(tutorials, name, &UI_TutorAtomData::Name);
  // The pointer leads into `tutorials`, so adding or deleting a tutorial can make it invalid.
  return found == tutorials.end() ? nullptr : &*found;
}

// --- Writing tutorials --------------------------------------------------------------------

bool UI_TutorData::AddTutorAtomData(const std::string& name, const std::string& description) {
  if (IsDataNameExist(name)) return false;
  tutorials.push_back({name, description, {}});
  return true;
}

bool UI_TutorData::RenameTutorAtomData(const std::string& oldName, const std::string& newName,
                                       const std::string& description) {
  const auto found = std::ranges::find(tutorials, oldName, &UI_TutorAtomData::Name);
  // An unchanged name is allowed, so that the description alone can be edited.
  if (found == tutorials.end() || (newName != oldName && IsDataNameExist(newName))) return false;
  found->Name = newName;
  found->Description = description;
  return true;
}

bool UI_TutorData::CloneAndAddTutorAtomDataByName(const std::string& source, const std::string& newName,
                                                  const std::string& description) {
  const UI_TutorAtomData* const found = GetTutorAtomData(source);
  if (!found || IsDataNameExist(newName)) return false;
  // `Clone` finishes before the vector grows, which matters because `found` points into that
  // vector and must not be used afterwards.
  tutorials.push_back(found->Clone(newName, description));
  return true;
}

bool UI_TutorData::DeleteTutorData(const std::string& name) {
  const auto found = std::ranges::find(tutorials, name, &UI_TutorAtomData::Name);
  if (found == tutorials.end()) return false;
  tutorials.erase(found);
  return true;
}

}  // namespace tansy
