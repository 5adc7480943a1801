#pragma once

#include <vector>

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

namespace tansy {

struct CollectCardDefinition;

/// What a card looks like: a photo that the player has, or the place of one that is missing. It shows in
/// the album, enlarged, in the choice and out of a parcel. All these places are copies of the template
/// `Photo`, call its objects by names of their own and hand them over here. What a place lacks is left out,
/// and one object may stand for several.
struct CardFace {
  struct Frame {
    Ref<SceneObject> object;
    /// Its ground, for a plain card and for a golden one.
    Ref<SceneObject> common, gold;
    std::vector<Ref<SceneObject>> stars, goldStars;
  };

  Frame owned, missing;
  Ref<Image> picture;
  Ref<Text> name;
  /// How many more the player has of it. Its parent hides when there are none.
  Ref<Text> doubles;
  const char* doublesForm = "+{0}";
  /// Where a missing card shall tempt, its picture is more than a shadow.
  bool missingInColour = false;

  void Show(const CollectCardDefinition& card, bool isOwned) const;
};

}  // namespace tansy
