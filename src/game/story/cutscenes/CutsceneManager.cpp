#include "game/story/cutscenes/CutsceneManager.h"

#include <algorithm>

#include "toolkit/utils/SingleObject.h"

namespace tansy {

COMPONENT(Cutscene)
COMPONENT(CutsceneManager)

Ref<CutsceneManager> CutsceneManager::Current() { return SingleObject::Get<CutsceneManager>(); }

Ref<Cutscene> CutsceneManager::Play(const std::string& /*name*/, CutsceneStartType /*startType*/,
                                    bool /*trackable*/) {
  // There are no cut scenes yet.
  return nullptr;
}

bool CutsceneManager::Has(CutsceneStartType startType) const {
  if (startType == CutsceneStartType::Feedback) return currFeedbackCutscene.Exists();
  if (startType == CutsceneStartType::Block) return currBlockCutscene.Exists();
  return std::any_of(cutscenes.begin(), cutscenes.end(), [startType](const auto& playing) {
    return playing.first && IsWithin(playing.second, startType);
  });
}

}  // namespace tansy
