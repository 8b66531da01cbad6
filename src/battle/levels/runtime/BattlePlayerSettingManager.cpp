#include "battle/levels/runtime/BattlePlayerSettingManager.h"

#include "assets/AtlasPool.h"
#include "battle/fx/SkillAnimManager.h"
#include "battle/levels/BattlePreloadingData.h"
#include "battle/levels/PlayModeMngr.h"
#include "battle/levels/runtime/BattleAssetsPreload.h"
#include "battle/skills/targets/Utils.h"
#include "battle/units/AssetsUtils.h"
#include "battle/units/Hierarchy.h"
#include "battle/units/hero/HeroEntity.h"
#include "battle/units/records/BattleDataStore.h"
#include "battle/units/records/ServantVO.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvServant.h"
#include "config/TypeCsvServantClient.h"
#include "core/UtilLog.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/guild/MercenaryServant.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"

namespace Tolvane::Mirel::Level {
namespace {

using AssetsType = AssetsManager::AssetsType;
using Playmode::ModeType;
using Setting = BattlePlayerSettingManager;

constexpr float kShareOfOne = 1.0f / Playmode::IPlayMode::kTeamSize;

const Data::Entity::MercenaryServant* FindHired(int64_t svCardID) {
  const Playmode::IPlayMode* mode = Playmode::PlayModeMngr::CurrentMode();
  const ModeType kind = mode ? mode->GetModeType() : ModeType::basic;
  const auto& guild = CurrentUser().GetGuild();
  if (kind == ModeType::expediton) return guild.GetHiredMercenaryByModeAndId(Setting::kHiredForExpedition, svCardID);
  if (kind == ModeType::activity || kind == ModeType::activityAccelerate)
    return guild.GetHiredMercenaryByModeAndId(Setting::kHiredForActivity, svCardID);
  return nullptr;
}

// Returns null, and logs, when the tables do not name a model for the servant.
const TypeCsvServantClient* FindClientRow(int64_t svCardID) {
  const TypeCsvServant* servant = GameTables().GetServant(svCardID);
  if (!servant) {
    UtilLog::LogError("Error >> info.svCardID = {} is unfind", svCardID);
    return nullptr;
  }
  const TypeCsvServantClient* client = GameTables().GetServantClient(servant->client_id);
  if (client && client->prefab.find('_') != std::string::npos) return client;  // its folder is named after the tail
  UtilLog::LogError("Error >> svTD.client_id = {} is unfind", servant->client_id);
  return nullptr;
}

Ref<SceneObject> FindModel(const std::unordered_map<std::string, Ref<SceneObject>>& models, const std::string& name) {
  const auto found = models.find(name);
  return found == models.end() ? nullptr : found->second;
}

}  // namespace

Setting& Setting::GetInstance() { return engine::Services::Get<Setting>(); }

// The team

std::optional<Setting::SvUIInfo> Setting::SvUIInfo::Of(int64_t svCardID, int64_t wpID,
                                                       const Data::Entity::MercenaryServant* hired) {
  if (svCardID == 0 || wpID == 0) return std::nullopt;
  if (hired) return SvUIInfo{svCardID, wpID, hired->Level, hired->Rank, hired->Star, hired->RID};
  const auto* own = CurrentUser().GetServantInfo().GetObservableServantsByID(svCardID);
  if (!own) return std::nullopt;
  return SvUIInfo{svCardID, wpID, own->Level(), own->Rank(), own->Star()};
}

void Setting::SetAllServants(std::span<const SvUIInfo> infoList) {
  std::vector<SvUIInfo> team(infoList.begin(), infoList.end());
  std::erase_if(team, [](const SvUIInfo& info) { return info.svCardID == 0 || info.wpID == 0; });
  currSvInfoList_ = std::move(team);
}

void Setting::SetAllServants(std::span<const int64_t> cardIDArr, std::span<const int64_t> wpIDArr) {
  currSvInfoList_.clear();
  for (size_t slot = 0; slot < std::min(cardIDArr.size(), wpIDArr.size()); ++slot) {
    if (const auto info = SvUIInfo::Of(cardIDArr[slot], wpIDArr[slot], FindHired(cardIDArr[slot])))
      currSvInfoList_.push_back(*info);
  }
}

// Models

Ref<SceneObject> Setting::GetServantByName(const std::string& name) const { return FindModel(servantDic_, name); }

Ref<SceneObject> Setting::GetCallSkillServantByName(const std::string& servantPrefabName) const {
  return FindModel(callSkillServantDic_, servantPrefabName);
}

void Setting::DestroyModels() {
  for (Models* models : {&servantDic_, &callSkillServantDic_}) {
    for (const auto& [name, model] : std::exchange(*models, {})) engine::Destroy(model);
  }
}

void Setting::KeepServant(Ref<SceneObject> model, const std::string& name, bool hasCutIn) {
  if (!servantDic_.emplace(name, model).second) {
    UtilLog::LogError("Error >> servantDic same key = {}", name);
    engine::Destroy(model);
    return;
  }
  model->SetName(name);
  model->SetParent(Hierarchy::mainLayer());
  Utils::MoveToFaraway(*model, true);
  if (hasCutIn) Try2LoadAndCacheCallSkillServant(name);
}

void Setting::Try2LoadAndCacheCallSkillServant(const std::string& servantPrefabName) {
  const std::string& name = servantPrefabName;
  Ref<SceneObject> model =
      AssetsManager::LoadAndInstantiate(AssetsUtils::GetCallSkillServantPrefabURL(name), AssetsType::Mob);
  if (!model) return UtilLog::LogError(" 播片资源不存在 num={}", AssetsUtils::GetTailNumStr(name));
  model->SetName(name);
  model->SetParent(Hierarchy::callskillServantContainer());
  Utils::MoveToFaraway(*model, false);
  SkillAnimManager::BindCameraAnimation(name);

  const Ref<SceneObject> replaced = std::exchange(callSkillServantDic_[name], model);
  if (!replaced) return;
  UtilLog::LogError("Error : same key in callSkillServantDic >> {}", name);
  engine::Destroy(replaced);
}

void Setting::LoadServants() {
  DestroyModels();
  for (const SvUIInfo& info : currSvInfoList_) {
    const TypeCsvServantClient* row = FindClientRow(info.svCardID);
    if (!row) continue;
    const std::string path = AssetsUtils::GetServantPrefabURL(row->prefab);
    if (Ref<SceneObject> model = AssetsManager::LoadAndInstantiate(path, AssetsType::UIPrefab))
      KeepServant(model, row->prefab, row->is_playanim != 0);
  }
  UtilLog::Log("Reloaded {} servant models", servantDic_.size());
}

// The loads of a load-in

engine::Routine Setting::LoadUIAtlas() {
  AtlasPool::getInstance();
  isLoadAtlas = true;
  co_await engine::NextFrame();
}

// Loading, copying and the cut-in model get a frame each.
engine::Routine Setting::LoadServants2(std::shared_ptr<BattlePreloadingData> data) {
  DestroyModels();
  const std::vector<SvUIInfo> team = currSvInfoList_;
  for (const SvUIInfo& info : team) {
    const TypeCsvServantClient* row = FindClientRow(info.svCardID);
    if (!row) continue;
    const std::string path = AssetsUtils::GetServantPrefabURL(row->prefab);
    AssetsManager::LoadResources(path, AssetsType::Mob);
    co_await engine::NextFrame();
    const Ref<SceneObject> model = AssetsManager::LoadAndInstantiate(path, AssetsType::Mob);
    co_await engine::NextFrame();
    if (!model) continue;
    KeepServant(model, row->prefab, row->is_playanim != 0);
    data->playerSvResRatio += kShareOfOne;
    co_await engine::NextFrame();
  }
  data->playerSvResRatio = 1;
  isLoadServantFinish = true;
}

// From the last to the first, which leaves the first servant's weapon in the hero's hands.
engine::Routine Setting::LoadWeapons2(std::shared_ptr<BattlePreloadingData> data) {
  constexpr float kSecondsPerWeapon = 0.24f;
  const std::vector<SvUIInfo> team(currSvInfoList_.rbegin(), currSvInfoList_.rend());
  for (const SvUIInfo& info : team) {
    const auto servant = BattleDataStore::GetInstance().GetServant(info.svCardID);
    if (!servant) {
      UtilLog::LogError("Error : svVO is null!!!");
      continue;
    }
    BattleAssetsPreload::PreLoadWeaponAnimator(servant->controller);
    if (HeroEntity::instance) HeroEntity::instance->PreloadBuildAndAnimations(*servant);
    data->playerResRatio += kShareOfOne;
    co_await engine::Seconds(kSecondsPerWeapon);
  }
  BattleAssetsPreload::UnLoadWeaponAnimatorOutLen();
  data->playerResRatio = 1;
  isLoadWeaponsFinished = true;
}

}  // namespace Tolvane::Mirel::Level
