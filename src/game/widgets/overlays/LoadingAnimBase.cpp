#include "game/widgets/overlays/LoadingAnimBase.h"

#include <utility>

namespace tansy {

COMPONENT(LoadingAnimBase)
MEMBERS_OF(LoadingAnimBase, MidPic)

void LoadingAnimBase::SetCallback(CompletionHandler foldingCallback, CompletionHandler unfoldingCallback) {
  _foldingCallback = std::move(foldingCallback);
  _unfoldingCallback = std::move(unfoldingCallback);
}

void LoadingAnimBase::ListenFor(bool isFolding, Ref<SkeletalGraphic> folded,
                                Ref<SkeletalGraphic> unfolded) const {
  unfolded->Completed.Remove(_unfoldingCallback);
  folded->Completed.Remove(_foldingCallback);
  if (isFolding)
    folded->Completed.Add(_foldingCallback);
  else
    unfolded->Completed.Add(_unfoldingCallback);
}

}  // namespace tansy
