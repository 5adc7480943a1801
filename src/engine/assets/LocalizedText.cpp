/*
 * Looks up the wording of a term and puts it on the object's text, on activation and after each
 * SetTerm.
 */
#include "engine/assets/LocalizedText.h"

#include "engine/assets/Texts.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Renderer.h"
#include "engine/ui/Text.h"

namespace tansy {

COMPONENT(LocalizedText)
MEMBERS_OF(LocalizedText, term_)

void LocalizedText::SetTerm(std::string term) {
  term_ = std::move(term);
  Show();
}

void LocalizedText::Show() {
  const Wording words = Texts::Get(term_, Object().Path());
  // Either component may be missing and is then skipped.
  if (const Ref<Text> text = Get<Text>()) text->SetText(words);
  if (const Ref<WorldText> text = Get<WorldText>()) text->SetText(words);
}

}  // namespace tansy
