#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "base/Delegate.h"
#include "base/EnumNames.h"
#include "base/OrderedMap.h"
#include "base/RunState.h"
#include "game/shell/rewards/MergeRewardItem.h"
#include "toolkit/components/TamsinCheat.h"
#include "toolkit/utils/SceneSingleton.h"

namespace tansy {

class MergeItemDefinition;
class PlayerData;
class TopResourceManager;
class UIPanel_LevelSelect;
class UIPanel_TransitionAnimation;
class UserModel;
enum class CurrencyID;

/// The scenes of the game. The name of `AreaScene` is the key of the map's scene.
enum class SceneType {
  None,
  MenuScene,
  AreaScene,
  PlayScene,
  LevelEditorScene,
  ProgressScene,
  RM_LevelSelect,
  Osprey_Loading,
  Osprey_MainMenu,
  Osprey_LevelSelect,
};
ENUM_NAMES(SceneType, None, MenuScene, AreaScene, PlayScene, LevelEditorScene, ProgressScene, RM_LevelSelect,
           Osprey_Loading, Osprey_MainMenu, Osprey_LevelSelect)

/// What the player sees of rewards that he is given.
enum class RewardShow {
  /// They are there.
  Nothing,
  /// Icons fly to their counters.
  Flight,
  /// A popup; the icons fly when it closes.
  Popup,
  /// Icons fly, for what was given before.
  FlightAlone,
};

/// Rewards to be given. Whoever asks names what matters to him:
///
///     game->Give({.rewards = rewards, .reason = "levelUp", .show = RewardShow::Popup});
struct RewardGrant {
  std::vector<MergeRewardItem> rewards;
  /// For analytics.
  std::string reason;
  RewardShow show = RewardShow::Nothing;
  /// Where the icons begin to fly, in the world.
  Vec3 from{0};
  /// The board whose reward box receives items; left out, the main one.
  std::optional<std::string> board;
};

/// The centre of the game: holds the player's record and the story's progress, saves them,
/// grants every reward, and does what comes once a second or with the back key. Lives from
/// the start of the game to its end.
///
/// Everybody may call it, so it is declared below all features. What it does needs them all,
/// and stands on top of them, in `game/app/manager`.
class GameManager : public SceneSingleton<GameManager>, public TamsinCheatListener {
 public:
  static inline bool GameIsActive = true;

  // --- What the player has -----------------------------------------------------------

  /// The progress of the story; none before `InitUser`.
  std::shared_ptr<UserModel> User;
  /// A new player's, until `LoadPlayerData` has read the saved one.
  std::shared_ptr<PlayerData> playerData;
  Ref<UIPanel_LevelSelect> uIPanel_LevelSelect;
  Ref<UIPanel_TransitionAnimation> uiPanel_TransitionAnimation;
  SceneType LastSceneType = SceneType::None;
  /// The support has answered the player.
  bool HasHelpShiftMessage = false;

  /// Reads the story's progress.
  void InitUser();
  void LoadPlayerData();
  /// The story's progress alone.
  void SaveData();
  /// The open board with its bags.
  void SavePlayerData();
  void SavePlayerDataAndUploadCloud(bool upload);
  /// The next upload comes 400 seconds from now.
  void ResetUpLoadCloudCountDown() { countDown = CloudSaveInterval; }
  /// The player's switches; before there is a player, the music plays and effects are silent.
  bool IsMusicOn() const;
  bool AreEffectsOn() const;
  /// Until the saved game is read, and while the cloud save writes a restored one into the store,
  /// nothing from memory is saved over it.
  void HoldSaves(bool hold) { savesAreHeld_ = hold; }

  void SavePlayerData_Exp();
  void SavePlayerData_Music();
  void SavePlayerData_Effect();
  void SavePlayerData_FirstSession();
  void SavePlayerData_BuyEnergy(int count, const DateTime& time);
  void SavePlayerData_BuyEnergyChest(int count, const DateTime& time);
  void SavePlayerData_FirstBuyEnergy();
  void SavePlayerData_BuyDailyEnergyTime();
  void SavePlayerData_ReceiveDailySignTime();
  /// What a cloud record says of the player.
  void ResetPlayerData_ByFirestore(int experience, int collectedExpLevel, bool isMusicOn, bool isEffectOn,
                                   bool isHapticOn, const std::string& firstSession);
  /// Counts without a time that can be read are left out.
  void ResetPlayerData_AboutEnergy(bool firstBuyEnergy, int buyEnergyCount, int buyEnergyChestCount,
                                   const std::string& buyEnergyTime, const std::string& buyEnergyChestTime,
                                   const std::string& buyDailyEnergyTime);

  // --- Loading -------------------------------------------------------------------------

  /// Everything between the tables and the map on the screen.
  Routine Routine_LoadingToMapScene();
  /// The wallet, the player and what builds on them; again after a cloud restore.
  Routine LoadGameData();
  void OnAfterInitOrReloadGame();
  bool IsActiveMapScene() const { return !_hasProgressScene && _currSceneType == SceneType::AreaScene; }

  // --- Rewards ---------------------------------------------------------------------------

