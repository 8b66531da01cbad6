#include "battle/results/SettlementUI.h"

#include "audio/AudioManager.h"
#include "audio/SettlementSounds.h"
#include "battle/levels/PlayModeMngr.h"
#include "battle/levels/UserInfoSimple.h"
#include "battle/levels/modes/APInfoHelper.h"
#include "battle/levels/modes/BasicActivityPlayMode.h"
#include "battle/levels/modes/DailyModes.h"
#include "battle/results/SettlementCells.h"
#include "battle/units/hero/HeroEntity.h"
#include "battle/units/records/HeroVO.h"
#include "config/Constants.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvInstance.h"
#include "core/GlobalErrorCode.h"
#include "core/UtilLog.h"
#include "engine/animation/Animator.h"
#include "engine/audio/AudioClip.h"
#include "engine/physics/Collider.h"
#include "engine/render/Graphics.h"
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Sprite.h"
#include "model/GameDataHelper.h"
#include "model/GameState.h"
#include "model/player/ObservablePlayer.h"
#include "net/NetworkAlertUI.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/items/QueuedRewards.h"
#include "ui/widgets/UITool.h"
#include "ui/widgets/text/TweenLabel.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

using Core::Manager::Audio::AudioManager;
using Playmode::ModeType;
using Playmode::PlayModeMngr;
using ScreenTools::Show;

constexpr Color winBgColor(0.5137255f, 0.09803922f, 0.09803922f, 1);
constexpr Color loseBgColor(1, 1, 1, 1);

void OpenLoaded(const Ref<LoadUIPanelSingle>& loader) {
  const Ref<UIPanelSingle> panel = loader ? loader->GetUIPanelSingle(AssetsManager::AssetsType::UIPrefab) : nullptr;
  if (panel) panel->OpenPanel(nullptr);
}

const char* CaptionKeyOf(ModeType mode) {
  using enum ModeType;
  static const std::map<ModeType, const char*> kKeys = {{guideStory, "新手关卡"},        {daily, "日常关卡"},
                                                        {expediton, "迷宫关卡"},         {debugExpedition, "迷宫关卡"},
                                                        {challenge, "限定关卡"},         {debugLocal, "限定关卡"},
                                                        {activityChallenge, "限定关卡"}, {activity, "活动关卡"}};
  return kKeys.contains(mode) ? kKeys.at(mode) : "特殊关卡";
}

std::vector<std::shared_ptr<LotteryLootData>> SampleRewards() {
  constexpr int64_t kItem = 40130010;
  constexpr int kCells = 6, kAmount = 10;
  return {kCells, std::make_shared<LotteryLootData>(kItem, GlobalEnum::ResType::Item, kAmount, kAmount, false)};
}

}  // namespace

void SettlementUI::Start() {
  restartButton->onClick.Add({this, &SettlementUI::Restart});
  endGameButton->onClick.Add({this, &SettlementUI::EndGame});
  quitButton->onClick.Add({this, &SettlementUI::EndGame});
  closeHeadButton->onClick.Add({this, &SettlementUI::CloseHeads});
  UtilLog::Log("----------------->>>>>>>>Settlement loaded!layer:{}", Owner()->Layer());
}

// The result

void SettlementUI::BindData() {
  if (!isDebugMode) ReadPlayMode();
  instanceCsv = GameTables().GetInstance(instanceId);
}

void SettlementUI::ReadPlayMode() {
  auto* mode = dynamic_cast<Playmode::BasicPlayMode*>(PlayModeMngr::CurrentMode());
  const auto snapshot = mode ? mode->GetUserInfoSimple() : nullptr;
  if (!snapshot) return UtilLog::LogError("there is no settled battle to show");
  modeType = mode->GetModeType();
  isWin = mode->GetBattleResult().Pass;
  instanceId = mode->GetInstanceID();
  timeSec = mode->GetQuestElapsedTime();

  const Data::Entity::PlayerSimple& player = snapshot->PlayerS();
  gold = player.PlayerGoldCurrent;
  goldBefore = player.PlayerGoldBefore;
  level = player.PlayerLevelCurrent;
  levelBefore = player.PlayerLevelBefore;
  vit = CurrentPlayer().Stamina();
  vitBefore = player.PlayerVitBefore;
  expInc = ExperienceOf(GameTables().GetInstance(instanceId), isWin, player.SetWeaponTimeBefore);
  if (const Ref<HeroEntity> hero = HeroEntity::instance) {
    hp = hero->heroVO->property.HP;
    bhp = hero->GetMaxHP();
  }

  servantDataList.clear();
  for (const auto& each : snapshot->ServantSL()) {
    if (each.ServantID == 0) continue;
    servantDataList.emplace_back(each.ServantID, 0, each.ServantRank, each.ServantLevelBefore, each.ServantLevelCurrent,
                                 each.ServantExpBefore, each.ServantExpCurrent, 0, each.ServantStar, each.Rid);
  }
  lootItemDataList.clear();
  for (const auto& loot : snapshot->LootItemDataList())
    lootItemDataList.push_back(std::make_shared<LotteryLootData>(loot));
}

