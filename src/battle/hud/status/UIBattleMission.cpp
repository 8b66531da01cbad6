#include "battle/hud/status/UIBattleMission.h"

#include "battle/levels/runtime/BattleQuestManager.h"
#include "config/ManagerCsv.h"
#include "core/GUtilListener.h"
#include "engine/base/Text.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/UiTween.h"
#include "model/GameState.h"
#include "ui/framework/ScreenTools.h"

namespace Tolvane {
namespace {

using engine::Label;
using Mirel::Level::BattleQuestManager;

enum class Shows { Nothing, Detail, Damage, Kills, Protected };

struct Objective {
  const char* kindKey = "";
  const char* icon = "";
  const char* detailKey = "";
  Shows shows = Shows::Nothing;
  bool isLive = false;
};

// By LevelObjectiveType.
constexpr Objective kObjectives[] = {
    {"[i]击杀目标", "Instance_Type_Kill", "", Shows::Kills, true},
    {"[i]击杀任意目标", "Instance_Type_Kill", "", Shows::Kills, true},
    {"[i]生存挑战", "Instance_Type_Time", "·[i]战斗中生存%time秒后胜利", Shows::Detail},
    {"[i]伤害统计", "Instance_Type_Damage", "·[i]累计输出%hp伤害后胜利", Shows::Damage, true},
    {"[i]目标守护", "Instance_Type_Save", "", Shows::Protected, true},
    {"[i]目标守护", "Instance_Type_Save", "", Shows::Protected, true},
    {"[i]清理战场", "Instance_Type_Kill", "·[i]清理战区中所有怪物", Shows::Detail},
    {},
    {"[i]保护友方目标", "Instance_Type_Save", "", Shows::Protected},
};

BattleQuestManager& Quest() { return BattleQuestManager::GetInstance(); }

Objective CurrentObjective() {
  const auto kind = static_cast<size_t>(Quest().levelObjectiveType());
  return kind < std::size(kObjectives) ? kObjectives[kind] : Objective{};
}

// Null if the objective lists no units.
const BattleQuestManager::MonsterList* ListedUnits() {
  const Shows shows = CurrentObjective().shows;
  if (shows == Shows::Kills) return Quest().GetMonsterKillListForUI();
  return shows == Shows::Protected ? Quest().GetProtectionListForUI() : nullptr;
}

std::string TextOf(std::string_view key) { return key.empty() ? "" : GameTables().GetNameStatic(key); }

// The damage at the end of the bar.
int FullDamage(const BattleQuestManager::DamageStatus& damage) {
  return std::max({damage.DamageForSwipe, damage.DamageStatsThreshold, 1});
}

float ShareOfBar(int amount, const BattleQuestManager::DamageStatus& damage) {
  return std::min(static_cast<float>(amount) / static_cast<float>(FullDamage(damage)), 1.0f);
}

}  // namespace

std::string UIBattleMission::formatLabelType() { return TextOf(CurrentObjective().kindKey); }
std::string UIBattleMission::formatSpriteName() { return CurrentObjective().icon; }

std::string UIBattleMission::TallyOf(const std::string& name, int killed, int total, bool areFoes) {
  const std::string text = ScreenTools::StaticText("·{0}({1}/{2})", name, areFoes ? killed : total - killed, total);
  const bool areAllDead = killed >= total;
  if (areFoes) return areAllDead ? ScreenTools::Tinted(text, Kit::kGold) : text;
  return ScreenTools::Tinted(text, areAllDead ? Kit::kRose : Kit::kMint);
}

std::string UIBattleMission::formatLabelInfo() {
  const auto damage = Quest().GetDamageStatusForUI();
  const std::string seconds = std::to_string(Quest().GetQuestTotalTime());
  const std::string text = engine::Text::Replace(TextOf(CurrentObjective().detailKey), "%time", seconds);
  return engine::Text::Replace(text, "%hp", formatInt(damage ? damage->DamageStatsThreshold : -1));
}

std::string UIBattleMission::formatInt(int value) {
  constexpr int kMyriad = 10000;
  return value < kMyriad ? std::to_string(value) : std::to_string(value / kMyriad) + TextOf("万");
}

void UIBattleMission::Start() {
  constexpr double kSecondsShown = 5;
  HudWindow::Start();
  initView();
  btnShow();
  callTimeKey_ = GUtilListener::calledTime({this, &UIBattleMission::btnShowCallTimeHD}, kSecondsShown);
}

void UIBattleMission::initView() {
  const Ref<Label> firstLine = Part<Label>("TopRight/offset/labelTarget");
  const Shows shows = CurrentObjective().shows;
  Hud::SetText(Part<Label>("TopRight/offset/labelType"), formatLabelType());
  Hud::SetSpriteName(Part<engine::Sprite>("TopRight/offset/iconType"), formatSpriteName());
  Hud::Show(Part("TopRight/offset/scroll"), shows == Shows::Damage);
  if (firstLine) ListTargets(firstLine);
  if (shows == Shows::Detail || shows == Shows::Damage) Hud::SetText(firstLine, formatLabelInfo());
  if (shows == Shows::Damage) ShowDamageBar();
}

void UIBattleMission::Update() {
  constexpr int kFramesPerRefresh = 12;
  if (engine::Time::Frame() % kFramesPerRefresh != 0 || !CurrentObjective().isLive) return;
  CountKills();
  FillDamageBar();
}

// Targets

void UIBattleMission::ListTargets(const Ref<Label>& firstLine) {
  constexpr float kLineHeight = 30;
  const BattleQuestManager::MonsterList* units = ListedUnits();
  if (!units) return;
  for (const auto& unit : *units) {
    if (unit.ui_name.empty() && CurrentObjective().shows == Shows::Kills) continue;
    const auto listed = std::ranges::find(targetData_, unit.ui_name, &Target::name);
    if (listed == targetData_.end())
      targetData_.push_back({.name = unit.ui_name, .total = 1});
    else
      ++listed->total;
  }
  const Ref<SceneObject> first = firstLine->Owner();
  for (size_t i = 0; i < targetData_.size(); ++i) {
    const Ref<SceneObject> line = i == 0 ? first : cloneObject(first, fmt::format("labelTarget_{}", i));
    line->SetLocalPosition(first->LocalPosition() - Vec3(0, kLineHeight * static_cast<float>(i), 0));
    targetData_[i].label = line->Get<Label>();
    DrawTarget(targetData_[i]);
  }
}

void UIBattleMission::CountKills() {
  const BattleQuestManager::MonsterList* units = ListedUnits();
  if (!units) return;
  for (Target& target : targetData_) {
    const auto isKilled = [&](const auto& unit) { return unit.killed && unit.ui_name == target.name; };
    const auto killed = static_cast<int>(std::ranges::count_if(*units, isKilled));
    if (std::exchange(target.killed, killed) != killed) DrawTarget(target);
  }
}

void UIBattleMission::DrawTarget(const Target& target) const {
  const bool areFoes = CurrentObjective().shows == Shows::Kills;
  Hud::SetText(target.label, TallyOf(target.name, target.killed, target.total, areFoes));
}

// The damage bar. Its first mark is the damage that wins, its second the damage that unlocks sweeping.

void UIBattleMission::ShowDamageBar() {
  const Ref<SceneObject> bar = Part("TopRight/offset/scroll");
  const auto damage = Quest().GetDamageStatusForUI();
  viewScroll_ = Hud::Child<engine::Sprite>(bar, "scroll");
  FillDamageBar();
  Hud::SetText(Hud::Child<Label>(bar, "labelValue"), "");
  Hud::SetText(Hud::Child<Label>(bar, "line2/labelValue"), formatInt(damage ? FullDamage(*damage) : -1));

  const Ref<SceneObject> winMark = Hud::Child(bar, "line1");
  const bool hasWinMark = viewScroll_ && damage && damage->DamageStatsThreshold < damage->DamageForSwipe;
  Hud::Show(winMark, hasWinMark);
  if (!hasWinMark) return;
  const float offset = ShareOfBar(damage->DamageStatsThreshold, *damage) * static_cast<float>(viewScroll_->Width());
  Hud::SetPosition(winMark, viewScroll_->Owner()->LocalPosition() + Vec3(offset, 0, 0));
  Hud::SetText(Hud::Child<Label>(winMark, "labelValue"), formatInt(damage->DamageStatsThreshold));
}

void UIBattleMission::FillDamageBar() const {
  const auto damage = Quest().GetDamageStatusForUI();
  Hud::SetFill(viewScroll_, damage ? ShareOfBar(damage->DamageCurrent, *damage) : 1);
}

// Sliding

void UIBattleMission::btnShow() {
  constexpr float kSeconds = 0.3f;
  constexpr Vec3 kIn{0, -140, 0}, kOut{300, -140, 0};
  const Ref<SceneObject> panel = Part("TopRight/offset");
  const auto slide = Part<engine::TweenPosition>("TopRight/offset");
  if (slide && slide->Enabled()) return;
  isShow_ = !isShow_;
  engine::TweenRotation::Begin(Part("TopRight/btnShow"), kSeconds, {0, isShow_ ? 0 : -180, 0});
  engine::TweenPosition::Begin(panel, kSeconds, isShow_ ? kIn : kOut);
  engine::TweenAlpha::Begin(panel, kSeconds, isShow_ ? 1 : 0);  // or it would show beside a notch
}

void UIBattleMission::btnShowMouseDown() { GUtilListener::removeListener(callTimeKey_); }

void UIBattleMission::btnShowCallTimeHD() {
  GUtilListener::removeListener(callTimeKey_);
  if (!isDestroy_) btnShow();
}

void UIBattleMission::Describe(engine::TypeInfo<UIBattleMission>& type) { METHODS(btnShow, btnShowMouseDown); }

}  // namespace Tolvane
