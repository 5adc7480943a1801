// The functions of `ChessboardManager` that save the bingo card in the cloud and restore it.

#include "game/events/bingo/ChessboardManager.h"

#include "sdk/foundation/core/ReadFromCloud.h"
#include "sdk/foundation/core/SaveUtils.h"

namespace tansy {

using Osprey::SaveData::ReadFromCloud;
using Osprey::SaveData::SaveUtils;

namespace {

const std::string What = "the bingo card";

struct CloudCell {
  std::string NeedItem;
  int32_t NeedNum = 0;
  bool IsRewarad = false;
  MEMBERS(CloudCell, NeedItem, NeedNum, IsRewarad)
};

struct CloudCard {
  int32_t currentLevel = 1;
  std::string endTime;
  Json currentMapInfo;
  std::vector<int32_t> verList, croList;
  bool dia1 = false, dia2 = false, allReward = false, isInit = false;
  MEMBERS(CloudCard, currentLevel, endTime, currentMapInfo, verList, croList, dia1, dia2, allReward, isInit)
};

}  // namespace

Json ChessboardManager::ListInvertDic(const std::vector<CellRef>& cells) {
  std::vector<CloudCell> list;
  for (const CellRef& cell : cells)
    list.push_back({cell->needItem.name, cell->needItem.num, cell->IsRewarad});
  return WriteRecord(list);
}

std::vector<ChessboardManager::CellRef> ChessboardManager::DicInvertList(const Json& cells) {
  std::vector<CloudCell> read;
  if (cells.IsList()) ReadFromCloud(read, cells, What);
  std::vector<CellRef> list;
  for (const CloudCell& cell : read)
    list.push_back(
        std::make_shared<ChessBoardData>(ChessBoardData{{cell.NeedItem, cell.NeedNum, ""}, cell.IsRewarad}));
  return list;
}

Json ChessboardManager::GetSaveDataToFirestore() const {
  // Save an empty record if the player has never had a bingo card. Some cards are only given to players who
  // have never had one. After a restore, the player can then still get such a card.
  if (!SaveUtils::HasKey(Save_Key)) return Json::Object();
  return WriteRecord(CloudCard{CurrentLevel, ChessBoardEndTime.GeneralText(), ListInvertDic(CurrentMapInfo),
                               VerList, CroList, Dia1, Dia2, AllReward, isInit});
}

void ChessboardManager::SetSaveDataFromFirestore(const Json& record) {
  if (!record.IsObject()) return;
  CloudCard card;
  ReadFromCloud(card, record, What);
  DateTime end;
  DateTime::TryParse(card.endTime, ZoneIfNone::Utc, end);
  static_cast<SaveChessboardDefinition&>(*this) = {.CurrentLevel = card.currentLevel,
                                                   .isInit = card.isInit,
                                                   .CurrentMapInfo = DicInvertList(card.currentMapInfo),
                                                   .ChessBoardEndTime = end,
                                                   .VerList = card.verList,
                                                   .CroList = card.croList,
                                                   .Dia1 = card.dia1,
                                                   .Dia2 = card.dia2,
                                                   .AllReward = card.allReward};
  if (record.Count() > 0)
    SaveData();
  else
    SaveUtils::DeleteKey(Save_Key);
}

}  // namespace tansy
