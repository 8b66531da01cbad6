// Servants' pictures, table look-ups and the marker for new stories.
#include <unordered_set>

#include "assets/AssetsManager.h"
#include "config/Constants.h"
#include "config/NeededRow.h"
#include "config/RowsForScripts.h"
#include "config/TypeCsvActivityGameData.h"
#include "config/TypeCsvCharacterLevelInfo.h"
#include "config/TypeCsvRank.h"
#include "config/TypeCsvServant.h"
#include "config/TypeCsvServantClient.h"
#include "config/TypeCsvServantImage.h"
#include "config/TypeCsvServantWeapon.h"
#include "config/TypeCsvStoryGroup.h"
#include "core/GMath.h"
#include "core/UtilLog.h"
#include "engine/render/Texture.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/guild/MercenaryServant.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "model/progress/CurrentBattle.h"
#include "model/progress/Story.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

using AssetsType = AssetsManager::AssetsType;
using Data::Entity::StoryGroup;
using Data::Entity::StoryNode;
using Playmode::ModeType;

constexpr int kDefaultImage = 1;
constexpr int kActivityAttributes = 5;

struct SeenStories {
  std::unordered_set<int64_t> canUnlockStory;
};
std::unordered_set<int64_t>& Seen() { return engine::Services::Get<SeenStories>().canUnlockStory; }

const TypeCsvServantClient* ClientOf(const TypeCsvServant* servant) {
  return servant ? NeededRow(&ManagerCsv::GetServantClient, servant->client_id) : nullptr;
}

// Empty for a picture that the call does not serve.
std::string ServedPath(int64_t servantId, bool isDefaultImage, int serial, const std::string& suffix) {
  return isDefaultImage == (serial == kDefaultImage) ? UITool::GetServantImagePath(servantId, serial, suffix) : "";
}

AssetsType PictureAssetsType() {
  return AssetsManager::isMemoryUnloadOnClose() ? AssetsType::Temp_1 : AssetsType::UIPrefab;
}

// The mercenary of that servant that the player has hired for the running play mode, or null.
const Data::Entity::MercenaryServant* HiredMercenary(int64_t servantId) {
  using Data::Entity::ObservablePlayerGuild;
  const auto mode = Playmode::CurrentBattle::CurrentMode();
  const ModeType kind = mode ? mode->GetModeType() : ModeType::basic;
  const bool isActivity = kind == ModeType::activity || kind == ModeType::activityAccelerate;
  if (!isActivity && kind != ModeType::expediton) return nullptr;
  const int list = isActivity ? ObservablePlayerGuild::kActivityPlay : ObservablePlayerGuild::kExpedition;
  return CurrentUser().GetGuild().GetHiredMercenaryByModeAndId(list, servantId);
}

std::vector<StoryNode> NodesOf(const StoryGroup& group) {
  std::vector<StoryNode> nodes = group.SequenceStory;
  for (const auto& [id, node] : group.SeparatedStory) nodes.push_back(node);
  return nodes;
}

bool IsNew(const StoryNode& node) { return node.CanUnLock && !node.Unlock && !Seen().contains(node.StoryID); }

Value ImageRowForScripts(int64_t servantId, int serial) {
  return ForScripts(UITool::GetServantImageTableData(servantId, serial));
}
Value WeaponsForScripts() { return ForScripts(Rows<TypeCsvServantWeapon>(UITool::GetServantWeaponTable())); }
Value RankForScripts(int serial, int64_t levelType, int section) {
  return ForScripts(UITool::GetRankTD(serial, levelType, section));
}

}  // namespace

std::string UITool::GetServantImagePath(int64_t servantId, int serial, const std::string& suffix) {
  const TypeCsvServant* servant = NeededRow(&ManagerCsv::GetServant, servantId);
  const TypeCsvServantClient* client = ClientOf(servant);
  if (!client || serial < kDefaultImage || serial > servant->image_num) return "";
  const std::string outfit = serial == kDefaultImage ? "" : fmt::format("_{:02}", serial - 1);
  return fmt::format("UI/UIImage/Servant00{}_Image/{}{}", outfit, client->image, suffix);
}

Asset<engine::Texture> UITool::GetServantImage(int64_t servantId, bool isDefaultImage, int serial) {
  const std::string path = ServedPath(servantId, isDefaultImage, serial, "");
  return path.empty() ? nullptr : AssetsManager::LoadResources<engine::Texture>(path, PictureAssetsType());
}

Ref<SceneObject> UITool::GetServantDynamicImage(int64_t servantId, bool isDefaultImage, int serial) {
  const std::string path = ServedPath(servantId, isDefaultImage, serial, "_dynamic");
  return path.empty() ? nullptr : AssetsManager::LoadResources(path, PictureAssetsType());
}

void UITool::UnloadServantImage(int64_t servantId, bool isDefaultImage, int serial) {
  const std::string path = ServedPath(servantId, isDefaultImage, serial, "");
  if (!path.empty()) AssetsManager::UnloadByPath(path);
}

Asset<engine::Texture> UITool::GetServantImageBg(int64_t servantId, int serial) {
  const std::string path = ServedPath(servantId, false, serial, "_bg");
  return path.empty() ? nullptr : AssetsManager::LoadResources<engine::Texture>(path, AssetsType::Temp_1);
}

