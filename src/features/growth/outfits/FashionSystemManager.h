// The outfits of the lead character.
#pragma once

#include "engine/viewmodel/View.h"
#include "features/lobby/LobbyController.h"
#include "model/NotifyingRecord.h"

namespace Tolvane {

class FashionInfo : public NotifyingRecord {
 public:
  explicit FashionInfo(int64_t id);  // 0: no outfit

  NOTIFYING(int64_t, ID);
  NOTIFYING(int64_t, Name);  // both are ids of texts
  NOTIFYING(int64_t, Description);
  NOTIFYING(int, Serial);
};

class FashionSystemManagerViewModel : public engine::ViewModel {
 public:
  using FashionPtr = std::shared_ptr<FashionInfo>;
  static constexpr const char* kName = "FashionSystemManager";

  engine::Property<FashionPtr> CurrentFashion{this, "CurrentFashion"};
  engine::Collection<FashionPtr> Fashions{this, "Fashions"};  // the owned ones, oldest first
  bool Owns(int64_t id) const;

  engine::Command<int64_t> SelectFashion{this, "SelectFashion"};
  engine::Command<int64_t> BuyFashion{this, "BuyFashion"};  // with coupons
};

class FashionSystemManagerController : public LobbyController<FashionSystemManagerViewModel> {
 public:
  using ViewModel = FashionSystemManagerViewModel;

 private:
  void Wire(ViewModel& vm) override;
  void Initialize(ViewModel& vm) override;
  void SelectFashion(ViewModel& vm, int64_t id);
  void BuyFashion(ViewModel& vm, int64_t id);
};

class FashionSystemManagerViewBase : public engine::View<FashionSystemManagerViewModel> {
 public:
  void ExecuteSelectFashion(int64_t id) { Model().SelectFashion(id); }
  void ExecuteBuyFashion(int64_t id) { Model().BuyFashion(id); }
};

// Sits on the outfit panels. An outfit may add to the team's strength, which the team screen shows.
class FashionForBattleView : public FashionSystemManagerViewBase {
  void Bind(FashionSystemManagerViewModel& vm) override;
};

class FashionForMainUIView : public FashionSystemManagerViewBase {};

}  // namespace Tolvane