int64_t SettlementUI::ExperienceOf(const TypeCsvInstance* level, bool isWin, int weaponWinsBefore) {
  constexpr int kFirstActivityType = 10, kWeaponDailyType = 14, kLastActivityType = 18;
  if (!level) return 0;
  const int type = level->instance_type;
  const int64_t stamina = int64_t{level->instance_stamina_enter} + (isWin ? level->instance_stamina_victory : 0);
  // Weapon material costs double once the day's wins are used up.
  if (type == kWeaponDailyType)
    return weaponWinsBefore < Constants::Number("WEAPON_PIECE_LOOT_NUM") ? stamina : 2 * stamina;
  // An activity takes stamina of its own, or tickets.
  return type >= kFirstActivityType && type <= kLastActivityType ? 0 : stamina;
}

// Opening

void SettlementUI::OpenPanel(UIDataPtr data) {
  if (isDebugMode) lootItemDataList = SampleRewards();
  BindData();
  // Not the animated opening: its "Open" would replace this screen's own state a frame later.
  UIPanelBase::OpenPanel(std::move(data));
  engine::Graphics::Instance().ClearColor({0, 0, 0, 1});
  StartRoutine(FadeIn());
  ResetWidgets();
  ShowOutcome();
  ShowHeads();
  ShowFigures();
  settlementTask->SetData(std::make_shared<SettlementTaskData>());
  if (!m_Animator) return;
  m_Animator->SetBool("isWin", isWin);
  m_Animator->Play(animType == AnimTypes::SkipSvHead ? "SkipSvHead" : "General");
  m_Animator->Advance(0);
}

// The widgets take two frames to find their places.
engine::Routine SettlementUI::FadeIn() {
  constexpr float kUnseen = 0.01f;
  const Ref<engine::Panel> panel = Owner()->Get<engine::Panel>();
  if (!panel) co_return;
  panel->SetAlpha(kUnseen);
  co_await engine::EndOfFrame();
  co_await engine::EndOfFrame();
  panel->SetAlpha(1);
}

void SettlementUI::ResetWidgets() {
  goldTweener->SetValue(0);
  expTweener->SetValue(0);
  Show(lootContainer, false);
  for (const Ref<ButtonEx>& button : {closeHeadButton, restartButton, quitButton, endGameButton}) Show(button, false);
}

void SettlementUI::ShowOutcome() {
  constexpr float kMusicFadeSeconds = 1;
  const auto jingle = AudioManager::PlaySound(isWin ? SettlementSounds::kVictory : SettlementSounds::kDefeat);
  if (jingle && jingle->audio())
    AudioManager::GetInstance().ApplyMuteAndFadeInToCurrentBGM(jingle->audio()->Length(), kMusicFadeSeconds);
  for (const auto& sprite : bgColorElements) sprite->SetTint(isWin ? winBgColor : loseBgColor);
  winTop->SetActive(isWin);
  loseTop->SetActive(!isWin);
}

void SettlementUI::ShowHeads() {
  for (size_t i = 0; i < servantPhotoList.size(); ++i) {
    Show(servantPhotoList[i], i < servantDataList.size());
    if (i < servantDataList.size()) servantPhotoList[i]->Init(servantDataList[i]);
  }
}

