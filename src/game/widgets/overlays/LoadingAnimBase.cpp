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
  // Remove the callback that the previous call of `ListenFor` registered. It was stored in `heard_`, because
  // `SetCallback` may have replaced `_foldingCallback` and `_unfoldingCallback` since then.
  if (heardFigure_) heardFigure_->Completed.Remove(heard_);
  heardFigure_ = isFolding ? folded : unfolded;
  heard_ = isFolding ? _foldingCallback : _unfoldingCallback;
  heardFigure_->Completed.Add(heard_);
}

}  // namespace tansy
