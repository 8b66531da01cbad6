// The team that the team screen shows, with a variant for each kind of play mode.
#pragma once

#include <array>
#include <memory>
#include <vector>

#include "battle/levels/BasicPlayMode.h"
#include "battle/levels/modes/ChallengeData.h"

namespace Tolvane::Mirel::Data::Entity {
class ObservableServantWeapon;
class ObservableSingleServant;
}  // namespace Tolvane::Mirel::Data::Entity

namespace Tolvane {

class ServantPropertyInfo;

// A team has four places. The level's n trial servants take the first ones, and the player's pick j stands in place
// n + j. A record starts from the team that the play mode remembers. Of that it takes out, also there, who cannot be
// fielded any more; otherwise it writes nothing back.
class SelectCardsData {
 public:
  using Mode = Mirel::Playmode::BasicPlayMode;
  using Picks = Mode::Selection;
  using Servant = Mirel::Data::Entity::ObservableSingleServant;
  using Weapon = Mirel::Data::Entity::ObservableServantWeapon;
  using Mercenary = Mirel::Data::Entity::MercenaryServant;
  static constexpr int SelectCount = Mode::kTeamSize;
  static constexpr int kNoPick = -1;

  static std::unique_ptr<SelectCardsData> For(Mode& mode);  // the variant for its type
  virtual ~SelectCardsData() = default;

  // Places and picks
  int TrialCount() const { return static_cast<int>(restrictedServants.size()); }
  virtual int PickAt(int place) const;  // kNoPick where the level prescribes the servant
  int FindPick(int64_t servantID) const;
  int FindFreePick() const;  // skips locked places; kNoPick when the team is full
  void ClearPick(int pick);
  bool HasServant() const { return TrialCount() + PickCount() > 0; }
  bool IsFull() const;
  bool IsOtherServant() const;  // the player owns more servants than are picked
  bool IsRestrict() const { return IsRestrict(*currmode); }
  static bool IsRestrict(const Mode& mode);
  bool IsSpecialUpSv(int64_t _sid) const;

  virtual int GetFightingvalue() const;
  int GetSelectsHp() const;  // in the expedition

  // The player's records. Those that return a pointer return null when there is none.
  static Servant* GetObservableServant(int64_t _sid);  // only an owned one
  static const Mercenary* GetMercenary(int64_t _sid, int64_t _rid, int _Mode);
  static const Weapon* GetWeaponData(int64_t _sid, int64_t _wid);
  static const Mercenary* GetMercenaryWeaponData(int64_t _sid, int64_t _rid);  // hired for the current play mode
  static bool IsMyServantTeam(int64_t _sid);                                   // of the expedition
  static bool IsUsed(int64_t servantID);                                       // it has fought in the expedition

  bool showHp = false;
  bool showFighting = true;
  bool showProperty = false;
  bool showAdvance = false;
  bool showChallengeRemindText = false;
  Ref<Mode> currmode;
  Picks servants{}, weapons{}, rids{};  // a role id marks a mercenary
  std::vector<ServantDataOnChallleage> restrictedServants;
  std::vector<int64_t> specialUpSvLists;                            // favoured by the level's camp combat
  std::array<bool, SelectCount> canSelect{true, true, true, true};  // by place

 protected:
  explicit SelectCardsData(Mode& mode) : currmode(&mode) {}
  void GetSelectData();
  void ClearUnlessHired(int pick, int hireMode);
  void Dismiss(int pick);  // clears it for the play mode, too

 private:
  void AddRestrictedServants();
  void InitspecialUpSvLists();
  int PickCount() const;
  ServantPropertyInfo PropertiesOf(int pick) const;
};

class SelectNormalData : public SelectCardsData {
 public:
  explicit SelectNormalData(Mode& mode);

 private:
  void CheckObservableServantDatas();
};

class SelectActivityData : public SelectCardsData {
 public:
  explicit SelectActivityData(Mode& mode);

 private:
  void CheckActivityServantsData();
};

class SelectExpeditionData : public SelectCardsData {
 public:
  explicit SelectExpeditionData(Mode& mode);

  std::array<int, SelectCount> energys{};

 private:
  void CheckExpeditionServantsData();
};

// A challenge prescribes the whole team, so there is nothing to pick. Its score is computed unless the challenge has
// one.
class SelectChallengeData : public SelectCardsData {
 public:
  explicit SelectChallengeData(Mode& mode);
  int PickAt(int) const override { return kNoPick; }
  int GetFightingvalue() const override;

  std::vector<ServantDataOnChallleage> data;
  int fightingPower = 0;
};

class SelectDailyData : public SelectCardsData {
 public:
  explicit SelectDailyData(Mode& mode) : SelectCardsData(mode) {}
};

}  // namespace Tolvane