void SettlementUI::ShowFigures() {
  const bool isFree = !instanceCsv || instanceCsv->instance_stamina_enter < 1;
  resetButtonStyle1->SetActive(!isFree);
  resetButtonStyle2->SetActive(isFree);
  instanceIndexLabel->SetText(Caption());
  hpLabel->SetText(HealthText(hp, bhp));
  timeLabel->SetText(TimeText(timeSec));
  Show(expTweener, expInc != 0);
  Show(goldTweener, gold != goldBefore);
  SettlementBattleTime->SetText(GameTables().GetNameStatic("SettlementBattleTime"));
  SettlementBattleHP->SetText(GameTables().GetNameStatic("SettlementBattleHP"));
  // After a defeat the advice stands in the rewards' place.
  SettlementReward->SetText(GameTables().GetNameStatic(isWin ? "SettlementReward" : "SettlementAdvice"));
}

std::string SettlementUI::Caption() const {
  using enum GlobalEnum::InstanceType;
  ManagerCsv& texts = GameTables();
  if (modeType != ModeType::storyline && modeType != ModeType::debugNormal)
    return texts.GetNameStatic(CaptionKeyOf(modeType));
  if (!instanceCsv) return "";
  const auto& chapters = Data::Entity::GameDataHelper::GetInstance();
  const std::string number = fmt::format("{}-{}", chapters.GetInstanceSetIndexByInstanceID(instanceId) + 1,
                                         chapters.GetInstanceNumberInInstanceSet(instanceId));
  const auto kind = static_cast<GlobalEnum::InstanceType>(instanceCsv->instance_type);
  if (kind != EliteInstance && kind != NormalInstance) return number;
  return texts.GetNameStatic(kind == EliteInstance ? "异变" : "普通") + " " + number;
}

std::string SettlementUI::HealthText(float hp, float bhp) {
  const double percent = bhp > 0 ? std::floor(std::max(hp, 0.0f) / bhp * 100 * 10) / 10.0 : 0;
  return percent >= 100 ? fmt::format("{}%", percent) : fmt::format("{:.1f}%", percent);
}

std::string SettlementUI::TimeText(int seconds) {
  return seconds < 1 ? "--:--" : fmt::format("{:02}:{:02}", seconds / 60 % 60, seconds % 60);
}

// The clip's events

void SettlementUI::InitHeads() {
  const int heads = static_cast<int>(std::min(servantDataList.size(), servantPhotoList.size()));
  for (int slot = 0; slot < heads; ++slot) StartRoutine(PlayHead(slot));
}

engine::Routine SettlementUI::PlayHead(int slot) {
  constexpr float kStagger = 0.35f;
  co_await engine::Seconds(slot * kStagger);
  servantPhotoList[slot]->PlayExpAnim();
}

void SettlementUI::InitExp() {
  expTweener->Change(0, expInc);
  AudioManager::PlaySound(SettlementSounds::kExperience);
}

void SettlementUI::InitGold() {
  goldTweener->Change(0, gold - goldBefore);
  AudioManager::PlaySound(SettlementSounds::kGold);
}

void SettlementUI::WaitClickHead() {
  Show(closeHeadButton, true);
  Pause();
}

void SettlementUI::CloseHeads() {
  Show(closeHeadButton, false);
  Resume();
}

void SettlementUI::InitLoot() {
  constexpr float kLingerSeconds = 0.8f;
  if (isWin) Show(lootContainer, true);
  Show(lootLine, !isWin || !lootItemDataList.empty());
  engine::Sequence reveal;
  for (int index = 0; const Ref<UIPanelBase>& cell : lootContainer->Create(lootItemDataList)) {
    InsertPopIn(reveal, index++, cell->Owner(), SettlementLoot::kPopInScale, [cell] {
      SettlementLoot::Flash(cell->Owner());
      AudioManager::PlaySound(SettlementSounds::kLoot);
    });
    reveal.AppendCallback([this, loot = cell->DataAs<LotteryLootData>()] { PresentLoot(*loot); });
  }
  reveal.AppendInterval(kLingerSeconds).Owner(this).OnComplete([this] { Resume(); });
  reveal_ = reveal;
  OfferPurchase();
  ShowActivityResult();
}

// Pauses first, since a presentation may close before it returns.
void SettlementUI::PresentLoot(const LotteryLootData& loot) {
  reveal_.Pause();
  if (!UITool::TryPlayLootAnim(loot, {this, [this] { reveal_.Play(); }})) reveal_.Play();
}

