#include "game/widgets/overlays/LoadingAnimBase.h"

#include <utility>

namespace tansy {

COMPONENT(LoadingAnimBase)
MEMBERS_OF(LoadingAnimBase, MidPic)

void LoadingAnimBase::SetCallback(CompletionHandler foldingCallback, CompletionHandler unfoldingCallback) {
  _foldingCallback = std::move(foldingCallback);
  _unfoldingCallback = std::move(unfoldingCallback);
}

void LoadingAnimBase::ListenFor(bool isFolding, Ref<SkeletalGraphic> folded, Ref<SkeletalGraphic> unfolded) {
  // `addedCallback_` is the callback that the previous call of `ListenFor` added. Remove it, so that only the
  // new callback is called.
  if (heardFigure_) heardFigure_->Completed.Remove(addedCallback_);
  heardFigure_ = isFolding ? folded : unfolded;
  addedCallback_ = isFolding ? _foldingCallback : _unfoldingCallback;
  heardFigure_->Completed.Add(addedCallback_);
}

}  // namespace tansy
