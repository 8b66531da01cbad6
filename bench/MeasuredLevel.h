// A level in the sample garden that takes the whole road of a load-in, but asks no server.
#pragma once

#include <nlohmann/json.hpp>

#include "app/Game.h"
#include "battle/levels/PlayModeMngr.h"
#include "battle/levels/modes/StoryModes.h"
#include "battle/levels/runtime/BattleFieldManager.h"
#include "battle/levels/runtime/BattlePlayerSettingManager.h"
#include "battle/levels/runtime/LevelEvents.h"
#include "battle/levels/runtime/MonsterManager.h"
#include "battle/units/EntityPool.h"
#include "core/GameApp.h"
#include "engine/app/World.h"
#include "engine/data/Json.h"

namespace Tolvane {

class MeasuredLevel {
 public:
  using State = Mirel::Playmode::PlayModeState;
  static constexpr int kFirstMob = 43;  // the monster of the field of sixty; further kinds follow it

  struct Mode : Mirel::Playmode::StoryLineMode {
    using StoryLineMode::RestartProcess;

    void HandleFillServantsData() override {
      const Mirel::Level::BattlePlayerSettingManager::SvUIInfo team[] = {
          {1001, 2001}, {1002, 2201}, {1003, 2301}, {1001, 2102}};
      mc.playerSettingMngr.SetAllServants(team);
    }
    engine::Routine HandleLoadInNetMsg() override {
      storeRecords();
      ParseInstanceSettingData(levelFile);
      co_await engine::NextFrame();
    }

    std::string levelFile;
    void (*storeRecords)() = nullptr;
  };

  static const char* TemplateOf(int kind) {
    constexpr const char* kTemplates[] = {"mob_slime", "mob_bat", "mob_warden"};
    return kTemplates[kind % std::size(kTemplates)];
  }

  // One zone with waves of these sizes. The second wave comes after five seconds; the others wait for kills.
  static std::string File(const std::vector<int>& waveSizes, int kinds) {
    engine::Json level = engine::MustParseJson(kFrame);
    engine::Json& waves = level["EnemyLayer"]["areas"][0]["zones"][0]["waves"];
    int placed = 0;
    for (int size : waveSizes) {
      engine::Json wave = {{"NextWaveTriggers", engine::MustParseJson(waves.empty() ? kSoon : kAfterKills)}};
      for (int i = 0; i < size; ++i, ++placed) wave["monsters"].push_back(Placement(placed, placed % kinds));
      waves.push_back(std::move(wave));
    }
    return level.dump(2);
  }

  MeasuredLevel(std::string levelFile, void (*storeRecords)(), engine::WorldOptions options = {}) {
    RegisterTypes(engine::TypeRegistry::Instance());
    world_.emplace(options);
    SceneObject::Create("GameApp")->Add<GameApp>();
    mode = std::make_shared<Mode>();
    mode->levelFile = std::move(levelFile);
    mode->storeRecords = storeRecords;
    mode->Renew(0);
    Mirel::Playmode::PlayModeMngr::GetInstance().currPlayMode = mode;
  }

  void EnterFight() {
    mode->OnLoadInBegin();
    while (IsLoading() || mode->GetState() == State::PreCombat) Step();
    if (!IsFighting()) throw std::runtime_error("the level does not load");
    Framework::Event::EventEngine::FireEvent(Mirel::Level::Event::PlayerEnterZoneEvent(0, 0));
  }

  void Step(bool draws = false) { world_->Step(1 / 30.0, draws); }
  bool IsLoading() const { return mode->GetState() == State::LoadIn; }
  bool IsFighting() const { return mode->GetState() == State::CoreCombat; }
  Mirel::Level::ZoneState& Zone() const { return *Mirel::Level::BattleFieldManager::GetInstance().FindZone(0, 0); }

  std::shared_ptr<Mode> mode;

 private:
  static constexpr const char* kFrame = R"({
    "QuestInfo": {
      "Triggers": [{"type": "AllZoneClear"}, {"type": "HeroPerish"}, {"type": "TimeLimit", "param": ["600"]}],
      "WinJudgement": [0, -1, -1, -1, -1, -1, -1, -1, -1], "LoseJudgement": [1, -1, -1, 2, -1, -1, -1, -1, -1]},
    "MapInfo": {"sceneName": "level_garden"},
    "EnemyLayer": {"areas": [{"zones": [{"entryPR": [-14, 0, 0, 90], "waves": [],
      "walls": [{"name": "Wall_0_0", "opName": "barrier", "PRS": [-7, 0, 90, 1]}]}]}]}})";
  static constexpr const char* kSoon = R"([{"type": "TimeLimit", "param": "5"}])";
  static constexpr const char* kAfterKills =
      R"([{"type": "WaveClear"}, {"type": "KillCount", "param": "5"}, {"type": "WaveHP", "param": "0.1"}])";

  // On a sunflower's spiral that fills the western plaza with every sixty.
  static engine::Json Placement(int index, int kind) {
    constexpr double kPlazaX = -14, kRadius = 5.5, kGoldenAngle = 2.399963;
    const double distance = kRadius * std::sqrt((index % 60 + 1) / 60.0);
    const double angle = index * kGoldenAngle;
    return {{"name", fmt::format("Monster {}", index)},
            {"opName", TemplateOf(kind)},
            {"givenName", ""},
            {"statID", fmt::format("{}-1-1", kFirstMob + kind)},
            {"groupID", 100},
            {"appearType", 1},
            {"PRS", {kPlazaX + distance * std::sin(angle), distance * std::cos(angle), 0, 1}},
            {"ai_config", {{"taunt_list_index", -1}, {"can_be_taunt", true}, {"follow_target", ""}}}};
  }

  std::optional<engine::World> world_;
};

}  // namespace Tolvane