  void Give(const RewardGrant& grant);

  /// One reward on its way, with everything that its animation needs.
  struct GiveRewardStruct {
    MergeRewardItem rewardItem;
    /// For analytics.
    std::string reason;
    Vec3 startWorldPos{0};
    bool needfly = false;
    /// The board whose reward box receives items.
    std::string levelName;
    bool showPanel = false;
    bool onlyShowAni = false;
  };
  /// What `Give` comes to. Grants everything, then shows the popup, or lets icons fly to their
  /// counters. With `onlyShowAni` they only fly: whoever calls has granted them.
  void GiveRewardList(const std::vector<MergeRewardItem>& rewardList, const std::string& reason,
                      Vec3 startWorldPos, bool needFlyCurrency, const std::string& levelName, bool showPanel,
                      bool onlyShowAni);
  void GiveRewardItem(const MergeRewardItem& rewardItem, const std::string& reason, Vec3 startWorldPos,
                      bool needFlyCurrency, const std::string& levelName, bool showPanel, bool onlyShowAni);
  /// Gives one reward to whoever holds its kind.
  void GiveRewardData(const GiveRewardStruct& rewardData);
  void PlayGiveRewardAnimAndRefresh(const GiveRewardStruct& rewardData);
  /// `oneFinishCB` runs when the first icon arrives, `allFinishCB` after the last.
  Routine PlayTweenRewardFly_Currency(MergeRewardItem rewardItem, Vec3 targetWorldPos, Vec3 startWorldPos,
                                      std::function<void()> oneFinishCB, std::function<void()> allFinishCB);
  /// Whether icons are still on their way.
  bool AreRewardsFlying() const;
  /// The burst and the sound where something has flown to.
  static void ShowArrival(Vec3 target);
  /// The icon of the counter that a currency flies to.
  bool GetCurrenciesTran(bool isExp, CurrencyID currencyID, Ref<Node>& transform) const;
  static bool GetTrans(bool isExp, CurrencyID currencyID, Ref<Node>& transform,
                       const Ref<TopResourceManager>& bar);
  /// Where items fly.
  Vec3 GetGoodsTagetPos() const;
  /// Levels that the player has the experience for.
  void CheckExpLevel();
  /// True the first time that the player meets the item.
  bool TryNewDiscoveryItem(const std::string& templateName);

  // --- Notices -----------------------------------------------------------------------------

  using LaunchCompleteEvent = Multicast<>;
  LaunchCompleteEvent OnLaunchComplete;
  /// Once a second, after energy has come back.
  static inline RunState<Multicast<>> UpdateEnergyCountDownEvent;
  /// A new touch, with the interface objects below it, topmost first.
  Multicast<const std::vector<Ref<SceneObject>>&> InputCheckAction;

  void RefreshCurrency_Exp() { Refresh("RefreshCurrency_Exp"); }
  void RefreshCurrency_Coins() { Refresh("RefreshCurrency_Coins"); }
  void RefreshCurrency_Gems() { Refresh("RefreshCurrency_Gems"); }
  void RefreshCurrency_Energy() { Refresh("RefreshCurrency_Energy"); }

  void MarkUserDataSyncIsDirty();
  void MarkUpdateMapResouceAssetsDownloaderByCurrUser() { _currUserModelTaskChanged = true; }
  /// Takes a scene object out of sight under a key. False when the key has one.
  bool AddCashObject(const std::string& key, Ref<SceneObject> object);
  /// Below 0 begins to count the seconds in the scene anew, 0 stops, above 0 goes on.
  void SetSceneTimeStatus(int value);

  /// Asks the support whether it has answered.
  void CheckHelpEngagement();

  void OnAuthorChanged(bool beforeAuthorized, bool newAuthorized) override;
  void OnFPSEventRecordFinish(const std::string& /*eventType*/) {}

  void OnCreate() override;
  void OnFrame() override;
  void OnLateFrame() override;
  void OnAppPause(bool paused) override;
  void OnAppQuit() override { Leave(); }

 private:
  static constexpr float FirstCloudSave = 40;
  static constexpr float CloudSaveInterval = 400;

  static void Refresh(const char* group);
  void OpenBag(const GiveRewardStruct& rewardData, const MergeItemDefinition& bag);
  static Vec3 PassPointsTarget();
  void Leave();
  void TellWhatWasTouched();
  void TakeSupportAnswer(bool success, bool hasNewMessage);

  SceneType _currSceneType = SceneType::MenuScene;
  bool _hasProgressScene = false;
  OrderedMap<std::string, Ref<SceneObject>> _cashObject;
  bool _currUserModelTaskChanged = true;
  bool _userDataSyncIsDirty = false;
  int64_t _currSceneTimeStart = 0;
  int64_t _currSceneTimeCount = 0;
  /// Seconds towards the next tick and until the next cloud save.
  float timer = 0;
  float countDown = FirstCloudSave;
  bool savesAreHeld_ = true;
  int openBags_ = 0;
  /// When the last icon arrives at its counter, by the game's clock.
  double rewardsLandAt_ = 0;
};

}  // namespace tansy
