/*
 * Builds a table of compile-time constants and does no work at run time. Two helper macros turn
 * lists of identifiers into string constants, so that a name is typed once and can't drift from
 * its value. Pairs that fit neither pattern are written out below the lists, followed by a few
 * plain numbers. The C++ names can be changed freely where a value is written out, but in the
 * lists a new name is also a new string. Data saved under a former key is not found under a new
 * one. The macros are undefined after the class, so other headers can't depend on them.
 */
#pragma once

#include "base/Macros.h"

namespace tansy {

// Defines constants whose value is their own name.
#define TANSY_OWN_NAMES(...) TANSY_FOR_EACH(TANSY_OWN_NAME, __VA_ARGS__)
// The operator # turns the identifier into text: UIPanel_Merge becomes a constant with the value
// "UIPanel_Merge". Renaming an entry therefore changes the string as well, and the template or
// saved value of that name must change with it. The semicolon is part of the macro, which is why
// the lists in the class end without one. Being static constexpr members, the constants need no
// definition in a source file.
#define TANSY_OWN_NAME(name) static constexpr const char* name = #name;
// Defines constants for save keys. The name of each constant is its value with the prefix `SaveKey_`.
#define TANSY_SAVE_KEYS(...) TANSY_FOR_EACH(TANSY_SAVE_KEY, __VA_ARGS__)
// The prefix exists only in the C++ name: Currency_Coins gives SaveKey_Currency_Coins with the
// value "Currency_Coins". An entry that is spelled with SaveKey_ in a TANSY_OWN_NAMES list keeps
// the prefix in its value, so SaveKey_PacksCost is "SaveKey_PacksCost". Moving an entry from one
// kind of list to the other thus changes the key under which its data is looked up.
#define TANSY_SAVE_KEY(key) static constexpr const char* SaveKey_##key = #key;

/// Names that are shared by code, templates and saved data. Constants that end in `_Prefix` are the
/// beginnings of keys.
class Consts {
 public:
  // Template names of panels, widgets and cells.
  TANSY_OWN_NAMES(
      UIPanel_BuyBattlePass, UIPanel_Loading, UI_RewardItem, UIPanel_OneAddOneGift, UIPanel_CycleGift,
      UIPanel_TestMap, UIPanel_ShowRewards, UIPanel_Merge, UIPanel_Merge_Copy, UI_InfoText,
      UIPanel_ChapterUnlock, UIPanel_Jigsaw, UIPanel_Store, UIPanel_Collections, UI_BookToggle_Item,
      UI_Shop_Dungeon1, UI_InternalShop, UI_RankRewards, UI_BuyBP_AllItem, UIPanel_DailySign,
      UIPanel_AreaFinished, UIPanel_NewAreaUnlocked, UI_NewFiling, UIPanel_Bingo, UIPanel_ShowChessGameTip,
      UIPanel_ConfirmToExchange, UIPanel_ShowChessGameAllFinished, UIPanel_ThemeTask, UIBingoOpenInMerge,
      UIPanel_LuckyDrawExit, UIPanel_ExitGame, UIPanel_LuckyDraw, UIPanel_LuckyDrawGame, UI_DailyTaskItem,
      UIPanel_Ranking, UIPanel_Exchange, UI_Shop_Spin, UI_Shop_Energy, UI_Shop_DailyGiftPackage,
      UI_Shop_NoEnergyPackage, UI_Shop_GemsOrCoins, UI_Shop_HotSell, UIPanel_Evaluate, UIPanel_Common,
      UIPanel_ChangeHead, UIPanel_RewardPage, UIPanel_Suggest, UIPanel_NoEnergy, UIPanel_NoEnergyPackage,
      UI_Merge_TaskItem, UIPanel_AccountLogin, UIPanel_EmailLogin, UIPanel_LoginTip, UIPanel_CrossPromotion,
      UIPanel_InAppMessage, UIPanel_ActiveDoubleEnergyTip, UIPanel_UnlockDoubleEnergy, UI_NewDailyTask,
      UIPanel_NewDailyTask, UI_NewDailyTaskInfoItem, UI_NewDailyTaskItem, ShowItemInfo, UI_TextTip,
      Item_Reward, UIPanel_LevelUp, UIPanel_Decorate, UIPanel_MainLineTaskTip, UIPanel_CollectExpTip,
      UI_Decorate_Item, UIPanel_AllTask, UI_AllTask_Item, UIPanel_DungeonTask, UIPanel_Setting,
      UIPanel_Dungeon, UIPanel_ChangeName, UIPanel_ChooseLanguage, UIPanel_NovicePackage, UIPanel_PushGift,
      UIPanel_DressUpPackage, UIPanel_GourmetPackage, UIPanel_DreamBagPackage, UIPanel_CombinatieGift,
      UI_GiftPackage_Item, UIPanel_ShowTip, UIPanel_ShowContainTip, UIPanel_ShowCountTip,
      UIPanel_ShowSpecialTip, UIPanel_ShowRareTip, UIPanel_ShowOutputTip, UI_ShowTip_Item, UI_CommomItemBg,
      UI_CommomItemBg2, UIPanel_FixSell, UI_TaskItemBg, UIPanel_Collection, UI_CollectionsScene,
      UIPanel_PiggyBank, UIPanel_ShowPiggyBankTip, UIPanel_ShowBattlePassTip, UI_BPTextTip,
      UIPanel_WishingTree, UIPanel_BuyBattlePassSpeedBag, UIPanel_Plot, UI_CloseUp, UI_TaskItem, StoreItem,
      Item_Storage, TaskRewardItem, ChristmasTaskRewardItem, UIPanel_TypeTask, UIPanel_AreaDungeonTask,
      UIPanel_ChangeDress, UIPanel_Mail, Item_Mail, UI_BingoOpenInMerge, UIPanel_DressUpActiveMain_Christmas,
      WorldUI_TaskPoint, WorldUI_DressPoint, UI_MainLineTaskTip_SliderItem, UI_MainLineTaskTip_NeedReward,
      UIPanel_OrderFrenzy, UIPanel_BattlePass_SpaSeason, UIPanel_TutorBattlepass_SpringHoliday,
      UIPanel_TutorBattlepass_SpaSeason, UIPanel_LockBattlePass, UIPanel_BuyBattlePass_SpaSeason,
      UIPanel_OpenCardPakage, UIPanel_JokerCardChoose, UIPanel_GetjokerCard, UIPanel_FixChoose,
      UIPanel_CompleteTotal, UIPanel_CompleteCardGroup, UIPanel_CollectCardGuide, UIPanel_CollectCard,
      UIPanel_ChooseNow, UIPanel_CardTip, UIPanel_CardGroup, UI_CollectCardPage, UI_ChooseCardGroup,
      Item_CollectCard, Item_ChooseCard, Item_CardGroup)

