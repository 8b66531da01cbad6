#include "support/SampleBattle.h"

#include <gtest/gtest.h>

#include "assets/AssetsManager.h"
#include "battle/levels/PlayModeMngr.h"
#include "battle/levels/model/LevelCfg.h"
#include "battle/levels/modes/StoryModes.h"
#include "battle/levels/runtime/BattleFieldManager.h"
#include "battle/results/SettlementUI.h"
#include "battle/units/EntityPool.h"
#include "battle/units/MonsterEntity.h"
#include "battle/units/hero/HeroEntity.h"
#include "config/ManagerOfflineIO.h"
#include "core/GameApp.h"
#include "engine/files/Files.h"
#include "net/NetIOErrorCode.h"
#include "net/NetworkAlertUI.h"
#include "net/ProtocolManager.h"
#include "net/requests/BagRequests.h"
#include "net/requests/ProgressRequests.h"
#include "net/requests/ServantRequests.h"
#include "ui/framework/NetworkWatingBoxBase.h"
#include "ui/framework/PreLoadingComp.h"

namespace Tolvane {
namespace {

using namespace Mirel::Data::NetIO;
using Mirel::Level::BattleFieldManager;
using Mirel::Playmode::PlayModeMngr;

constexpr int kStepsPerSecond = 30;
constexpr const char* kLobby = "MainRework";

// The level of the other chapters, with a few weak monsters that tests can count. The level's own is made to be played.
std::string PlainLevel() { return *engine::Files::Read(ManagerOfflineIO::url() + "/GetMobJsonLogic.json"); }

}  // namespace

SampleBattle::SampleBattle() {
  SceneObject::Create("GameApp")->Add<GameApp>();
  AssetsManager::LoadScene(kLobby);
  Fetch({std::make_shared<BackpackGetAllItemsLogic>(), std::make_shared<BackpackGetAllEquipsLogic>(),
         std::make_shared<GetServantListLogic>(), std::make_shared<UserAllProgressLogic>()});
}

// The server

void SampleBattle::Refuse(int code) {
  treatments_[code].push_back([](NetMsgBase& request) { request.OnInternalError(NetIOErrorCode::E999999); });
}

void SampleBattle::Answer(int code, std::string reply) {
  treatments_[code].push_back([reply](NetMsgBase& request) { request.OnData(reply, "", "", "gameSvr"); });
}

void SampleBattle::Ignore(int code) {
  treatments_[code].push_back([](NetMsgBase& request) {
    for (int time = 0; time < 3; ++time) {
      request.OnTimeOut({});
      EXPECT_TRUE(NetworkAlertUI::CheckIsBlockIngUser()) << "the player can have it sent again";
      NetworkAlertUI::GetBox()->OnClickResendMsg();
    }
  });
}

void SampleBattle::Hold(int code) {
  treatments_[code].push_back([](NetMsgBase&) { LoseReplies(); });
}

void SampleBattle::TimeOut(int code) {
  treatments_[code].push_back([](NetMsgBase& request) {
    request.OnTimeOut({});
    LoseReplies();
  });
}

// The requests stay in the pool, and can be sent again.
OrderedMap<int64_t, SampleBattle::Mode::Request> SampleBattle::LoseReplies() {
  ProtocolManager& manager = ProtocolManager::GetInstance();
  const auto pending = manager.MsgPool;
  manager.DisposeAll();
  manager.MsgPool = pending;
  return pending;
}

// Canned replies take a few steps, so a request can be dealt with before its own arrives.
void SampleBattle::Serve() {
  std::vector<ProtocolManager::Request> fresh;
  for (const auto& [id, request] : ProtocolManager::GetInstance().MsgPool) {
    if (!sent_.contains(id)) fresh.push_back(request);
  }
  for (const auto& request : fresh) {
    auto& [code, arguments] = sent_[request->MsgID];
    code = request->code;
    for (const auto& [name, value] : request->argumentDic) arguments[name] = value.value_or("");

    std::deque<Treatment>& waiting = treatments_[code];
    if (waiting.empty() && code == kLevelFile && arguments.at("instanceid") == std::to_string(kLevel))
      UseLevel(PlainLevel());
    if (waiting.empty()) continue;
    const Treatment treat = std::move(waiting.front());
    waiting.pop_front();
    treat(*request);
  }
}

std::vector<SampleBattle::Arguments> SampleBattle::Sent(int code) const {
  std::vector<Arguments> found;
  for (const auto& [id, request] : sent_) {
    if (request.first == code) found.push_back(request.second);
  }
  return found;
}

// The road

SampleBattle::Mode& SampleBattle::Choose(Mode& mode, std::vector<int64_t> servants) {
  mode.OnShowDetailBegin();
  mode.OnSelectCardBegin();
  mode.SelectCards(servants, {});
  return mode;
}

SampleBattle::Mode& SampleBattle::ChooseStory(int64_t level) {
  return Choose(PlayModeMngr::GetInstance().GetNewStoryLine(level));
}

SampleBattle::Mode& SampleBattle::mode() const { return dynamic_cast<Mode&>(*PlayModeMngr::CurrentMode()); }

void SampleBattle::Start() {
  if (!PlayModeMngr::CurrentMode() || mode().GetState() != State::SelectCard) ChooseStory();
  mode().OnTryStartBegin();
  if (!StepUntil(State::CoreCombat)) throw std::runtime_error("the battle does not start");
}

void SampleBattle::Restart() {
  mode().OnCombatRestart();
  if (!StepUntil(State::PreCombat) || !StepUntil(State::CoreCombat)) throw std::runtime_error("it does not restart");
}

void SampleBattle::Win() {
  const int zones = static_cast<int>(BattleFieldManager::GetInstance().GetZonePool().at(0).size());
  for (int zoneIdx = 0; zoneIdx < zones; ++zoneIdx) {
    EnterZone(zoneIdx);
    const Ref<Mirel::Level::ZoneState> zone = BattleFieldManager::GetInstance().FindZone(0, zoneIdx);
    EXPECT_TRUE(StepUntil([&] {
      KillEnemies();
      return !zone->IsInBattler();
    })) << "zone "
        << zoneIdx << " is not cleared";
  }
  EXPECT_EQ(mode().GetState(), State::PostCombatWin);
}

bool SampleBattle::ReachLobby() {
  return StepUntil([] {
    // The settlement screen waits for the player; its own tests press the buttons.
    if (const auto settlement = engine::FindFirst<Mirel::View::Panel::SettlementUI>();
        settlement && ProtocolManager::GetInstance().MsgPool.empty() && !PreLoadingComp::GetInstance())
      settlement->EndGame();
    return !PlayModeMngr::IsPlayModeInCoreCombat() && engine::Scenes::Active() == kLobby &&
           !PreLoadingComp::GetInstance();
  });
}

// The fight

void SampleBattle::EnterZone(int zoneIdx) {
  const Ref<SceneObject> trigger = engine::Find(Mirel::NameUtil::CombineDefaultTriggerName(0, zoneIdx));
  if (!trigger) throw std::runtime_error("the zone has no armed trigger");
  HeroEntity::instance->Owner()->SetPosition(trigger->Position());
  EXPECT_TRUE(StepUntil([&] { return !trigger->ActiveSelf(); }, 1)) << "zone " << zoneIdx << " is not entered";
}

SampleBattle::Monsters SampleBattle::Enemies() const {
  Monsters enemies = EntityPool::GetInstance().GetAllEnemies();
  std::erase_if(enemies, [](const auto& enemy) { return !enemy || enemy->isDead(); });
  std::ranges::reverse(enemies);
  return enemies;
}

std::vector<std::string> SampleBattle::EnemyNames() const {
  std::vector<std::string> names;
  for (const auto& enemy : Enemies()) names.push_back(enemy->bornInfo.givenName);
  return names;
}

Ref<unit::MonsterEntity> SampleBattle::Find(const std::string& givenName) const {
  for (const auto& monster : EntityPool::GetInstance().GetAllMonsterEntity()) {
    if (monster && !monster->isDead() && monster->bornInfo.givenName == givenName) return monster;
  }
  return nullptr;
}

void SampleBattle::Kill(const std::string& givenName) { Find(givenName)->ExecKillMe(); }

void SampleBattle::KillEnemies() {
  for (const auto& enemy : Enemies()) enemy->ExecKillMe();
}

// Time

// The hero turns to its enemies by itself, so they must also outlast its blows.
void SampleBattle::KeepThePeace() const {
  EntityPool::GetInstance().StopAllEntityAIs();
  for (const auto& enemy : Enemies()) enemy->SetCanNotDieFlag(true);
}

void SampleBattle::Steps(int count) {
  for (int step = 0; step < count; ++step) {
    Serve();
    if (isPeaceful) KeepThePeace();
    world.Steps(1);
  }
}

void SampleBattle::Wait(float seconds) { Steps(engine::RoundEven(seconds * kStepsPerSecond)); }

bool SampleBattle::StepUntil(const std::function<bool()>& condition, float seconds) {
  for (int left = engine::RoundEven(seconds * kStepsPerSecond); !condition(); --left) {
    if (left == 0) return false;
    Steps(1);
  }
  return true;
}

bool SampleBattle::StepUntil(State state, float seconds) {
  return StepUntil([&] { return mode().GetState() == state; }, seconds);
}

}  // namespace Tolvane
