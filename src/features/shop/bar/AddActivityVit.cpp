#include "features/shop/bar/AddActivityVit.h"

#include "config/ManagerCsv.h"
#include "config/TypeCsvItem.h"
#include "core/UtilLog.h"
#include "engine/ui/Grid.h"
#include "features/shop/bar/ResBarPanelController.h"
#include "features/shop/bar/ResBarViews.h"
#include "model/GameDataHelper.h"
#include "model/GameState.h"
#include "model/bag/LotteryLootData.h"
#include "model/bag/ObservableSingleItem.h"
#include "model/player/ObservablePlayer.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/buttons/PressButtons.h"
#include "ui/items/LotteryLoot.h"

namespace Tolvane {

using namespace ScreenTools;
using Mirel::Data::Entity::GameDataHelper;
using Mirel::View::Panel::ResBarPanelController;

void AddActivityVit::Awake() {
  UIPanelBase::Awake();
  OnClick(closeBtn, {this, &AddActivityVit::Leave});
}

void AddActivityVit::Init() {
  argu_ = {};
  value_ = CurrentPlayer().ActivityStamina();
  SetText(vitValue, Grouped(value_));
  OpenPanel(nullptr);
  const auto items = GameDataHelper::GetInstance().GetAllSpStaminaItems();
  const auto cells = itemTable->Owner()->Children();
  for (int i = 0; i < std::ssize(cells); ++i) {
    Show(cells[i], i < std::ssize(items));
    if (i >= std::ssize(items)) continue;
    const int count = items[i]->Num();
    cells[i]->Get<ActivityVitItem>()->UpdateItem(
        std::make_shared<LotteryLootData>(items[i]->ID(), GlobalEnum::ResType::Item, count, count, false));
  }
  itemTable->Reposition();
  SetRemindText();
}

void AddActivityVit::Use(int64_t item, int count, int stamina) {
  value_ += count * stamina;
  SetText(vitValue, Grouped(value_));
  argu_.Add(item, count);
  itemTable->RepositionNextUpdate();
  SetRemindText();
}

void AddActivityVit::SetRemindText() {
  Show(remindText, std::ranges::none_of(itemTable->Owner()->Children(), &SceneObject::ActiveSelf));
}

void AddActivityVit::UseItem() {
  if (argu_.Arugs.empty()) return;
  ResBarPanelController::current->Owner()->Get<UseSpStaminaItemView>()->ExecuteUseSpStamina(std::exchange(argu_, {}));
}

void AddActivityVit::Leave() {
  UseItem();
  ClosePanel({});
}

void AddActivityVit::Describe(engine::TypeInfo<AddActivityVit>& type) {
  FIELDS(itemTable, vitValue, remindText, closeBtn);
}

// A cell

void ActivityVitItem::Awake() {
  btn->OnClickEvent = {this, &ActivityVitItem::Click};
  btn->OnTickEvent = {this, &ActivityVitItem::LongPress};
}

namespace {

int StaminaOf(int64_t item) {
  const TypeCsvItem* row = GameTables().GetItem(item);
  return row ? row->act_stamina : 0;
}

}  // namespace

void ActivityVitItem::UpdateItem(std::shared_ptr<LotteryLootData> shown) {
  data_ = std::move(shown);
  Show(Owner(), data_->rawNum > 0);
  SetText(text, fmt::format("+{}", StaminaOf(data_->rawID)));
  if (!spriteEX_) {
    constexpr float kScale = 0.74f;
    spriteEX_ = Mirel::View::Panel::UIPanelBase::Create(data_, kScale, place, AssetsType::UIPrefab)
                    .As<Mirel::View::Panel::LotteryLoot>();
    Hide(spriteEX_->mainItemBtnEx);  // it would lie above this one
  }
  spriteEX_->SetData(data_);
}

void ActivityVitItem::Use(int count) {
  const int used = std::min(count, data_->rawNum);
  if (used < 1) return;
  data_->rawNum -= used;
  data_->rawValue = data_->rawNum;
  UtilLog::Log("点击使用：当前数量{}", data_->rawNum);
  UpdateItem(data_);
  ResBarPanelController::current->addActivityVit->Use(data_->rawID, used, StaminaOf(data_->rawID));
}

void ActivityVitItem::Describe(engine::TypeInfo<ActivityVitItem>& type) { FIELDS(place, btn, text); }

}  // namespace Tolvane