  // Names of item states, reward icons and saved values.
  TANSY_OWN_NAMES(ItemState_Bubble, ItemState_Charge, ItemState_Clock, ItemState_Locked, ItemState_Task,
                  ItemState_ThemeTask, ItemState_ChessTask, ItemState_ExchangeTask, ItemState_MaxLevel,
                  ItemState_TimeBooster, ItemState_OrderExtraReward, Icon_Reward_Coins, Icon_Reward_Energy,
                  Icon_Reward_Exp, Icon_Reward_Gems, Icon_Reward_Stars, Icon_Reward_NewDailyTaskScore,
                  overallProgressData, SaveKey_Dungeon1Func, SaveKey_Dungeon1Shop_LastRefreshDate,
                  SaveKey_PlayerData_DunEnergyCost, SaveKey_PlayerData_BuyDunEnergyTime,
                  SaveAD_RefreshDiscount, SaveAD_Daily, ItemState_DoubleEnergy, ItemSkeletal_BoxParticle,
                  ItemState_NeedEnergy, SaveKey_Task_Map_Area2_Finished, SaveKey_Task_Map_Area3_Finished,
                  SaveKey_Task_Map_Area4_Finished, SaveKey_Task_Map_Area5_Finished,
                  SaveKey_Map_Area2_Unlocked, SaveKey_Map_Area3_Unlocked, SaveKey_Map_Area4_Unlocked,
                  SaveKey_Map_Area5_Unlocked, SaveKey_Map_Area2_FTask, SaveKey_Map_Area3_FTask,
                  SaveKey_Map_Area4_FTask, SaveKey_Map_Area5_FTask, SaveKey_PacksCost, SaveKey_PacksSaveID,
                  SaveKey_MainLineEnergy, SaveKey_Dungeon1Energy, SaveKey_Dungeon2Energy,
                  SaveKey_Dungeon3Energy, SaveKey_ChristmasEnergy, SaveKey_MainLineGems, SaveKey_Dungeon1Gems,
                  SaveKey_Dungeon2Gems, SaveKey_Dungeon3Gems, SaveKey_ChristmasGems, SaveKey_Push_Count,
                  SaveKey_Push_CurTime, SaveKey_Push_KeyList)

