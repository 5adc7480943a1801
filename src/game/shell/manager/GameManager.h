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

/// Names of scenes. This game only loads `AreaScene`, the scene with the town's map. Its name is also the key
/// by which it is loaded.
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

/// What the player sees when rewards are granted.
enum class RewardShow {
  /// Grants the rewards without showing anything.
  Nothing,
  /// Grants the rewards and shows their icons. Each icon flies to its place on the screen: a coin to the top
  /// bar, an item to the reward box.
  Flight,
  /// Grants the rewards and shows them in a popup. When the popup closes, each icon flies to its place on the
  /// screen.
  Popup,
  /// Shows the icons of the rewards, which fly to their places on the screen, but grants nothing. For callers
  /// that have already granted the rewards.
  FlightAlone,
};

/// Rewards to grant to the player. Callers set only the fields that they need:
///
///     game->Give({.rewards = rewards, .reason = "levelUp", .show = RewardShow::Popup});
struct RewardGrant {
  std::vector<MergeRewardItem> rewards;
  /// Reason of the grant, for analytics.
  std::string reason;
  RewardShow show = RewardShow::Nothing;
  /// World position from which the icons fly.
  Vec3 from{0};
  /// Id of the board whose reward box receives the granted items; nullopt for the main board.
  std::optional<std::string> board;
};

/// The centre of the game: holds the player's data and the progress of the story, saves both, grants all
/// rewards, and handles the one-second tick and the back key. Exists from the start of the game to its end.
///
/// This class is declared in `game/shell`, so that all features can use it. Its functions use all features,
/// so they are defined in `game/app/manager`.
class GameManager : public SceneSingleton<GameManager>, public TamsinCheatListener {
 public:
  static inline bool GameIsActive = true;

  // --- The player's data -------------------------------------------------------------

  /// The progress of the story; null before `InitUser`.
  std::shared_ptr<UserModel> User;
  /// The player's data. Has the values of a new player until `LoadPlayerData` has read the saved data.
  std::shared_ptr<PlayerData> playerData;
  Ref<UIPanel_LevelSelect> uIPanel_LevelSelect;
  Ref<UIPanel_TransitionAnimation> uiPanel_TransitionAnimation;
  SceneType LastSceneType = SceneType::None;
  /// Whether customer support has answered the player.
  bool HasHelpShiftMessage = false;

  /// Loads the progress of the story.
  void InitUser();
  void LoadPlayerData();
  /// Saves only the progress of the story.
  void SaveData();
  /// Saves the open board, including the items in its storage bags.
  void SavePlayerData();
  /// Saves the progress of the story and the open board. If `upload` is true, also uploads the player's whole
  /// progress to the cloud.
  void SavePlayerDataAndUploadCloud(bool upload);
  /// Postpones the next upload to the cloud to 400 seconds from now.
  void ResetUpLoadCloudCountDown() { countDown = CloudSaveInterval; }
  /// Whether the player has switched the music on. True until the player's data exists.
  bool IsMusicOn() const;
  /// Whether the player has switched the sound effects on. False until the player's data exists.
  bool AreEffectsOn() const;
  /// Disables `SaveData`, `SavePlayerData` and the upload to the cloud if `hold` is true, and enables them
  /// again if it is false. They are disabled until the saved game is loaded, and during a restore from the
  /// cloud. Otherwise, the data in memory could overwrite the saved game.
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
  /// Sets the player's data to the values from a cloud document.
  void ResetPlayerData_ByFirestore(int experience, int collectedExpLevel, bool isMusicOn, bool isEffectOn,
                                   bool isHapticOn, const std::string& firstSession);
  /// Sets the data about the player's energy purchases to the values from a cloud document. Ignores the
  /// number of purchases if the time of the last purchase can't be read.
  void ResetPlayerData_AboutEnergy(bool firstBuyEnergy, int buyEnergyCount, int buyEnergyChestCount,
                                   const std::string& buyEnergyTime, const std::string& buyEnergyChestTime,
                                   const std::string& buyDailyEnergyTime);

  // --- Loading -------------------------------------------------------------------------

  /// Continues the start of the game when the tables are loaded: loads the player's data, then the town's
  /// map. Ends when the map is visible.
  Routine Routine_LoadingToMapScene();
  /// Loads the wallet, the player's data and the systems that need them. Also called after a cloud restore.
  Routine LoadGameData();
  void OnAfterInitOrReloadGame();
  bool IsActiveMapScene() const { return !_hasProgressScene && _currSceneType == SceneType::AreaScene; }

  // --- Rewards ---------------------------------------------------------------------------

  void Give(const RewardGrant& grant);

