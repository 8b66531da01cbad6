// Who leads in the expedition or in an activity.
#pragma once

namespace apmod {
class RankData;
}
namespace svmod {
class ServantInstanceProto;
class WeaponInstance;
}  // namespace svmod

namespace Tolvane::Mirel::Data::Entity {

struct RankInfo {
  int Ranking = 0;
  int64_t RoldID = 0;
  int Level = 0;
  int64_t HeadId = 0, HeadBgId = 0;  // icon and frame
  std::string Name;
  int Title = 0;
  int64_t Data = 0;  // what counts

  // The team: the lists run side by side.
  std::vector<std::shared_ptr<svmod::ServantInstanceProto>> ServantInstanceProto;
  std::vector<std::shared_ptr<svmod::WeaponInstance>> WeaponInstance;
  std::vector<bool> IsMercenary;
  float HP = 0;
  int BattleTime = 0;
  double CE = 0;  // its strength
};

struct RankLevelInfo {  // of one level
  int64_t LevelType = 0;
  int Rank = 0;
  int64_t Score = 0;
  int Section = 0;
};

struct RankData {
  // What the two have in common; of those in front the first hundred.
  static RankData Of(const apmod::RankData& data);
  void Reach(int64_t data, int64_t role);  // the player's own has changed, and with it his place and section

  std::vector<RankInfo> Top;
  int64_t Data = 0;  // the player's own, and his rank
  int Rank = 0;
  int64_t NextRankTime = 0;
  int RankType = 0, RankPage = 0;  // which ranking it is, and its page on the board
  int Section = 0;
  std::vector<int> DataArr;
  std::vector<RankLevelInfo> RankLevelInfos;
  int64_t BestScore = 0;
};

}  // namespace Tolvane::Mirel::Data::Entity