  TANSY_SAVE_KEYS(firstPlayDate, RewardBox_FixedTutorial, Currency_Coins, Currency_Gems, Currency_Energy,
                  Shop_LastRefreshDate, Shop_Daily, Shop_MainLineTaskRefreshTime, Shop_MainLineTaskData,
                  Shop_HotSellRefreshTime, Shop_HotSellData, Shop_BuyDailyPackageTime,
                  Shop_BuyDailyPackageData, Shop_Discount, Shop_Discount1, Shop_Discount2, Shop_Discount3,
                  Shop_Discount4, GoalsTask, GiftPackage, ShopGiftPackage, PushGiftData, PushCoinsGiftPackage,
                  StoreUnlock, LuckyDraw, LevelChest, StarChest, LevelIndex, PlayerScore, RankEventKey,
                  PlayerData_Exp, PlayerData_CurrentExpLevel, PlayerData_Music, PlayerData_Effect,
                  Dressup_DressIndexDict, Dressup_OwnIndexDict, Area_Info, DiscountRefreshLastDate,
                  DiscountRemainADTimes, NeedRefresh, ShopRandomBagList, GemsRandomBagList,
                  CoinsRandomBagList, Tutorial_StartVideo, Tutorial_FirstEnterScene,
                  Tutorial_FirstEnterMergePage, Tutorial_FirstObtainContainer, Tutorial_FirstCompeleteOrder,
                  Tutorial_FirstCompeleteMapTask, Tutorial_FirstCompeleteMapTask2, Tutorial_FirstTakeOutItem,
                  Tutorial_NoEnergy, Tutorial_ToolToStore, Tutorial_ShopFree, Tutorial_CollectCard,
                  BuyNoEnergyTime, MapSceneData, MainLineTaskData, PiggyBankData, WishingTreeData, PlotData)

