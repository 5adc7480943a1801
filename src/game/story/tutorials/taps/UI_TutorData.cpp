/*
 * Shows and hides the words of a tutorial step, and looks up tutorials by name in the loaded
 * asset.
 */
#include "game/story/tutorials/taps/UI_TutorData.h"

#include <algorithm>

#include "engine/assets/Assets.h"
#include "engine/assets/Texts.h"
#include "engine/core/SceneObject.h"
#include "game/story/tutorials/taps/UI_TutorLayer.h"

namespace tansy {

void UI_TutorDialog::ShowDialoa(UI_TutorLayer& layer) const {
  const std::string& words = UseTranslate ? StrLanguageKey : StrContent;
  if (words.empty()) return;
  // A ratio of 0.5 on a layer 1000 high gives 250; a ratio of 1 gives half the height.
  const float height = ShowPosYRatio * layer.GetRect()->Size().y / 2;
  UseTranslate ? layer.SetDialogByKey(words, height) : layer.SetDialogByContent(words, height);
}

void UI_TutorAtomBaseData::OnEndTutor(UI_TutorLayer& layer) { layer.HideDialog(); }

std::shared_ptr<const UI_TutorData> UI_TutorData::GetData() {
  return Assets::Load<UI_TutorData>("UI_TutorData");
}

// The pointer leads into this object's own list, so the caller has to keep the data from `GetData`
// alive while using it.
const UI_TutorAtomData* UI_TutorData::GetTutorAtomData(const std::string& name) const {
  const auto found = std::ranges::find(tutorials, name, &UI_TutorAtomData::Name);
  return found == tutorials.end() ? nullptr : &*found;
}

}  // namespace tansy
