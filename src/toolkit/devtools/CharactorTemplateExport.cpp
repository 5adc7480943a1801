/*
 * Applies the component macro to a class without behaviour of its own.
 */
#include "toolkit/devtools/CharactorTemplateExport.h"

namespace tansy {

COMPONENT(CharactorTemplateExport)

}  // namespace tansy