const TypeCsvServantImage* UITool::GetServantImageTableData(int64_t servantId, int serial) {
  const TypeCsvServant* servant = NeededRow(&ManagerCsv::GetServant, servantId);
  return servant ? GameTables().GetServantImage(GMath::IdOfLevel(servant->image_info, serial, 100)) : nullptr;
}

int UITool::GetServantImageSerial(int64_t servantId, int64_t mercenaryRoleId) {
  const auto* hired = mercenaryRoleId != 0 ? HiredMercenary(servantId) : nullptr;
  if (hired && hired->RID == mercenaryRoleId) return hired->CurrentFashion;
  const auto* own = CurrentUser().GetServantInfo().GetObservableServantsByID(servantId);
  return own ? own->CurrentImage() : kDefaultImage;
}

std::string UITool::GetWeaponPrefab(int64_t weaponId, int promoteLevel) {
  if (promoteLevel != 1 && promoteLevel != 2) return "";
  const TypeCsvServantWeapon* weapon = NeededRow(&ManagerCsv::GetServantWeapon, weaponId);
  const TypeCsvServantClient* client =
      weapon ? ClientOf(NeededRow(&ManagerCsv::GetServant, weapon->servant_id)) : nullptr;
  if (!client) return "";
  return fmt::format("characters/unit_{}/{}{}/{}_b_wr", client->serial, weapon->weapon_prefab,
                     promoteLevel == 2 ? "_s" : "", weapon->weapon_type);
}

int UITool::GetWeaponIndex(int64_t weaponId) {
  if (GameTables().GetServantWeapon(weaponId)) return static_cast<int>(weaponId % 100);
  UtilLog::LogError("武器ID错误！");
  return -1;
}

std::vector<const TypeCsvServantWeapon*> UITool::GetServantWeaponTable() {
  std::vector<const TypeCsvServantWeapon*> visible;
  for (const TypeCsvServantWeapon* weapon : GameTables().GetServantWeaponTable()) {
    if (weapon->can_see != 0) visible.push_back(weapon);
  }
  return visible;
}

int UITool::GetCharacterTotalExp(int level, int exp) {
  const int maxLevel = Constants::Number("CHARACTER_MAX_LEVEL");
  int total = 0;
  for (int i = 1; i <= maxLevel; ++i) {
    if (i == level) return GMath::Sum(total, exp);
    if (const auto* row = NeededRow(&ManagerCsv::GetCharacterLevelInfo, i)) total = GMath::Sum(total, row->levelup_exp);
  }
  return total;
}

const TypeCsvRank* UITool::GetRankTD(int serial, int64_t levelType, int section) {
  int64_t position = 0;
  for (const TypeCsvRank* rank : GameTables().GetAllRank()) {
    if (rank->activity_game_serial == serial && rank->rank_section == section && ++position == levelType) return rank;
  }
  return nullptr;
}

ActivityGameDataPropInfo UITool::GetActivityGameDataInfo(int64_t id, int attribute) {
  if (attribute < 1 || attribute > kActivityAttributes) return {};
  const TypeCsvActivityGameData* row = NeededRow(&ManagerCsv::GetActivityGameData, std::max<int64_t>(id, 1));
  if (!row) return {};
  if (id <= 0) return {.type = row->add_attribute_type(attribute)};  // not raised yet
  return {row->add_attribute_type(attribute), row->add_attribute_price(attribute), row->add_attribute_rate(attribute),
          row->add_attribute_value(attribute)};
}

bool UITool::PlayNewStoryTipsAnim(int groupType) {
  for (const auto& [id, group] : CurrentUser().getStory().StoryGroups) {
    const TypeCsvStoryGroup* row = NeededRow(&ManagerCsv::GetStoryGroup, id);
    if (row && row->type == groupType && std::ranges::any_of(NodesOf(group), IsNew)) return true;
  }
  return false;
}

void UITool::SaveCanUnlockStory() {
  for (const auto& [id, group] : CurrentUser().getStory().StoryGroups) {
    for (const StoryNode& node : NodesOf(group)) Seen().insert(node.StoryID);
  }
}

void ActivityGameDataPropInfo::Describe(engine::TypeInfo<ActivityGameDataPropInfo>& info) {
  using Self = ActivityGameDataPropInfo;
  info.Field("type", &Self::type).Field("price", &Self::price).Field("rate", &Self::rate).Field("value", &Self::value);
}

void UITool::DescribeTables(engine::TypeInfo<UITool>& type) {
  type.Static("GetServantImagePath", &GetServantImagePath).Static("GetServantImage", &GetServantImage);
  type.Static("GetServantDynamicImage", &GetServantDynamicImage).Static("UnloadServantImage", &UnloadServantImage);
  type.Static("GetServantImageBg", &GetServantImageBg).Static("GetServantImageSerial", &GetServantImageSerial);
  type.Static("GetServantImageTableData", &ImageRowForScripts);
  type.Static("GetWeaponPrefab", &GetWeaponPrefab).Static("GetWeaponIndex", &GetWeaponIndex);
  type.Static("GetServantWeaponTable", &WeaponsForScripts).Static("GetCharacterTotalExp", &GetCharacterTotalExp);
  type.Static("GetRankTD", &RankForScripts).Static("GetActivityGameDataInfo", &GetActivityGameDataInfo);
  type.Static("PlayNewStoryTipsAnim", &PlayNewStoryTipsAnim).Static("SaveCanUnlockStory", &SaveCanUnlockStory);
}

}  // namespace Tolvane::Mirel::View::Panel