  static constexpr const char* UI_TaskComplete = "UIPanel_AlltaskComplete";
  // From here on, name and value differ in a way that neither macro can produce, so both are
  // written out. Use the value, not the constant's name, when searching templates or saved data.
  static constexpr const char* UI_StoreItemBG = "ItemBG_Storage";
  static constexpr const char* UI_SpicalStoreItem = "item_SpecialStorage";
  static constexpr const char* UIPanel_Spin = "UIPanel_SpinWheel";
  // The value has the plural "Collections" where the constant has the singular. The same holds for
  // the next constant, so neither string can be derived from its name.
  static constexpr const char* UI_CollectionFrame = "UI_CollectionsFrame";
  static constexpr const char* UI_CollectionItem = "UI_CollectionsItem";
  static constexpr const char* UI_HomeChest = "Merge_HomeChest_UI";
  static constexpr const char* UI_HomeActivityChest = "Merge_HomeActivityChest_UI";
  static constexpr const char* UI_TopPopup = "UIPanel_TopPopup";
  static constexpr const char* UI_ItemInfoPopup = "Merge_PopupUI_ItemInfo";
  static constexpr const char* UI_ItemDiscovered = "UIPanel_NewItemDiscovered";
  static constexpr const char* UI_RankRewardItem = "RankRewardItem";
  static constexpr const char* UI_BattlePassRankRewardItem = "BattlePassRankRewardItem";
  // Has the same text as UIPanel_BuyBattlePass from the list above. Both constants name one
  // template, so a change of the template's name must reach both.
  static constexpr const char* UI_BuyBattlePass = "UIPanel_BuyBattlePass";
  static constexpr const char* UI_RankTips = "MergeUI_RankTip";
  // This value is also the beginning of "UIPanel_DressUpActiveMain_Christmas", which is in the
  // list above. Compare whole names, since a test for the beginning matches both panels.
  static constexpr const char* UIPanel_DressUpActive = "UIPanel_DressUpActiveMain";
  // Has the same text as UIPanel_Ranking from the list above, so the two must change together.
  static constexpr const char* UI_Ranking = "UIPanel_Ranking";
  static constexpr const char* UI_DailyTask = "UIPanel_DailyTask";
  static constexpr const char* UI_DailyTaskShop = "DailyTasks_Shop";
  static constexpr const char* UI_DailyTaskOrder = "DailyTasks_Order";
  static constexpr const char* UI_DailyTaskAddEnergy = "DailyTasks_Energy";
  static constexpr const char* UI_DailyTaskCostEnergy = "DailyTasks_EnergyCost";
  static constexpr const char* UI_CurrencyInsufficient = "UIPanel_CurrencyNotEnough";
  static constexpr const char* UI_Shop_MainLineTask = "UI_Shop_MainLineTaskItem";
  static constexpr const char* UI_RedPoint = "RedPoint";
  static constexpr const char* UI_Ranking_Item = "Item_Ranking";
  // These IDs are told apart by their full text. "MainLineTask_Base" begins this value and the
  // next two, so it can't identify a single one of them.
  static constexpr const char* ShopPackSaveID_MainLineTask_BaseRandom = "MainLineTask_BaseRandom";
  static constexpr const char* ShopPackSaveID_MainLineTask_Base_Ad = "MainLineTask_Base_Ad";
  static constexpr const char* ShopPackSaveID_MainLineTask_Base_Free = "MainLineTask_Base_Free";
  // Begins with a lower-case m, unlike the three IDs above. A case-sensitive search for
  // "MainLineTask_" finds those three but not this one.
  static constexpr const char* ShopPackSaveID_MainLineTask_Random = "mainLineTask_RandomItem";
  // Repeats the value of UI_StoreItemBG. Change both together, or code that uses one constant will
  // ask for a different template than code that uses the other.
  static constexpr const char* UI_StoreItemBGTemplateName = "ItemBG_Storage";
  static constexpr const char* SaveKey_PlayerID = "playerid";
  static constexpr const char* SaveKey_PlayerName = "playerName";
  static constexpr const char* SaveKey_PlayerHeadIcon = "playerHeadIcon";
  // The stored key says "firebase" although the constant says Firestore. The string decides which
  // saved value is found.
  static constexpr const char* SaveKey_FirestoreID = "last_firebase_id";
  // The five prefixes for level data differ before their first underscore. The same ending
  // therefore gives separate keys: with the ending "A", this one gives "LevelData_A" and the next
  // gives "LevelStoreData_A".
  static constexpr const char* SaveKey_LevelData_Prefix = "LevelData_";
  static constexpr const char* SaveKey_LevelStorePackData_Prefix = "LevelStoreData_";
  static constexpr const char* SaveKey_LevelContainerPackData_Prefix = "LevelContainerStoreData_";
  static constexpr const char* SaveKey_LevelToolsPackData_Prefix = "LevelToolsStoreData_";
  static constexpr const char* SaveKey_LevelBubbleData_Prefix = "LevelBubbleData_";
  // The 2 at the end belongs to the key. Data stored under "RewardBox_Reward" is not reached
  // through this constant.
  static constexpr const char* SaveKey_RewardBox_Reward = "RewardBox_Reward2";
  // Begins with "Currency_Energy", which is the whole key of SaveKey_Currency_Energy. The two
  // values stay apart only as long as keys are compared in full.
  static constexpr const char* SaveKey_Currency_EnergyDate = "Currency_EnergyCountDate";
  // This key has no number, and it is the beginning of the four numbered keys that follow.
  // Deleting or listing keys by this beginning would also affect "Shop_Box1" to "Shop_Box4".
  static constexpr const char* SaveKey_Shop_BoxPack = "Shop_Box";
  static constexpr const char* SaveKey_Shop_BoxPack1 = "Shop_Box1";
  static constexpr const char* SaveKey_Shop_BoxPack2 = "Shop_Box2";
  static constexpr const char* SaveKey_Shop_BoxPack3 = "Shop_Box3";
  static constexpr const char* SaveKey_Shop_BoxPack4 = "Shop_Box4";
  static constexpr const char* SaveKey_BookMap_Prefix = "BookMap_";
  static constexpr const char* SaveKey_RankPlayerVIP = "RankVIP";
  // The keys from here to "ReceiveRewardTime" lack the part "PlayerData_", whereas the entries in
  // the list above keep it: SaveKey_PlayerData_Exp has the value "PlayerData_Exp". Look up the
  // string before reading such a key by hand.
  static constexpr const char* SaveKey_PlayerSata_FirstEnterLevel = "FirstEnterLevel";
  static constexpr const char* SaveKey_PlayerData_BuyEnergyCount = "BuyEnergyCount";
  static constexpr const char* SaveKey_PlayerData_BuyEnergyChestCount = "BuyEnergyChestCount";
  // The key is worded differently from the constant, so a search of the saved data for
  // "FirstBuyEnergy" does not find it.
  static constexpr const char* SaveKey_PlayerData_FirstBuyEnergy = "CanBuyFreeEnergy";
  static constexpr const char* SaveKey_PlayerData_BuyEnergyTime = "BuyEnergyTime";
  static constexpr const char* SaveKey_PlayerData_BuyEnergyChestTime = "BuyEnergyChestTime";
  // The spelling "Enery" is part of the key. With any other spelling, a time that was saved under
  // this key would no longer be found.
  static constexpr const char* SaveKey_PlayerData_BuyDailyEneryTime = "BuyDailyEneryTime";
  static constexpr const char* SaveKey_PlayerData_ReceiveDailySignTime = "ReceiveDailySignTime";
  static constexpr const char* SaveKey_PlayerData_SpinWheelFreeTime = "FreeSpinWheel";
  static constexpr const char* SaveKey_PlayerData_SpinWheelItems = "SpinWheelItem";
  static constexpr const char* SaveKey_PlayerData_ReceiveRewardTime = "ReceiveRewardTime";
  static constexpr const char* SaveKey_BattlePass_MonthIndex = "BP_MonthIndex";
  static constexpr const char* SaveKey_BattlePass_LastRefreshDate = "BP_RefreshDate";
  static constexpr const char* SaveKey_BattlePass_Vip = "BP_IsVip";
  static constexpr const char* SaveKey_BattlePass_GoldVip = "BP_IsGoldVip";
  static constexpr const char* SaveKey_BattlePass_FreeClaimedData = "BP_FreeClaimed";
  static constexpr const char* SaveKey_BattlePass_PayClaimedData = "BP_PayClaimed";
  static constexpr const char* SaveKey_BattlePass_TotalExp = "BP_TotalExp";
  static constexpr const char* SaveKey_BattlePass_ClaimScoreCounts = "BP_ClaimScoreCounts";
  static constexpr const char* SaveKey_BattlePass_SkinType = "BP_SkinType";
  static constexpr const char* SaveKey_DailyTask_LastRefreshDate = "DT_RefreshDate";
  static constexpr const char* SaveKey_DailyTask_DailyTaskClaimed = "DT_TaskClaimed";
  static constexpr const char* SaveKey_DailyTask_FinishTaskCount = "DT_FinishCount";
  static constexpr const char* SaveKey_DailyTask_TaskInfo = "DT_TaskInfo";
  static constexpr const char* SaveKey_Loading_Vidoe = "LoadingVideo";
  // Fits neither macro: TANSY_OWN_NAMES would drop the 2, and TANSY_SAVE_KEYS would drop both the
  // 2 and the leading "SaveKey_".
  static constexpr const char* SaveKey_DailyTaskData = "SaveKey_DailyTaskData2";
  // Ends in an underscore, as the constants with `_Prefix` do, although its own name doesn't say
  // so. The same is true of the next constant.
  static constexpr const char* AD_TodayTimes = "ADTodayTimes_";
  static constexpr const char* AD_TotalTimes = "ADTotalTimes_";
  // The tutorial entries in the save key list begin with this text. Adding "NoEnergy" to it gives
  // "Tutorial_NoEnergy", the same key as SaveKey_Tutorial_NoEnergy, so a new ending must not
  // repeat one of theirs unless the same data is meant.
  static constexpr const char* SaveTutorial_Prefix = "Tutorial_";
  static constexpr const char* SaveKey_Dungeon1List = "Dungeon1BagList";
  static constexpr const char* SaveKey_Dungeon2List = "Dungeon2BagList";
  static constexpr const char* SaveKey_Dungeon3List = "Dungeon3BagList";
  static constexpr const char* SaveKey_DU_ChristmasList = "DU_ChristmasBagList";
  static constexpr const char* ItemDead_Effect = "Daojuend_effect_01";
  static constexpr const char* ItemMerge_Effect = "Hecheng_effect_01";
  static constexpr const char* Bubble_Effect = "Paopao_01";
  static constexpr const char* BubbleBroke_Effect = "Paopao_02";
  static constexpr const char* ItemBoxBroke_Effect = "Xiangziposui";
  static constexpr const char* PackagingTapeBroke_Effect = "Toumingdai_effect_01";
  // The next value is this one with "_1" added. The two effects can be told apart only by their
  // full names.
  static constexpr const char* SpeedUpItem_Effect = "Chongnengqi_1";
  static constexpr const char* SpeedUpItem_BeAffect = "Chongnengqi_1_1";
  static constexpr const char* TimeBoosterEffect = "Shijianshalou";
  static constexpr const char* FromBagToMapEffect = "Quchutexia_1";
  static constexpr const char* ItemClearCD_Effect = "FX_CD";
  // The slash is included, so a name is added directly: "Atlas/" and "Town" give "Atlas/Town".
  // Convert one side to std::string first, because two character pointers can't be joined with +.
  static constexpr const char* BGAtlasRoot = "Atlas/";
  static constexpr const char* UI_ShowTask = "UIPanel_Task";
  // The words are swapped between name and value. The list above also has UI_TaskItem, whose value
  // "UI_TaskItem" is a different string.
  static constexpr const char* UI_Item_Task = "UI_Task_Item";
  static constexpr const char* UI_TaskGroupItem = "TaskGroupItem";
  // Equals the value of UI_BattlePassRankRewardItem with "_SpringHoliday" added. The next constant
  // adds "_SpaSeason" in the same way, so renaming the common part affects three constants.
  static constexpr const char* UI_BattlePassRankRewardItem_SpringHoliday =
      "BattlePassRankRewardItem_SpringHoliday";
  static constexpr const char* UI_BattlePassRankRewardItem_SpaSeason = "BattlePassRankRewardItem_SpaSeason";

  // An int, so dividing another int by it drops the fraction: 10 / 40 gives 0, not 0.25. Convert
  // one side to float to compute a share.
  static constexpr int MaxLevelIndex = 40;
  // A float, so that a ratio keeps its fraction even if the other number is an int: 1080 /
  // DefaultHeight gives 0.5, where two ints would give 0.
  static constexpr float DefaultHeight = 2160;
  static constexpr int MaxRankReward = 50;
};

#undef TANSY_SAVE_KEY
#undef TANSY_SAVE_KEYS
#undef TANSY_OWN_NAME
#undef TANSY_OWN_NAMES

}  // namespace tansy
