// What the next star of the servant that the player looks at takes.
#pragma once

#include "engine/viewmodel/View.h"
#include "features/growth/elements/NeedLoot.h"
#include "features/lobby/LobbyController.h"

namespace Tolvane::Mirel::Data::Entity {
class ObservableSingleItem;
class PropertyChangeedObservable;
}  // namespace Tolvane::Mirel::Data::Entity

namespace Tolvane {

class CurrentServantStarInfoViewModel : public engine::ViewModel {
 public:
  static constexpr const char* kName = "CurrentServantStarInfo";

  engine::Property<int64_t> StarInfoID{this, "StarInfoID"};  // the row of star n is StarInfoID * 100 + n
  engine::Property<std::shared_ptr<NeedLoot>> NeedItem{this, "NeedItem"};
  engine::Property<int> ItemNum{this, "ItemNum"};  // how many of it the bag holds
  engine::Property<int> StarLevel{this, "StarLevel"};
  engine::Property<int> Cost{this, "Cost"};  // in gold

  engine::Command<int> AddStarPoint{this, "AddStarPoint"};  // has no effect
  engine::Command<> AddStartLv{this, "AddStartLv"};         // the next star, if the rule allows it
};

class CurrentServantStarInfoController : public LobbyController<CurrentServantStarInfoViewModel> {
 public:
  using ViewModel = CurrentServantStarInfoViewModel;

 private:
  using Record = Mirel::Data::Entity::PropertyChangeedObservable;
  using Stack = std::shared_ptr<Mirel::Data::Entity::ObservableSingleItem>;

  void Wire(ViewModel& vm) override;
  void Initialize(ViewModel& vm) override;

  void ServantCardIDChange(int64_t) { UpdateStarLv(); }
  void ServantStarChange(int) { UpdateStarLv(); }
  void UpdateStarLv();
  void AddItem(const Stack& item);
  void UpdateItem(Record& item);
  void RemoveItem(const Stack& item);
  void ShowHeld(int64_t item, int num);
  void AddStartLv(ViewModel& vm);
};

class CurrentServantStarInfoViewBase : public engine::View<CurrentServantStarInfoViewModel> {
 public:
  void ExecuteAddStartLv() { Model().AddStartLv(); }
  void ExecuteAddStarPoint(int points) { Model().AddStarPoint(points); }
};

// On the star page, whose pieces may come while it is open.
class CurrentServantStarInfoView : public CurrentServantStarInfoViewBase {
  void Bind(CurrentServantStarInfoViewModel& vm) override;
};

}  // namespace Tolvane
