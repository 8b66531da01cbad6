#include "ui/items/PlayerIcons.h"

#include "config/NeededRow.h"
#include "config/TypeCsvHead.h"
#include "config/TypeCsvHeadBox.h"
#include "model/GameState.h"
#include "model/player/ObservablePlayer.h"
#include "model/player/ProtocolConstant.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"

namespace Tolvane {
namespace {

using namespace ScreenTools;

constexpr Vec2 kRidBackgroundPosition{0, -8};

}  // namespace

void UserIconPrefab::Awake() {
  if (Btn) Btn->onClick.Add({this, &UserIconPrefab::OnClick});
}

void UserIconPrefab::OnClick() {
  const Function handler = BtnClick;  // it may call SetInfo, which clears the field
  handler();
}

void UserIconPrefab::SetInfo() { SetInfo(CurrentPlayer().CurHead(), CurrentPlayer().CurHeadBox()); }

void UserIconPrefab::SetInfo(int64_t head, int64_t headBox) {
  BtnClick = nullptr;
  const TypeCsvHead* portrait = NeededRow(&ManagerCsv::GetHead, head);
  const TypeCsvHeadBox* frame = NeededRow(&ManagerCsv::GetHeadBox, headBox);
  FitIcon(Icon, portrait ? portrait->head : "");
  FitIcon(Frame, frame ? frame->head_box : "");
  FitSprite(Bg, "Bg-Head-portrait");
  Place(Bg, {0, 0});
  SetText(RidText, "");
}

void UserIconPrefab::SetInfoRid() {
  SetInfo();
  FitSprite(Bg, "Avatar-box");
  Place(Bg, kRidBackgroundPosition);
  SetText(RidText, "Rid：" + Mirel::Data::NetIO::ProtocolConstant::Instance().RoleID);
}

void UserIconPrefab::Describe(engine::TypeInfo<UserIconPrefab>& type) {
  FIELDS(Icon, Frame, Bg);
  OPTIONALS(Btn, RidText);
}

FinishAchievementData::FinishAchievementData(std::string icon, std::string name, std::string conditionText,
                                             std::string text, std::string conditionSprite)
    : icon_(std::move(icon)),
      name_(std::move(name)),
      conditionText_(std::move(conditionText)),
      text_(std::move(text)),
      conditionSprite_(std::move(conditionSprite)) {}

void FinishAchievementData::Change(std::string& field, std::string value, const char* name) {
  field = std::move(value);
  PropertyChanged(name);
}

void CommonLove::SetValue(int value) { SetText(loveLabel, std::to_string(value)); }
void CommonLove::Describe(engine::TypeInfo<CommonLove>& type) {
  FIELDS(loveLabel);
  METHODS(SetValue);
}

void CommonPower::SetValue(int value) { SetText(powerLabel, std::to_string(value)); }
void CommonPower::Describe(engine::TypeInfo<CommonPower>& type) {
  FIELDS(powerLabel);
  METHODS(SetValue);
}

}  // namespace Tolvane
