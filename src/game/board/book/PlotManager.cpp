/*
 * Keeps the unlocked plot snippets across sessions: both directions share the record key
 * "PlotData".
 */
#include "game/board/book/PlotManager.h"

#include "sdk/foundation/core/SavedRecord.h"

namespace tansy {

using Osprey::SaveData::SavedRecord;

void PlotManager::LoadData() { SavedRecord::Load("PlotData", plotList); }
void PlotManager::SaveData() { SavedRecord::Save("PlotData", plotList); }

}  // namespace tansy