  /// A single reward with everything that its animation needs.
  struct GiveRewardStruct {
    MergeRewardItem rewardItem;
    /// Reason of the grant, for analytics.
    std::string reason;
    Vec3 startWorldPos{0};
    bool needfly = false;
    /// Id of the board whose reward box receives the reward if it is an item.
    std::string levelName;
    bool showPanel = false;
    bool onlyShowAni = false;
  };
  /// Called by `Give`. Grants the rewards and shows them: in a popup if `showPanel` is true, otherwise as
  /// flying icons if `needFlyCurrency` is true. If the caller has already granted the rewards, `onlyShowAni`
  /// makes the icons fly without granting them again.
  void GiveRewardList(const std::vector<MergeRewardItem>& rewardList, const std::string& reason,
                      Vec3 startWorldPos, bool needFlyCurrency, const std::string& levelName, bool showPanel,
                      bool onlyShowAni);
  void GiveRewardItem(const MergeRewardItem& rewardItem, const std::string& reason, Vec3 startWorldPos,
                      bool needFlyCurrency, const std::string& levelName, bool showPanel, bool onlyShowAni);
  /// Passes a reward to the system that stores rewards of its kind.
  void GiveRewardData(const GiveRewardStruct& rewardData);
  void PlayGiveRewardAnimAndRefresh(const GiveRewardStruct& rewardData);
  /// Animates the icons of a reward from one position to another. When the first icon arrives, calls
  /// `oneFinishCB`, then `allFinishCB`. Further icons may arrive later.
  Routine PlayTweenRewardFly_Currency(MergeRewardItem rewardItem, Vec3 targetWorldPos, Vec3 startWorldPos,
                                      std::function<void()> oneFinishCB, std::function<void()> allFinishCB);
  /// Whether a reward is still flying to its place on the screen. If a reward has several icons, only the
  /// first one counts.
  bool AreRewardsFlying() const;
  /// Shows a burst at `target` and plays a sound. Called when a reward icon arrives there.
  static void ShowArrival(Vec3 target);
  /// Finds the counter in the top bar to which the icons of a reward fly: experience if `isExp` is true,
  /// otherwise the currency. Returns false if there is no such counter.
  bool GetCurrenciesTran(bool isExp, CurrencyID currencyID, Ref<Node>& transform) const;
  static bool GetTrans(bool isExp, CurrencyID currencyID, Ref<Node>& transform,
                       const Ref<TopResourceManager>& bar);
  /// Returns the world position to which the icons of granted items fly: the button of the reward box if the
  /// board is open, otherwise the lower right corner of the screen.
  Vec3 GetGoodsTagetPos() const;
  /// Raises the player's level as far as their experience allows. Also unlocks double energy when the player
  /// has reached the required level. With double energy, the player can spend twice the energy on the board
  /// to get better items.
  void CheckExpLevel();
  /// Marks an item as discovered. Returns whether it was new to the player.
  bool TryNewDiscoveryItem(const std::string& templateName);

  // --- Events ------------------------------------------------------------------------------

  using LaunchCompleteEvent = Multicast<>;
  LaunchCompleteEvent OnLaunchComplete;
  /// Raised once a second, after the energy was updated.
  static inline RunState<Multicast<>> UpdateEnergyCountDownEvent;
  /// Raised when a touch begins. The argument lists the interface objects under the finger, topmost first.
  Multicast<const std::vector<Ref<SceneObject>>&> InputCheckAction;

  void RefreshCurrency_Exp() { Refresh("RefreshCurrency_Exp"); }
  void RefreshCurrency_Coins() { Refresh("RefreshCurrency_Coins"); }
  void RefreshCurrency_Gems() { Refresh("RefreshCurrency_Gems"); }
  void RefreshCurrency_Energy() { Refresh("RefreshCurrency_Energy"); }

  void MarkUserDataSyncIsDirty();
  void MarkUpdateMapResouceAssetsDownloaderByCurrUser() { _currUserModelTaskChanged = true; }
  /// Stores an object under a key: deactivates it and makes it a child of the game manager's object. Does
  /// nothing and returns false if the key is already in use.
  bool AddCashObject(const std::string& key, Ref<SceneObject> object);
  /// Controls the timer that counts the seconds in the current scene: a value below 0 restarts the timer, 0
  /// pauses it, and a value above 0 resumes it.
  void SetSceneTimeStatus(int value);

  /// Asks the server of customer support whether there is an answer for the player.
  void CheckHelpEngagement();

  void OnAuthorChanged(bool beforeAuthorized, bool newAuthorized) override;
  void OnFPSEventRecordFinish(const std::string& /*eventType*/) {}

  void OnCreate() override;
  void OnFrame() override;
  void OnLateFrame() override;
  void OnAppPause(bool paused) override;
  void OnAppQuit() override { SaveBeforeQuit(); }

 private:
  static constexpr float FirstCloudSave = 40;
  static constexpr float CloudSaveInterval = 400;

  static void Refresh(const char* group);
  void OpenBag(const GiveRewardStruct& rewardData, const MergeItemDefinition& bag);
  static Vec3 PassPointsTarget();
  void SaveBeforeQuit();
  void RaiseInputCheck();
  void TakeSupportAnswer(bool success, bool hasNewMessage);

  SceneType _currSceneType = SceneType::MenuScene;
  bool _hasProgressScene = false;
  OrderedMap<std::string, Ref<SceneObject>> _cashObject;
  bool _currUserModelTaskChanged = true;
  bool _userDataSyncIsDirty = false;
  int64_t _currSceneTimeStart = 0;
  int64_t _currSceneTimeCount = 0;
  /// Seconds since the last one-second tick.
  float timer = 0;
  /// Seconds until the next upload to the cloud.
  float countDown = FirstCloudSave;
  bool savesAreHeld_ = true;
  int openBags_ = 0;
  /// Game time, in seconds, from which `AreRewardsFlying` returns false.
  double rewardLandingTime_ = 0;
};

}  // namespace tansy
