#include "features/login/RegAndLoginSubView.h"

#include "assets/AssetsManager.h"
#include "config/GlobalErrorMsgManager.h"
#include "core/Edition.h"
#include "core/GuideEvents.h"
#include "core/UtilLog.h"
#include "engine/native/Device.h"
#include "engine/ui/Widget.h"
#include "features/login/EncryptTools.h"
#include "features/login/LoginFormal.h"
#include "net/ProtocolManager.h"
#include "net/requests/AccountRequests.h"

namespace Tolvane::Mirel::View::Panel {

using namespace Data::NetIO;

void RegAndLoginSubView::Awake() {
  CommonScenePanel::Awake();
  AssignUIEvent();
  ctrl = LoginFormal::GetInstance();
  if (!ctrl) UtilLog::LogError("绑定ctrl失败");
}

void RegAndLoginSubView::ShowTipsBox(const std::string& text) {
  if (ctrl) ctrl->ShowTipsBox(text);
}

void RegAndLoginSubView::GoTo(LoginSubView next) {
  if (!Owner()->ActiveInHierarchy()) return;
  const bool isJapanese = Edition::languageDefault() == Edition::Language::jp;
  if (isJapanese && next == LoginSubView::entryOptionView) return ctrl->ChoosePlatform();
  ctrl->SwitchSubView(ctrl->CurrentView(), next);
}

void RegAndLoginSubView::ShowTipOf(const std::string& messageKey) {
  ShowTipsBox(GlobalErrorMsgManager::GetInstance().GetItem(messageKey));
}

void RegAndLoginSubView::RegisterGuest(Function onSuccess) {
  constexpr int kNameLength = 10;
  constexpr int kPasswordBytes = 16;
  ProtocolManager& requests = ProtocolManager::GetInstance();
  if (requests.CheckNormalMsg()) return;

  const std::string now = engine::Time::ToLocal(engine::Time::Utc()).Format("yyyy-MM-dd HH:mm:ss");
  const std::string name = EncryptTools::Encrypt(engine::Device::UniqueId() + now).substr(0, kNameLength);
  // The name stands on the screen, so the password must not follow from it.
  const std::string password = EncryptTools::Encrypt(engine::RandomBytes(kPasswordBytes));
  const auto request = std::make_shared<RegistUser>(name, password, TypeText(Data::Entity::UserLoginType::guest), "");
  request->OnSuccessfulDelegate += [password] {
    if (auto& guest = Data::Local::UserAccCacheMngr::GetInstance().lastLoginUserAccCache) guest->password = password;
  };
  request->OnSuccessfulDelegate += std::move(onSuccess);
  requests.SendNormalMassage(request);
}

Ref<SceneObject> RegAndLoginSubView::AddEntry(const std::string& templatePath, Ref<SceneObject> list) {
  const Ref<SceneObject> source = AssetsManager::LoadResources(templatePath, AssetsManager::AssetsType::UIPrefab);
  return source ? engine::AddChild(list, source) : nullptr;
}

// At once, so that the grid does not count them when it places their successors.
void RegAndLoginSubView::RemoveEntries(Ref<SceneObject> list) {
  for (const Ref<SceneObject>& entry : list->Children()) engine::DestroyNow(entry);
}

void NewRoleStart::OnClick() {
  Framework::Event::EventEngine::FireEvent_UIGuide(Guide::Event::NewRoleCreatedUIEvent());
}

void NewRoleStart::Describe(engine::TypeInfo<NewRoleStart>& type) { METHODS(OnClick); }

}  // namespace Tolvane::Mirel::View::Panel