void SettlementUI::OfferPurchase() {
  if (!isWin || modeType != ModeType::weaponDaily) return;
  auto* mode = dynamic_cast<Playmode::WeaponDailyMode*>(PlayModeMngr::CurrentMode());
  if (isDebugMode || (mode && !mode->GetBattleResult().weaponRandomLootList.empty())) OpenLoaded(buyItemLoader);
}

// The rewards make room for the panel of the activity's rule.
void SettlementUI::ShowActivityResult() {
  using enum Playmode::ActivityPlayModeRuleType;
  constexpr float kGridX = -855;
  const auto* mode = dynamic_cast<Playmode::BasicActivityPlayMode*>(PlayModeMngr::CurrentMode());
  if (!isWin || modeType != ModeType::activity || !mode) return;
  const std::pair<Playmode::ActivityPlayModeRuleType, Ref<LoadUIPanelSingle>> panels[] = {
      {rule1, ap1Loader}, {rule3, ap3Loader}, {rule4, ap4Loader}, {rule5, ap5Loader}};
  for (const auto& [rule, loader] : panels) {
    if (rule != mode->RuleType || !loader) continue;
    lootGrid->SetLocalPosition({kGridX, lootGrid->LocalPosition().y, 0});
    OpenLoaded(loader);
  }
}

void SettlementUI::ShowFailCausePanel() {
  if (!isWin) return OpenLoaded(failCauseLoader);
  if (failCauseLoader && failCauseLoader->uiPanelSingle()) Show(failCauseLoader->uiPanelSingle(), false);
}

void SettlementUI::InitChapterLevelUpPanel() {
  if (level != levelBefore) QueuedRewards::showLevelUp(levelBefore, level, vitBefore, vit);
}

void SettlementUI::AnimCallShowButtons() {
  Show(endGameButton, isWin);
  Show(quitButton, !isWin);
  Show(restartButton, !isWin && modeType != ModeType::expediton);
}

// The ways out

void SettlementUI::EndGame() {
  if (ScreenTools::IsBusy()) return;
  for (const Ref<ButtonEx>& button : {endGameButton, quitButton}) {
    if (const auto collider = button->Owner()->Get<engine::Collider>()) collider->SetEnabled(false);
  }
  UtilLog::Log("End game!");
  if (Playmode::IPlayMode* mode = PlayModeMngr::CurrentMode()) mode->OnLoadOutBegin();
}

void SettlementUI::Restart() {
  if (!HasStaminaForRestart()) return NetworkAlertUI::TryShowWarningTipByTag(GlobalErrorCode::INSTANCE_NEED_STAMINA);
  if (ScreenTools::IsBusy()) return;
  UtilLog::Log("Restart!!");
  if (Playmode::IPlayMode* mode = PlayModeMngr::CurrentMode()) mode->OnCombatRestart();
}

bool SettlementUI::HasStaminaForRestart() const {
  if (!instanceCsv) return true;
  const int64_t cost = int64_t{instanceCsv->instance_stamina_victory} + instanceCsv->instance_stamina_enter;
  if (modeType != ModeType::activity) return CurrentPlayer().Stamina() >= cost;
  return CurrentPlayer().ActivityStamina() >= Data::Entity::APInfoHelper::GetCurrentApMultyTime(instanceCsv->ID) * cost;
}

void SettlementUI::Describe(engine::TypeInfo<SettlementUI>& type) {
  FIELDS(isDebugMode, instanceId, isWin, servantContainer, servantPhotoList, goldTweener, expTweener, lootContainer,
         lootLine, lootGrid, timeLabel, hpLabel, instanceIndexLabel, SettlementReward, SettlementBattleTime,
         SettlementBattleHP, winTop, loseTop, bgColorElements, resetButtonStyle1, resetButtonStyle2, restartButton,
         endGameButton, closeHeadButton, quitButton, settlementTask);
  OPTIONALS(buyItemLoader, failCauseLoader, ap1Loader, ap3Loader, ap4Loader, ap5Loader);
  METHODS(InitHeads, InitExp, InitGold, WaitClickHead, InitLoot, ShowFailCausePanel, AnimCallShowButtons,
          InitChapterLevelUpPanel);
}

}  // namespace Tolvane::Mirel::View::Panel
