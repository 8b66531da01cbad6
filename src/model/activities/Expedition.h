// The player's expedition: a road of levels and chests.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "model/PropertyChangeedObservable.h"

namespace apmod {
class RankDatas;
}
namespace cscmod {
class CscInstance;
}

namespace Tolvane::Mirel::Data::Entity {

struct RankData;

struct ExpeditionServant {
  int64_t ServantCardID = 0;
  int64_t Energy = 0, Hp = 0;  // carried from level to level
};

struct ExpeditionNode {
  uint64_t InstanceID = 0;  // its level; 0: a chest
  int Level = 0;            // of its monsters
};

struct ExpeditonBoxData {  // a servant on the screen
  Ref<SceneObject> go;
  std::string ServantId, GoName;
  int hp = 0;
  float energy = 0;
};

// Tells of each of its values apart: whoever watches one is called with the signal of that.
class Expedition : public engine::Object {
 public:
  using Servants = std::vector<ExpeditionServant>;
  using Nodes = std::vector<ExpeditionNode>;
  using Ids = std::vector<int64_t>;
  using Action = PropertyChangeedObservable::Action;

  bool IsOpen() const { return isOpen_; }
  int Index() const { return index_; }            // where the player stands, from 1; -1: at the end
  int EnterCount() const { return enterCount_; }  // how often he may still begin anew
  int Hp() const { return hp_; }                  // the hero's
  Servants& ExpeditionServantInfo() { return expeditionServantInfo_; }
  Nodes& ExpeditionInfo() { return expeditionInfo_; }  // the road
  void SetIsOpen(bool value);
  void SetIndex(int value);
  void SetEnterCount(int value);
  void SetHp(int value);
  void SetExpeditionServantInfo(Servants value);
  void SetExpeditionInfo(Nodes value);

  // His party, by ids
  Ids ServantCardIDGroup, MercenaryCardIDGroup, FashionCardIDs;

  const ExpeditionNode* GetExpeditionNode(uint64_t ID) const;  // null: not on the road
  std::string GetCurrentLevelID() const;                       // "": none

  // Changes
  void UpdateExpeditionByProtoBuf(const cscmod::CscInstance& cscInfo);
  void UpdateExpedition(Nodes ExpeditionInfo, Servants ExpeditionServantInfo, int Index, int EnterCount, int hp,
                        Ids ServantCardIDGroup, Ids MercenaryCardIDGroup, Ids fashions);
  void UpdateExpeditionServantInfo(const ExpeditionServant& expeditionServant);
  void MoveIndexToNext();         // tells nobody
  void Reset2InitWithoutNodes();  // the same road again

  // Rankings, by their type
  using RankPtr = std::shared_ptr<RankData>;
  const std::vector<RankPtr>& GetRankData() const { return rankDatas_; }
  RankPtr GetRankDataByType(int type) const;  // null: none
  void SetRankDatas(const apmod::RankDatas& rawData);

  // Each until its owner goes, or without one the player's record
  void SubscribeIsOpenChange(Action action, engine::BindingOwner* owner = nullptr);
  void SubscribeIndexChange(Action action, engine::BindingOwner* owner = nullptr);
  void SubscribeEnterCountChange(Action action, engine::BindingOwner* owner = nullptr);
  void SubscribeHPChange(Action action, engine::BindingOwner* owner = nullptr);
  void SubscribeExpeditionServantChange(Action action, engine::BindingOwner* owner = nullptr);
  void SubscribeExpeditionInfoChange(Action action, engine::BindingOwner* owner = nullptr);

  static void Describe(engine::TypeInfo<Expedition>& type);

 private:
  bool isOpen_ = false;
  int index_ = 0, enterCount_ = 0, hp_ = 0;
  Servants expeditionServantInfo_;
  Nodes expeditionInfo_;
  std::vector<RankPtr> rankDatas_;
  PropertyChangeedObservable isOpenChange_, indexChange_, enterCountChange_, HPChange_, expeditionServantChange_,
      expeditionInfoChange_;
};

struct ExpeditionInfoHelper {
  static constexpr int chestPerCoreLevelNum = 4;  // every fourth point is a chest

  // What the player can do where he stands: 0 open a chest, 2 fight, 1 nothing yet, 3 nothing any more.
  static int AlowFight();
};

}  // namespace Tolvane::Mirel::Data::Entity
