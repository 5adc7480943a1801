/*
 * Only registers the component and its member; it adds no behaviour.
 */
#include "game/shell/tools/RichTextExtend.h"

#include "engine/core/ReferenceFields.h"
#include "engine/ui/Text.h"

namespace tansy {

COMPONENT(RichTextExtend)
MEMBERS_OF(RichTextExtend, _richText)

}  // namespace tansy
