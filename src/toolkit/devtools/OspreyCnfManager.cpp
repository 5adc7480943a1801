/*
 * Loads the data asset on creation and keeps it as a read-only object.
 */
#include "toolkit/devtools/OspreyCnfManager.h"

#include "toolkit/ui_animation/EditorAsset.h"

namespace tansy::OspreyCore {

COMPONENT(OspreyCnfManager)

void OspreyCnfManager::OnCreate() { mConfigData = LoadEditorAsset<OspreyCnfData>(DataFileName); }

}  // namespace tansy::OspreyCore
