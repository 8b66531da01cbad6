#include "core/GUtilTime.h"
#include "engine/base/DateTime.h"
#include "features/shop/bar/ResBarPanelController.h"
#include "tour/Tour.h"
#include "ui/items/ItemStage.h"
#include "ui/items/LotteryLoot.h"

namespace Tolvane::Touring {
namespace {

using namespace Mirel::View::Panel;

void ShowFestivalBar(Player& player) {
  using enum GlobalEnum::ResouceType;
  ResBarPanelController::current->SetResouce({ActivityStamina, ActivitySpeedUp, ActivityCurrency, ActivityCurrency2});
  player.Wait(0.5f);
}

void WaitForSupper(Player& player) {
  constexpr int kHour = 18;
  GUtilTime::SetServerTime(GUtilTime::serverTime() + (kHour - GUtilTime::serverTimeLocalTime().Hour()) * 3600);
  player.Wait(1.5f);
}

void HoldExperience(Player& player) {
  const Ref<SceneObject> stage = AddStage();
  AddCell<LotteryLoot>(stage, LotteryLootData(ResType::RoleExp, 50));
  player.Wait(0.2f);
  player.FingerDown({667, 375});
  player.Wait(0.5f);
}

const Tour kBar({
    {"Stamina", From::Lobby, {Tap("Bag"), Tap("Stamina/plus")}, {"AddVit"}},
    {"StaminaOfMeal", From::Lobby, {&WaitForSupper, Tap("Bag"), Tap("Stamina/plus")}, {"AddVit"}},
    {"StaminaTime", From::Lobby, {Tap("Bag"), Tap("Stamina/touch")}, {"PackagePanelController"}},
    {"BarOfFestival", From::Lobby, {Tap("Bag"), &ShowFestivalBar}, {"PackagePanelController"}},
    {"StaminaOfFestival", From::Lobby, {Tap("Bag"), &ShowFestivalBar, Tap("ActivityStamina/plus")}, {"AddActivityVit"}},
    {"ExperienceTip", From::Lobby, {&HoldExperience}, {"RoleExpTips"}, {}},
});

}  // namespace
}  // namespace Tolvane::Touring
