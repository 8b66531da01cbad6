// Requests that report how a battle ended.
#pragma once

#include "net/requests/GameRequest.h"

namespace levelmod {
class BattleResult;
}
namespace Tolvane::Mirel::Playmode {
class IPlayMode;
}

namespace Tolvane::Mirel::Data::NetIO {

// The battle that a report is about. It throws without one: nobody else reports.
Playmode::IPlayMode& FoughtBattle();

// Of the battle that the current play mode fights; the play mode gets the answer.
class SettlementRequest : public GameRequest<levelmod::BattleResult> {
 protected:
  using GameRequest::GameRequest;

 private:
  void Apply(const levelmod::BattleResult& reply) override;
};

// With what the battle was like, up to the moment of sending.
class BattleReport : public SettlementRequest {
 public:
  void AddArgumentsBeforeSend() override;
  std::string offlineValue() const override;  // the level and the end: "50301_true"

 protected:
  BattleReport(int code, bool isWin, int starNum, int64_t combatscore);
  virtual void AddDetails() = 0;
  void AddTimeAndHp(const char* hpWithoutHero);

 private:
  const bool isWin_;
  const int starNum_;
  const int64_t combatscore_;  // of the team
};

class PushStoryLineProgress : public BattleReport {
 public:
  PushStoryLineProgress(bool isWin, int starNum, int64_t combatscore);

 private:
  void AddDetails() override { AddTimeAndHp("0"); }
};
class PushDailyProgress : public BattleReport {
 public:
  PushDailyProgress(bool isWin, int starNum, int64_t combatscore);

 private:
  void AddDetails() override { AddTimeAndHp("0.75"); }
};
class PushActivityProgressLine : public BattleReport {
 public:
  PushActivityProgressLine(bool isWin, int starNum, int64_t combatscore);

 private:
  void AddDetails() override { AddTimeAndHp("0.75"); }
};
class PushWeaponDailyProgress : public BattleReport {
 public:
  PushWeaponDailyProgress(bool isWin, int starNum, int64_t combatscore, std::string wantweapon);

 private:
  void AddDetails() override;

  const std::string wantweapon_;  // which the material is to be for
};

// A battle of the tutorial
class PushGuideStoryProgress : public SettlementRequest {
 public:
  explicit PushGuideStoryProgress(bool isWin);
  void AddArgumentsBeforeSend() override;
  std::string offlineValue() const override;  // as of a BattleReport

 private:
  const bool isWin_;
};

// A challenge that was won
class PushChallengeProgress : public SettlementRequest {
 public:
  PushChallengeProgress();
  void AddArgumentsBeforeSend() override;
  std::string offlineValue() const override;
};

// Takes one of the materials that a level offers; the sender has paid.
class ChooseMaterials : public GameRequest<levelmod::BattleResult> {
 public:
  ChooseMaterials();

 private:
  void OnReply(const levelmod::BattleResult& reply) override;
};

}  // namespace Tolvane::Mirel::Data::NetIO
