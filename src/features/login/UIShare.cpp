#include "features/login/UIShare.h"

#include "core/Edition.h"
#include "core/GlobalObjects.h"
#include "core/UtilLog.h"
#include "engine/ui/Label.h"
#include "engine/ui/TextLayout.h"
#include "features/lobby/MainUIRoot.h"
#include "model/GameState.h"
#include "model/player/ObservablePlayer.h"
#include "model/player/ZoneRoleInfo.h"

namespace Tolvane {

using enum Edition::SDKPlatform;

const char* UIShare::TargetOfEdition() {
  switch (Edition::sdkPlatform()) {
    case android_jp:
    case android_jp_test:
    case ios_jp:
    case ios_jp_test:
      return "JpTwitterShare";
    case android_kr_one:
    case android_kr_one_test:
      return "KrOneShare";
    case android_kr_google:
    case android_kr_google_test:
    case ios_kr:
    case ios_kr_test:
      return "KrGoogleShare";
    default:
      return nullptr;
  }
}

bool UIShare::HasTarget() { return TargetOfEdition() != nullptr; }

void UIShare::Show(int ShowType) {
  const auto platform = Edition::sdkPlatform();
  if (platform == android_taptap || platform == android_tw || platform == ios_taptap || platform == ios_tw) return;
  if (const Ref<UIShare> window = show<UIShare>("UIShare")) window->ShowType = ShowType;
}

void UIShare::Hide() { close<UIShare>(); }

void UIShare::Start() {
  const Ref<SceneObject> bottom = Owner()->FindChild("Bottom"), left = Owner()->FindChild("Left");
  if (const char* target = TargetOfEdition()) bottom->FindChild(target)->SetActive(true);

  const auto& player = CurrentPlayer();
  const auto* zone = Mirel::Data::Entity::ZoneRoleInfo::GetInstance().GetCurrZone();
  left->FindChild("ID")->Get<engine::Label>()->SetText("Lv." + std::to_string(player.Level()));
  left->FindChild("Name")->Get<engine::Label>()->SetText(engine::TextLayout::Escape(player.Rolename()));
  left->FindChild("Server")->Get<engine::Label>()->SetText(zone ? zone->name : "");

  Owner()->FindChild("Mask")->SetActive(ShowType == kFromSettings);
  bottom->SetActive(true);
  Owner()->FindChild("Center")->SetActive(false);
  left->SetActive(false);
  GUtilUISuper::Start();
}

void UIShare::kakaotalk() {
  UtilLog::Log("share: kakaotalk");
  GlobalObjects::MainUIRoot->ShareImageForShareKakao();
}

void UIShare::facebook() {
  UtilLog::Log("share: facebook");
  GlobalObjects::MainUIRoot->ShareImageForFaceBook();
}

void UIShare::twitter() {
  UtilLog::Log("share: twitter");
  GlobalObjects::MainUIRoot->ShareImageForTwitter();
}

void UIShare::Describe(engine::TypeInfo<UIShare>& type) {
  STATICS(Show, Hide);
  METHODS(Mask, kakaotalk, facebook, twitter);
}

}  // namespace Tolvane
