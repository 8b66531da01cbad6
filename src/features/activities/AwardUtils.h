// The service through which the scripted activity panels reach the game.
#pragma once

#include <string>
#include <vector>

#include "assets/AssetsManager.h"
#include "core/Function.h"
#include "model/bag/DrawResultData.h"
#include "model/bag/LootList.h"
#include "model/bag/LotteryLootData.h"

namespace Tolvane::Mirel::Data::Entity {
struct ShopGood;
class ObservablePlayer;
class UserInfo;
}  // namespace Tolvane::Mirel::Data::Entity

namespace Tolvane::Mirel::Common::Utils {

// Only scripts call it:
//   local awards = Tolvane.Mirel.Common.Utils.AwardUtils.GetInstance()
//   awards:LoadAwardSprite(3002, "Item", 5, parent, 0, 0.6)
class AwardUtils : public engine::Object {
 public:
  using AssetsType = AssetsManager::AssetsType;
  using LootObjects = Data::Entity::LootObjects;
  using ClaimCallback = Delegate<void(bool succeeded, Value message)>;

  // The listener events of a purchase
  static constexpr const char* kPurchaseStarted = "ShoppingListener";
  static constexpr const char* kPurchaseSucceeded = "ActivityBuyViewListener";
  static constexpr const char* kPurchaseFailed = "ActivityBuyViewFailListener";

  static AwardUtils& GetInstance();
  void Init() {}

  // Cells and pictures. Each loader uses tempAssetsType and then resets it. A cell that cannot be made is null.
  AssetsType tempAssetsType = AssetsType::Temp_Acitve;
  Ref<SceneObject> LoadAwardSprite(int64_t id, const std::string& typeName, int count, Ref<SceneObject> parent,
                                   int64_t value, float scale);
  Ref<SceneObject> LoadAwardSpriteEx(int64_t id, GlobalEnum::ResType type, int count, Ref<SceneObject> parent,
                                     int64_t value, float scale);
  static void LoadShopGoodsAwardSprite(int64_t setId, int64_t shopId, int64_t goodId, Ref<SceneObject> parent,
                                       float scale);
  void SetUITexture(Ref<engine::TextureWidget> widget, const std::string& name);
  static std::vector<View::Panel::UIRawResData> GetShopGoods(int64_t setId, int64_t shopId, int64_t goodId);
  static std::vector<LotteryLootData> GetLevelAward(int64_t levelId);
  void DeleteObj(Ref<SceneObject> parent);           // its children
  void SegmentationLabel(Ref<engine::Label> label);  // spreads a text of two characters
  void ActivityUnloadResource(AssetsType type) { AssetsManager::UnloadType(type); }
  void UnloadActivityAssets() {
    ActivityUnloadResource(AssetsType::Temp_Acitve);
  }  // for scripts: the same without a type

  // Purchases with money
  void GoYunyingShop();
  void BuyShop(Ref<SceneObject> buyView, int64_t setId, int64_t shopId, int64_t goodId, int payKind);
  void BuyAction();

  // Purchases with a currency of the game
  void BuyGood(int64_t setId, int64_t shopId, int64_t goodId, int count);
  void DealResultBuy(const std::string& result, const std::string& order, const LootObjects& loots);
  void FailhBuy(const std::string& message);

  // A quest's reward. Each claim calls its own callback, once.
  void GetTaskRewardByID(int64_t questId, ClaimCallback callback);
  void DealNormalQuestResult(int result, const LootObjects& loots);
  void FinishReceiveAndGetAll() { luaFunc_(true, {}); }  // these two end the latest claim
  void FailReceiveQuest(const std::string& message) { luaFunc_(false, message); }

  // The player's state. An id without a record gives false or 0.
  enum JobStatus { kNoJob, kRewardWaits, kRewardTaken, kUnderWay };
  Data::Entity::UserInfo& GetUserInfo();
  int GetUserInfoTestCode();
  Data::Entity::ObservablePlayer& GetPlayer();
  int64_t RoleID();
  int GetCurrentLevel();
  static bool GetLevelIsPassByID(int64_t levelId);
  static bool GetAchievementFinishedByID(int64_t id) { return GetAchievementStatusByID(id) == kRewardWaits; }
  static int GetAchievementStatusByID(int64_t id);  // a JobStatus, like the next
  static int GetTaskStatusByID(int64_t id);
  static int GetTaskProgressByID(int64_t id);
  static Value::List GetDrawInfo();
  static int GetTotalDrawNum(int64_t rateId);
  static std::string GetCurLanguageStr();
  static bool IsGuideRuning();

  // Stories
  static bool CheckStoryUnlock(int64_t groupId, int64_t storyId);
  static void UnlockStory(int64_t groupId, int64_t storyId, int64_t activityId, Function callback);
  static void OpenStory(int64_t storyId);

  // Dates in the device's time zone
  static int64_t DateTime2Timestamp(engine::DateTime date);
  static engine::DateTime Timestamp2DateTime(int64_t seconds);

  // Other screens
  static void GoNoticeOnePage(int noticeId);
  static void OpenWebURLNotie(const std::string& url, bool sIsOpenIn, Function onClose);  // empty: the community's page
  static void ChangePlayMode(int64_t instanceId, int64_t baseId, int serial, int battleCount, int maxBattleCount);
  static void OpenCafe(const std::string& roleId);
  void ActivityRemind(bool isShown);
  static void JPAdjustLoginReward();
  static void SetTrainingSceneID(int64_t id);

  // Turns the lobby's camera, moves it halfway to the activities' entry, puts it back and calls a script function.
  static void DoMove2AD(float timeR, float timeM, float angle, const std::string& func);
  // Moves an object along a curve whose middle is pushed aside by `offset`. A path as long as the screen is wide takes
  // `seconds`. An object that is destroyed on the way ends its motion without the callback.
  void BezierMovie(Ref<SceneObject> object, Vec3 start, Vec3 end, Vec3 offset, float seconds,
                   Delegate<void(Ref<SceneObject>)> callback);

  // The rewards of the last purchase with a currency
  std::vector<DrawResultData> datas;
  std::vector<DrawResultData> weapons;
  float duration = 0;                    // of the last curve motion
  int64_t trainingSceneID = 3170001001;  // the map of the training screen

  static void Describe(engine::TypeInfo<AwardUtils>& type);

 private:
  struct Purchase {
    int64_t setID = 0;
    int64_t shopID = 0;
    int64_t goodID = 0;
    int num = 0;
  };

  AssetsType TakeLoaderType();
  static bool MayBuy(const Purchase& purchase);
  void Pay();
  void BookPurchase();
  static void DescribeQueries(engine::TypeInfo<AwardUtils>& type);

  Purchase forMoney_;
  Ref<SceneObject> shopHelperObj_;  // carries its ActivityBuyView
  int payType_ = 0;
  Purchase forCurrency_;
  std::shared_ptr<const Data::Entity::ShopGood> terms_;  // of it: a reply may replace the goods in the meantime
  ClaimCallback luaFunc_;
};

}  // namespace Tolvane::Mirel::Common::Utils
