// The player's team in the battle being played, and the models of its servants.
#pragma once

#include <span>

namespace Tolvane {
class BattlePreloadingData;
}
namespace Tolvane::Mirel::Data::Entity {
struct MercenaryServant;
}

namespace Tolvane::Mirel::Level {

class BattlePlayerSettingManager {
 public:
  static constexpr int kHiredForExpedition = 0, kHiredForActivity = 1;  // the guild's modes of mercenaries

  struct SvUIInfo {
    // With the growth of the mercenary, if there is one, else of the player's own servant. Nothing for an empty slot.
    static std::optional<SvUIInfo> Of(int64_t svCardID, int64_t wpID, const Data::Entity::MercenaryServant* hired);

    int64_t svCardID = 0;
    int64_t wpID = 0;
    int lv = 0, rank = 0, star = 0;
    int64_t rid = 0;  // the role that lends a mercenary; 0 for the player's own servant
    bool operator==(const SvUIInfo&) const = default;
  };

  static BattlePlayerSettingManager& GetInstance();

  // Entries that lack a card or a weapon are left out.
  void SetAllServants(std::span<const SvUIInfo> infoList);
  void SetAllServants(std::span<const int64_t> cardIDArr, std::span<const int64_t> wpIDArr);
  const std::vector<SvUIInfo>& GetCurrSvInfoList() const { return currSvInfoList_; }

  // By model name; null when it is not loaded. Both wait far away and inactive.
  Ref<SceneObject> GetServantByName(const std::string& name) const;
  Ref<SceneObject> GetCallSkillServantByName(const std::string& servantPrefabName) const;

  // The loads of a load-in, in their order. Each fills its share of the loading bar and then raises its flag.
  engine::Routine LoadUIAtlas();
  engine::Routine LoadServants2(std::shared_ptr<BattlePreloadingData> data);
  engine::Routine LoadWeapons2(std::shared_ptr<BattlePreloadingData> data);

  void ReloadServants() { LoadServants(); }
  void LoadServants();  // at once; destroys the models that it replaces
  void Try2LoadAndCacheCallSkillServant(const std::string& servantPrefabName);

  bool isLoadAtlas = false, isLoadServantFinish = false, isLoadWeaponsFinished = false;

 private:
  using Models = std::unordered_map<std::string, Ref<SceneObject>>;

  void DestroyModels();
  void KeepServant(Ref<SceneObject> model, const std::string& name, bool hasCutIn);

  std::vector<SvUIInfo> currSvInfoList_;
  Models servantDic_, callSkillServantDic_;
};

}  // namespace Tolvane::Mirel::Level
