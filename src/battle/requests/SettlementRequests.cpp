#include "battle/requests/SettlementRequests.h"

#include "battle/levels/PlayModeMngr.h"
#include "battle/levels/runtime/BattleQuestManager.h"
#include "battle/units/hero/HeroEntity.h"
#include "battle/units/records/BattleData.h"
#include "config/NeededRow.h"
#include "config/TypeCsvInstance.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/progress/BattleResult.h"
#include "net/requests/GameReply.h"
#include "proto/level.pb.h"

namespace Tolvane::Mirel::Data::NetIO {

using Field = NetMsgField;

Playmode::IPlayMode& FoughtBattle() {
  auto* mode = Playmode::PlayModeMngr::GetInstance().GetCurrPlayMode();
  if (!mode) throw std::logic_error("there is no battle to report");
  return *mode;
}

namespace {

std::string LevelAndEnd(bool isWin) { return fmt::format("{}_{}", FoughtBattle().GetInstanceID(), isWin); }

}  // namespace

// An empty reply is no result: taken as one, it would leave the player without stamina.
void SettlementRequest::Apply(const levelmod::BattleResult& reply) {
  Playmode::IPlayMode* mode = Playmode::PlayModeMngr::GetInstance().GetCurrPlayMode();
  if (!mode) return;
  mode->ParseBattleResult(reply.ByteSizeLong() == 0 ? nullptr : &reply);
}

// Reports with all that the server judges by

BattleReport::BattleReport(int code, bool isWin, int starNum, int64_t combatscore)
    : SettlementRequest(code, NetMsgType::progress), isWin_(isWin), starNum_(starNum), combatscore_(combatscore) {}

void BattleReport::AddArgumentsBeforeSend() {
  const Playmode::IPlayMode& battle = FoughtBattle();
  SettlementRequest::AddArgumentsBeforeSend();
  AddArgument(Field::chapid, battle.GetChapterID());
  AddArgument(Field::instid, battle.GetInstanceID());
  AddArgument(Field::pass, isWin_ ? "1" : "0");
  AddArgument(Field::cansweep, Level::BattleQuestManager::GetInstance().JudgeIfSwipeUnlocked(isWin_));
  AddArgument(Field::stars, starNum_);
  AddArgument(Field::combatscore, combatscore_);
  AddArgument(Field::svid, battle.GetSelectedSvCardIDArrCompactStr());
  AddDetails();
  BattleData::Instance().CombinDic(argumentDic);
}

void BattleReport::AddTimeAndHp(const char* hpWithoutHero) {
  const Ref<HeroEntity>& hero = HeroEntity::instance;
  AddArgument(Field::battletime, Level::BattleQuestManager::GetInstance().GetQuestRemainningTime());
  AddArgument(Field::hp, hero ? ArgumentText(hero->GetHPRate()) : hpWithoutHero);
}

std::string BattleReport::offlineValue() const { return LevelAndEnd(isWin_); }

PushStoryLineProgress::PushStoryLineProgress(bool isWin, int starNum, int64_t combatscore)
    : BattleReport(30051, isWin, starNum, combatscore) {}
PushDailyProgress::PushDailyProgress(bool isWin, int starNum, int64_t combatscore)
    : BattleReport(30052, isWin, starNum, combatscore) {}
PushActivityProgressLine::PushActivityProgressLine(bool isWin, int starNum, int64_t combatscore)
    : BattleReport(35062, isWin, starNum, combatscore) {}

PushWeaponDailyProgress::PushWeaponDailyProgress(bool isWin, int starNum, int64_t combatscore, std::string wantweapon)
    : BattleReport(30057, isWin, starNum, combatscore), wantweapon_(std::move(wantweapon)) {}
void PushWeaponDailyProgress::AddDetails() { AddArgument(Field::wantweapon, wantweapon_); }

// Short ones

PushGuideStoryProgress::PushGuideStoryProgress(bool isWin) : SettlementRequest(30054), isWin_(isWin) {}

void PushGuideStoryProgress::AddArgumentsBeforeSend() {
  const Playmode::IPlayMode& battle = FoughtBattle();
  SettlementRequest::AddArgumentsBeforeSend();
  AddArgument(Field::chapid, battle.GetChapterID());
  AddArgument(Field::instid, battle.GetInstanceID());
  AddArgument(Field::pass, isWin_ ? "1" : "0");
  AddArgument(Field::stars, "0");
  AddArgument(Field::svid, battle.GetSelectedSvCardIDArrCompactStr());
}

std::string PushGuideStoryProgress::offlineValue() const { return LevelAndEnd(isWin_); }

PushChallengeProgress::PushChallengeProgress() : SettlementRequest(30107) {}

void PushChallengeProgress::AddArgumentsBeforeSend() {
  const TypeCsvInstance* level = NeededRow(&ManagerCsv::GetInstance, FoughtBattle().GetInstanceID());
  SettlementRequest::AddArgumentsBeforeSend();
  AddArgument(Field::challengeid, level ? level->instance_restrict : 0);
}

std::string PushChallengeProgress::offlineValue() const { return std::to_string(FoughtBattle().GetInstanceID()); }

// After it

ChooseMaterials::ChooseMaterials() : GameRequest(35060, NetMsgType::progress) {}

void ChooseMaterials::OnReply(const levelmod::BattleResult& reply) {
  if (reply.has_oneofrandom()) {
    const int64_t item = reply.oneofrandom().id();
    if (auto* mode = Playmode::PlayModeMngr::GetInstance().GetCurrPlayMode())
      mode->GetBattleResult().currentRandomLootID = item;
    Entity::UserInfo::GetInstance().GetPackage().ChangeItemCount(item, 1);
  }
  OnSuccess();
}

}  // namespace Tolvane::Mirel::Data::NetIO
