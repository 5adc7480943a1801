#pragma once

#include <vector>

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

namespace tansy {

struct CollectCardDefinition;

/// The view of a card: a photo if the player has the card, or a placeholder if not. Panels that show cards
/// contain copies of the template `Photo`. The fields refer to the objects of such a copy. Fields can be
/// null, and several fields can refer to the same object.
struct CardFace {
  struct Frame {
    Ref<SceneObject> object;
    /// The backgrounds of a plain and of a golden card.
    Ref<SceneObject> common, gold;
    std::vector<Ref<SceneObject>> stars, goldStars;
  };

  Frame owned, missing;
  Ref<Image> picture;
  Ref<Text> name;
  /// The number of spare copies. The text's parent is hidden if there are none.
  Ref<Text> doubles;
  const char* doublesForm = "+{0}";
  /// Whether the picture of a missing card is shown in colour, not as a shadow.
  bool missingInColour = false;

  void Show(const CollectCardDefinition& card, bool isOwned) const;
};

}  // namespace tansy
