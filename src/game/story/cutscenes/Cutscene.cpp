#include "game/story/cutscenes/Cutscene.h"

#include <utility>

namespace tansy {

COMPONENT(Cutscene)
MEMBERS_OF(Cutscene, resetCharactorAnim, resetMapCameraOrthographicByMoveAction)

void Cutscene::Pause() {
  if (state_ == State::Playing) state_ = State::Paused;
}

void Cutscene::Resume() {
  if (state_ == State::Paused) state_ = State::Playing;
}

void Cutscene::OnFrame() {
  if (state_ == State::Playing) Finish();
}

void Cutscene::Finish() {
  if (std::exchange(state_, State::Inactive) != State::Inactive) CutsceneFinished.Raise(*this);
}

}  // namespace tansy
