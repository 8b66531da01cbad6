#include "assets/_DocumentFlow.h"

#include "assets/AssetsManager.h"
#include "assets/_Document.h"
#include "core/Edition.h"
#include "core/GUtilListener.h"
#include "engine/files/Settings.h"
#include "engine/types/TypeInfo.h"
#include "engine/ui/TextureWidget.h"

namespace Tolvane {

using Language = Edition::Language;

void _DocumentFlow::Awake() {
  if (JPLanuch) JPLanuch->Owner()->SetActive(Edition::languageDefault() == Language::jp);
  if (KRLanuch) KRLanuch->Owner()->SetActive(Edition::languageDefault() == Language::kr);
}

void _DocumentFlow::Start() {
  constexpr double kSeconds = 4;
  Language language = Edition::languageDefault();
  if (language == Language::jp || language == Language::kr)
    GUtilListener::calledTime({this, &_DocumentFlow::OnLaunchOver}, kSeconds);
  else
    OnLaunchOver();
}

void _DocumentFlow::OnLaunchOver() {
  if (JPLanuch) JPLanuch->Owner()->SetActive(false);
  if (KRLanuch) KRLanuch->Owner()->SetActive(false);
  if (Edition::languageDefault() != Language::jp || engine::Settings::Has(OPEN_ONCE_KEY)) return AllFinished();
  // The player accepts the notice once. The window then calls AllFinished.
  Ref<SceneObject> notice = AssetsManager::LoadAndInstantiate("UI/Prefab/NotifyJpUserWindow/NotifyJpUserWindow",
                                                              AssetsManager::AssetsType::Guide);
  if (!notice) _Document::AssetBundleLoadingCheck();  // an update may bring it, and the next start asks
}

void _DocumentFlow::AllFinished() {
  engine::Settings::SetInt(OPEN_ONCE_KEY, 1);
  _Document::AssetBundleLoadingCheck();
}

void _DocumentFlow::Describe(engine::TypeInfo<_DocumentFlow>& type) { FIELDS(KRLanuch, JPLanuch); }

}  // namespace Tolvane
