#include "features/profile/UserSettingComponent.h"

#include "config/ManagerCsv.h"
#include "engine/base/Text.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/Table.h"
#include "engine/ui/TextLayout.h"
#include "engine/ui/UiTween.h"
#include "features/profile/UserSettingControl.h"
#include "model/GameState.h"
#include "model/player/ProtocolConstant.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/widgets/text/CustomInput.h"

namespace Tolvane {

using Mirel::Data::NetIO::ProtocolConstant;
using Mirel::View::Panel::UserSettingControl;
namespace Text = engine::Text;

void UserSettingComponent::Awake() {
  btn->onClick.Add({this, [this] {
                      if (UnLockBtn()) ClickBtn();
                    }});
  if (!anim) return;
  anim->onFinished.Add({this, [this] {
                          anim->Owner()->SetActive(isOpen);
                          CloseRanks();
                        }});
}

void UserSettingComponent::Start() { Init(UserSettingControl::current->GetSettingTypeCurrentSelect()); }

void UserSettingComponent::Init(SettingTypeSelect select) {
  if (static_cast<int>(select) == static_cast<int>(type) + 1) {
    AnimForward();
    current = this;
  } else {
    AnimReverse();
  }
  if (select == SettingTypeSelect::None) current = nullptr;
  SetComponentUI();
}

bool UserSettingComponent::UnLockBtn() const {
  const ProtocolConstant& session = ProtocolConstant::Instance();
  if (type == SettingType::idCard) return !session.IsRealNameUser;
  return (type == SettingType::telphone ? session.LoginPhone : session.LoginMail).empty();
}

void UserSettingComponent::ClickBtn() {
  if (!current) return;
  if (current == this) return isOpen ? AnimReverse() : AnimForward();
  if (current->isOpen) current->AnimReverse();
  current = this;
  AnimForward();
}

void UserSettingComponent::AnimForward() {
  if (!anim) return;
  anim->Owner()->SetActive(true);
  anim->PlayForward();
  isOpen = true;
  icon->SetLocalEulerAngles({0, 0, 0});
  if (type != SettingType::idCard) ShowPassword();
  CloseRanks();
  if (type != SettingType::idCard) return;
  text->SetText("");
  icon->SetActive(true);
  idCardRemind->Owner()->SetActive(false);
}

void UserSettingComponent::AnimReverse() {
  if (!anim) return;
  anim->PlayReverse();
  isOpen = false;
  icon->SetLocalEulerAngles({0, 0, 180});
  if (type == SettingType::idCard) ShowIdentity("RealNameNotFinish", "Real_Name_Not_Completed");
}

// The first binding also takes a new password.
void UserSettingComponent::ShowPassword() const {
  const bool isPhone = type == SettingType::telphone;
  const ProtocolConstant& session = ProtocolConstant::Instance();
  const UserSettingControl& screen = *UserSettingControl::current;
  const auto& input = isPhone ? screen.TelephoneInputPw : screen.EmailInputPw;
  input->Owner()->SetActive((isPhone ? session.LoginMail : session.LoginPhone).empty());
}

// Of the form's inputs first, since the table of the rows measures the form.
void UserSettingComponent::CloseRanks() const {
  if (const auto inputs = anim->Owner()->GetInChildren<engine::Table>(true)) inputs->Reposition();
  if (const auto rows = Owner()->GetInParents<engine::Table>()) rows->Reposition();
}

void UserSettingComponent::ShowIdentity(const char* key, const char* badge) {
  text->SetText(GameTables().GetNameStatic(key));
  idCardRemind->SetSpriteName(badge);
  idCardRemind->Owner()->SetActive(true);
  icon->SetActive(false);
}

void UserSettingComponent::SetComponentUI() {
  const ProtocolConstant& session = ProtocolConstant::Instance();
  if (type == SettingType::idCard) {
    if (session.IsRealNameUser) return ShowIdentity("RealNameFinished", "Real_Name_Completed");
    if (!isOpen) return ShowIdentity("RealNameNotFinish", "Real_Name_Not_Completed");
    idCardRemind->Owner()->SetActive(false);
    text->SetText("");
  } else {
    const std::string bound =
        type == SettingType::telphone ? MaskPhone(session.LoginPhone) : MaskEmail(session.LoginMail);
    text->SetText(engine::TextLayout::Escape(bound));
  }
  icon->SetActive(UnLockBtn());
}

std::string UserSettingComponent::MaskPhone(const std::string& number) {
  constexpr int kShown = 3, kHidden = 4;
  if (Text::Length16(number) < kShown + kHidden) return number;
  return Text::Slice16(number, 0, kShown) + "****" + Text::Slice16(number, kShown + kHidden, Text::Length16(number));
}

std::string UserSettingComponent::MaskEmail(const std::string& address) {
  constexpr size_t kShortest = 3;
  const std::vector<std::string> parts = Text::Split(address, "@");
  std::u32string local = Text::Points(parts.front());
  if (parts.size() < 2 || local.size() < kShortest) return address;
  std::fill(local.begin() + 1, local.end() - 1, U'*');
  return Text::FromPoints(local) + '@' + parts[1];
}

void UserSettingComponent::Describe(engine::TypeInfo<UserSettingComponent>& type) {
  using Self = UserSettingComponent;
  type.Field("row", &Self::type);  // "type" is the component's own in templates
  FIELDS(btn, text, icon);
  OPTIONALS(anim, idCardRemind);
}

}  // namespace Tolvane
