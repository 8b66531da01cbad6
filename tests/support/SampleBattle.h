// Whole battles on the shipped content and the canned replies, from the fight button back to the lobby.
#pragma once

#include <deque>
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "battle/levels/BasicPlayMode.h"
#include "support/SampleSession.h"

namespace Tolvane {

namespace unit {
class MonsterEntity;
}

//   SampleBattle battle;
//   battle.Refuse(SampleBattle::kSettle);  // optional, like UseLevel
//   battle.Start();                        // until core combat
//   battle.Win();
//   ASSERT_TRUE(battle.ReachLobby());
//
// For another mode, call Choose with it before Start.
class SampleBattle : public SampleSession {
 public:
  using Mode = Mirel::Playmode::BasicPlayMode;
  using State = Mirel::Playmode::PlayModeState;
  using Monsters = std::vector<Ref<unit::MonsterEntity>>;
  using Arguments = std::map<std::string, std::string>;

  static constexpr int64_t kLevel = 3110002002;         // a story level that is open and not yet cleared
  static constexpr int64_t kProtectLevel = 3110002003;  // the next one, which asks to protect somebody
  static constexpr int64_t kServant = 1001;
  static constexpr int kStart = 30058, kRestart = 30059, kMonsters = 30102, kLevelFile = 30104,
                       kSettle = 30051;  // request codes

  SampleBattle();  // in the lobby, with the role's servants, bag and progress

  // The server. Each of these holds for the next request of that code; all others get their canned reply.
  void Refuse(int code);
  void Answer(int code, std::string reply);
  void Ignore(int code);   // three times, and the player has it sent again each time
  void Hold(int code);     // until it is sent again, like the others that are under way
  void TimeOut(int code);  // the same, and the player is told so at once
  static OrderedMap<int64_t, Mode::Request> LoseReplies();  // to all that is under way, which it returns
  void UseLevel(std::string json) { Answer(kLevelFile, std::move(json)); }
  std::vector<Arguments> Sent(int code) const;

  // The road
  Mode& Choose(Mode& mode, std::vector<int64_t> servants = {kServant});  // up to the team screen
  Mode& ChooseStory(int64_t level = kLevel);
  Mode& mode() const;
  void Start();       // presses the fight button and steps until core combat; chooses the story level if need be
  void Restart();     // steps until the new run's core combat
  void Win();         // clears zone after zone
  bool ReachLobby();  // leaves the settlement screen, if one comes

  // The fight
  void EnterZone(int zoneIdx);  // puts the hero into the zone's trigger
  Monsters Enemies() const;     // the living ones, oldest first
  std::vector<std::string> EnemyNames() const;
  Ref<unit::MonsterEntity> Find(const std::string& givenName) const;  // a living monster or NPC
  void Kill(const std::string& givenName);
  void KillEnemies();
  bool isPeaceful = true;  // monsters stand still, and die only by Kill

  // Time. Only these steps let the server above act.
  void Steps(int count);
  void Wait(float seconds);
  bool StepUntil(const std::function<bool()>& condition, float seconds = 30);
  bool StepUntil(State state, float seconds = 30);

 private:
  using Treatment = std::function<void(Mirel::Data::NetIO::NetMsgBase&)>;
  void Serve();
  void KeepThePeace() const;

  std::map<int, std::deque<Treatment>> treatments_;
  std::map<int64_t, std::pair<int, Arguments>> sent_;  // code and arguments, by request id
};

}  // namespace Tolvane
