#include "ui/widgets/UIUtil.h"

#include "assets/AssetsManager.h"
#include "config/GlobalErrorMsgManager.h"
#include "config/NeededRow.h"
#include "config/TypeCsvInstance.h"
#include "core/GUtilTime.h"
#include "core/GlobalEnum.h"
#include "core/GlobalErrorCode.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "engine/ui/Widget.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/servants/ObservableServantWeapon.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "ui/widgets/UITool.h"

namespace Tolvane {
namespace {

namespace Text = engine::Text;
using Mirel::View::Panel::UITool;
using Names = std::span<const char* const>;

constexpr int64_t kMinute = 60;
constexpr int64_t kHour = 60 * kMinute;
constexpr int64_t kDay = 24 * kHour;

constexpr int kQualities = 5;
constexpr int kRanks = 15;
constexpr int kBaseAttributes = 5;

// The entry for a number that counts from 1.
std::string Nth(Names names, int number) { return number >= 1 && number <= std::ssize(names) ? names[number - 1] : ""; }

std::string Translated(const std::string& key) { return key.empty() ? key : GameTables().GetNameStatic(key); }

std::string Message(const char* key) { return Mirel::GlobalErrorMsgManager::GetInstance().GetItem(key); }

// The sprites are those of the rarities 2 to 4.
std::string RaritySprite(Names sprites, int rare) {
  if (rare == 1 || rare == 5) UtilLog::LogError("没有资源rare={}", rare);
  return rare > 1 ? Nth(sprites, rare - 1) : "";
}

int64_t OffsetFromUtc(engine::DateTime moment) { return engine::Time::ToLocal(moment).Unix() - moment.Unix(); }

}  // namespace

std::string UIUtil::GetSprite(int level, int type) {
  if (level < 1 || level > kQualities || type < 1 || type > 3) return "";
  return fmt::format("Common_Qulity_{:03}_{:02}", type == 2 ? 3 : 2, level);
}

std::string UIUtil::GetServantRank(int rank) { return GetSpriteColorRank(rank) == 0 ? "" : UITool::GetRankIcon(rank); }

std::string UIUtil::SetRankSprite(int rank) {
  return GetSpriteColorRank(rank) == 0 ? "" : UITool::GetRankPrepareHead(rank);
}

int UIUtil::GetSpriteColorRank(int rank) {
  return rank < 1 || rank > kRanks ? 0 : static_cast<int>(UITool::GetRankColor(rank));
}

std::string UIUtil::GetWeaponRare(int rare) {
  return RaritySprite(std::array{WEAPON_RANK_R, WEAPON_RANK_SR, WEAPON_RANK_SSR}, rare);
}

std::string UIUtil::GetWeaponRareSR(int rare) { return RaritySprite(std::array{RARE_R, RARE_SR, RARE_SSR}, rare); }

std::string UIUtil::GetWeaponType(int kind) { return UITool::GetWeaponTypeIcon(kind); }

std::string UIUtil::GetSpriteForWeapon(int kind) {
  return Nth(std::array{"WEAPON_ICON_TWO_HANDED", "WEAPON_ICON_DUAL_WIELD", "WEAPON_ICON_SINGLE_HANDED"}, kind);
}

std::string UIUtil::ShowActivitySpriteName(int attribute) {
  return attribute >= 1 && attribute <= kBaseAttributes ? ShowsPropertySpriteName(attribute - 1) : "";
}

std::string UIUtil::ShowsPropertySpriteName(int attribute) {
  return UITool::GetAttributeIcon(int64_t{attribute} + 1, "Attribute_Icon_", "_01");
}

std::string UIUtil::GetLevelDiff(int64_t id) {
  constexpr const char* kNamed[] = {"普通", "困难", "高手", "大师"};
  constexpr const char* kNumerals[] = {"I", "II", "III", "IV", "V", "VI", "VII", "VIII", "IX", "X"};
  constexpr int kNamedCount = std::size(kNamed);
  const TypeCsvInstance* level = NeededRow<TypeCsvInstance>(&ManagerCsv::GetInstance, id);
  if (!level) return "";
  if (level->instance_number <= kNamedCount) return Translated(Nth(kNamed, level->instance_number));
  const std::string numeral = Nth(kNumerals, level->instance_number - kNamedCount);
  return numeral.empty() ? "" : Translated("痛苦") + numeral;
}

std::string UIUtil::GetPrivilegeText(int privilege) {
  using Office = GlobalEnum::GuildPrivilege;
  if (Office{privilege} == Office::Member) return Translated("[58B7E8]会员[-]");
  if (Office{privilege} == Office::Admin) return Translated("[DF6DED]干部[-]");
  return Translated("[FFD764]会长[-]");
}

std::string UIUtil::GetVipType(int type) {
  return Translated(Nth(std::array{"充值", "每日活动", "活动", "购买", "邮件", "其他"}, type));
}

std::string UIUtil::GetSvStyle(int style) {
  constexpr const char* kStyles[] = {"FavorCavalry", "FavorHermetist", "FavorReconcile", "FavorWarlock", "FavorOracle"};
  return Translated(Nth(kStyles, style));
}

std::string UIUtil::TextToString(int64_t value) {
  if (value >= 100'000'000) return Text::Of(value / 100'000'000) + Translated("亿");
  if (value >= 1'000'000) return Text::Of(value / 10'000) + Translated("万");
  return Text::Of(value);
}

std::string UIUtil::GetToString(const std::string& text) {
  const std::optional<int64_t> number = Text::ToInt64(text);
  if (!number) return text;
  std::string grouped = Text::Of(*number);
  const int firstDigit = *number < 0 ? 1 : 0;
  for (auto at = std::ssize(grouped) - 3; at > firstDigit; at -= 3) grouped.insert(at, 1, ',');
  return grouped;
}

std::string UIUtil::GetTimeFormat(int64_t seconds) {
  if (seconds >= kDay) return Text::Of(seconds / kDay) + Translated("天");
  seconds = std::max<int64_t>(seconds, 0);
  return fmt::format("{:02}:{:02}:{:02}", seconds / kHour, seconds % kHour / kMinute, seconds % kMinute);
}

std::string UIUtil::GetRemainTime(int64_t seconds) {
  using Key = GlobalErrorCode;
  const auto amount = [](int64_t number, const char* unit) { return Text::Of(number) + Message(unit); };
  const std::string lead = Message(Key::TIME_REMAIN);
  if (seconds >= kDay)
    return lead + amount(seconds / kDay, Key::TIME_DAY) + amount(seconds % kDay / kHour, Key::TIME_HOUR);
  if (seconds >= kHour)
    return lead + amount(seconds / kHour, Key::TIME_HOUR) + amount(seconds % kHour / kMinute, Key::TIME_MINUTE);
  if (seconds >= kMinute)
    return lead + amount(seconds / kMinute, Key::TIME_MINUTE) + amount(seconds % kMinute, Key::TIME_SECOND);
  return lead + amount(std::max<int64_t>(seconds, 0), Key::TIME_SECOND);
}

std::string UIUtil::GetFormatLastTime(int64_t time) {
  constexpr int64_t kStillOnline = 10 * kMinute;
  const int64_t ago = GUtilTime::toUtcTimestamp() - std::max<int64_t>(time, 0);
  if (ago > kDay) return Text::Of(ago / kDay) + Translated("天前");
  if (ago > kHour) return Text::Of(ago / kHour) + Translated("小时前");
  if (ago > kStillOnline) return Text::Of(ago / kMinute) + Translated("分钟前");
  return Translated("在线");
}

int64_t UIUtil::GetTimeStamp(engine::DateTime time, bool isUtc) {
  constexpr double kTicksPerSecond = 1e7;
  // The offset of a local time is that of the moment it stands for, which the first guess is close enough to.
  if (!isUtc) time = time.AddSeconds(-OffsetFromUtc(time.AddSeconds(-OffsetFromUtc(time))));
  const double seconds = static_cast<double>(time.ticks - engine::DateTime::FromUnix(0).ticks) / kTicksPerSecond;
  return engine::RoundEven64(seconds + OffsetFromUtc(engine::Time::Utc()));
}

bool UIUtil::QuestProgress(int type) {
  constexpr std::pair<int, int> kCounted[] = {{1, 2},   {4, 4},   {6, 7},     {10, 14},  {19, 26}, {30, 32},
                                              {34, 37}, {40, 42}, {50, 53},   {60, 60},  {62, 62}, {65, 65},
                                              {70, 74}, {80, 82}, {100, 127}, {200, 200}};
  return std::ranges::any_of(kCounted, [type](auto range) { return type >= range.first && type <= range.second; });
}

int64_t UIUtil::GetIsExsitWP(int64_t servantId) {
  auto* servant = CurrentUser().GetServantInfo().GetObservableServantsByID(servantId);
  if (!servant) return 0;
  for (const auto& weapon : servant->ServantWeapons()) {
    if (weapon->IsUnLock()) return weapon->WeaponCardID();
  }
  return 0;
}

void UIUtil::SetIsAcitonTran(Ref<SceneObject> first, Ref<SceneObject> second, bool showFirst) {
  if (first) first->SetActive(showFirst);
  if (second) second->SetActive(!showFirst);
}

Ref<SceneObject> UIUtil::InitPrefab(const std::string& path, Ref<SceneObject> parent, float scale) {
  const Ref<SceneObject> source = AssetsManager::LoadResources(path, AssetsManager::AssetsType::UIPrefab);
  if (!source) return nullptr;
  const Ref<SceneObject> object = engine::AddChild(parent, source);
  object->SetLocalScale(Vec3(scale));
  return object;
}

std::string DateTimeUtil::getTimeString(int second) {
  second = std::max(second, 0);
  return fmt::format("{:02}:{:02}", second / kMinute, second % kMinute);
}

std::string DateTimeUtil::format(float number, int width) {
  return fmt::format("{:0>{}}", Text::Of(number), std::max(width, 1));
}

}  // namespace Tolvane
