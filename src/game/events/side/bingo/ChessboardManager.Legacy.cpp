// The card as a record for the cloud, which no document has a place for.

#include "game/events/side/bingo/ChessboardManager.h"

#include "sdk/foundation/core/ReadFromCloud.h"

namespace tansy {

namespace {

// One cell as the cloud stores it: only the item's name, its number and whether it is done.
struct CloudCell {
  std::string NeedItem;
  int32_t NeedNum = 0;
  bool IsRewarad = false;
  MEMBERS(CloudCell, NeedItem, NeedNum, IsRewarad)
};

struct CloudCard {
  int32_t currentLevel = 1;
  std::string endTime;
  // Kept as raw JSON, so that the reader can tell whether a list of cells came at all.
  Json currentMapInfo;
  std::vector<int32_t> verList, croList;
  bool dia1 = false, dia2 = false, allReward = false, isInit = false;
  MEMBERS(CloudCard, currentLevel, endTime, currentMapInfo, verList, croList, dia1, dia2, allReward, isInit)
};

}  // namespace

// Each cell is dereferenced, so the list must not hold null.
Json ChessboardManager::ListInvertDic(const std::vector<CellRef>& cells) {
  std::vector<CloudCell> list;
  for (const CellRef& cell : cells)
    list.push_back({cell->needItem.name, cell->needItem.num, cell->IsRewarad});
  return WriteRecord(list);
}

// Makes new cells rather than changing present ones. The item's third field isn't in the record
// and comes back empty.
std::vector<ChessboardManager::CellRef> ChessboardManager::DicInvertList(const Json& cells) {
  std::vector<CellRef> list;
  for (const CloudCell& cell : ReadRecord<std::vector<CloudCell>>(cells))
    list.push_back(
        std::make_shared<ChessBoardData>(ChessBoardData{{cell.NeedItem, cell.NeedNum, ""}, cell.IsRewarad}));
  return list;
}

Json ChessboardManager::GetSaveDataToFirestore() const {
  return WriteRecord(CloudCard{CurrentLevel, ChessBoardEndTime.GeneralText(), ListInvertDic(CurrentMapInfo),
                               VerList, CroList, Dia1, Dia2, AllReward, isInit});
}

void ChessboardManager::SetSaveDataFromFirestore(const Json& record) {
  // Without a record, the present card stays and nothing is saved.
  if (record.IsNull()) return;
  // Starts from the present values, so fields that the reading doesn't touch keep them. The time
  // and the lists start empty instead, which below tells whether the record brought any.
  CloudCard card{CurrentLevel, "", {}, {}, {}, Dia1, Dia2, AllReward, isInit};
  Osprey::SaveData::ReadFromCloud(card, record, "the bingo card");
  CurrentLevel = card.currentLevel;
  DateTime::TryParse(card.endTime, ZoneIfNone::Utc, ChessBoardEndTime);
  // An empty list of cells does replace the present ones, whereas an empty `verList` or `croList`
  // leaves the present list alone.
  if (card.currentMapInfo.IsList()) CurrentMapInfo = DicInvertList(card.currentMapInfo);
  if (!card.verList.empty()) VerList = card.verList;
  if (!card.croList.empty()) CroList = card.croList;
  Dia1 = card.dia1;
  Dia2 = card.dia2;
  AllReward = card.allReward;
  isInit = card.isInit;
  // Saved last, once all fields have been taken over.
  SaveData();
}

}  // namespace tansy
