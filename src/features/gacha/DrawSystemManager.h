// All draws of the lobby are made here, and the screens find here what the last one has brought.
#pragma once

#include "engine/viewmodel/View.h"
#include "features/lobby/LobbyController.h"
#include "model/bag/DrawResultData.h"
#include "model/bag/LootList.h"
#include "model/shop/DrawArgu.h"

namespace Tolvane::Mirel::Data::Entity {
class ObservableSingleItem;
class PropertyChangeedObservable;
}  // namespace Tolvane::Mirel::Data::Entity

namespace Tolvane {

// Each Draw ends with one DrawFinish, also if it is refused. Until then further ones are ignored.
class DrawSystemManagerViewModel : public engine::ViewModel {
 public:
  using LootObjects = Mirel::Data::Entity::LootObjects;
  static constexpr const char* kName = "DrawSystemManager";
  static constexpr int kDrawn = 0, kNotDrawn = -1;

  DrawSystemManagerViewModel();
  ~DrawSystemManagerViewModel() override;

  engine::Property<int> DrawType{this, "DrawType"};                      // as which the current or latest draw is paid
  engine::Property<int> DrawResult{this, "DrawResult"};                  // kNotDrawn until it has succeeded
  engine::Property<int> RemainFreeGoldTime{this, "RemainFreeGoldTime"};  // free single draws that are left today
  engine::Property<int> RemainFreeRMBTime{this, "RemainFreeRMBTime"};
  engine::Property<bool> HaveFreeDraw{this, "HaveFreeDraw"};   // one can be made now
  engine::Property<int> GiftCouponNum{this, "GiftCouponNum"};  // the items that pay for premium draws
  engine::Property<int64_t> ActID{this, "ActID"};              // the activity of the draw; 0: none

  // What the latest successful draw has brought, for the screens; the bag has it already
  engine::Collection<DrawResultData> DrawLoot{this, "DrawLoot"};
  engine::Collection<DrawResultData> ExtraWeapon{this, "ExtraWeapon"};
  std::unique_ptr<LootObjects> OriginalLoots;  // as the server sent it

  engine::Command<DrawArgu> Draw{this, "Draw"};
  engine::Command<> DrawFinish{this, "DrawFinish"};
};

// DrawCommands.cpp has the draw itself: the check, the request, the price and the loot.
class DrawSystemManagerController : public LobbyController<DrawSystemManagerViewModel> {
 public:
  using ViewModel = DrawSystemManagerViewModel;

 private:
  using Record = Mirel::Data::Entity::PropertyChangeedObservable;
  using StackPtr = std::shared_ptr<Mirel::Data::Entity::ObservableSingleItem>;

  void Wire(ViewModel& vm) override;
  void Initialize(ViewModel& vm) override;
  void UpdatePlayer(Record& player);
  void UpdateCanFreeDraw(Record&);
  void AddItem(const StackPtr& item);
  void UpdateItem(Record& item);
  void RemoveItem(const StackPtr& item);

  void Draw(ViewModel& vm, DrawArgu draw);
  void Send(const DrawArgu& draw);
  void SendForLesson();
  template <class Request>
  void Send(const std::shared_ptr<Request>& request, int drawType);  // as which it is paid
  void dealResult(int, const ViewModel::LootObjects& loots);
  void SuccessfulDraw();
  void Finish();
  void Pay();
  void PayItems(int64_t price, int64_t draws);
  void PayTicket(int64_t rolledID);

  int64_t giftCouponID_ = 0;  // the item that pays for premium draws
  bool isUnderWay_ = false;
  int64_t multiple_ = 1;  // of the activity's prices; it may close before the reply comes
};

class DrawSystemManagerViewBase : public engine::View<DrawSystemManagerViewModel> {
 public:
  void ExecuteDraw(const DrawArgu& draw) { Model().Draw(draw); }
  void ExecuteDrawFinish() { Model().DrawFinish(); }
};

// Sits on each screen that draws, and tells it of the end.
class DrawSystemManagerView : public DrawSystemManagerViewBase {
  void Bind(DrawSystemManagerViewModel& vm) override;
  void DrawFinishExecuted();
};

// Marks the main screen's draw button while a draw is free.
class DrawSystemHaveFreeDrawView : public DrawSystemManagerViewBase {
 public:
  Ref<SceneObject> drawIcon;  // the mark
  static void Describe(engine::TypeInfo<DrawSystemHaveFreeDrawView>& type) { FIELDS(drawIcon); }

 private:
  void Bind(DrawSystemManagerViewModel& vm) override;
};

}  // namespace Tolvane
