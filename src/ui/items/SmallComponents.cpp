#include "ui/items/SmallComponents.h"

#include "assets/AssetsManager.h"
#include "core/UtilLog.h"
#include "engine/render/MeshRenderer.h"
#include "engine/ui/Atlas.h"
#include "ui/framework/ScreenTools.h"

namespace Tolvane {
namespace {

void WriteOn(Ref<SceneObject> object, std::string_view text) {
  if (object) ScreenTools::SetText(object->Get<engine::Label>(), text);
}

}  // namespace

void BoxController::RefreshBox(const std::string& title, const std::string& content) {
  WriteOn(boxTitle, title);
  WriteOn(boxContent, content);
}

void BoxController::Describe(engine::TypeInfo<BoxController>& type) {
  FIELDS(boxContent, boxTitle);
  METHODS(RefreshBox, RefreshClick, CannleClick, CloseClick);
}

void BoxText::Update() {
  if (!std::exchange(swi, false)) return;
  WriteOn(Owner(), fmt::format("花费[FFFF99]50货币A[-]即可刷新今日挑战次数{}/3。您今天还可以刷新{}次。您确定要刷新吗？",
                               challengeNum, refreshNum));
}

void BoxText::Describe(engine::TypeInfo<BoxText>& type) { FIELDS(challengeNum, refreshNum, swi); }

void BMLevelPos::Start() {
  if (Ref<engine::MeshRenderer> mesh = Owner()->Get<engine::MeshRenderer>()) mesh->SetEnabled(false);
}

void BMLevelPos::Describe(engine::TypeInfo<BMLevelPos>& type) { FIELDS(id); }

void BMChapter::Describe(engine::TypeInfo<BMChapter>& type) {
  FIELDS(id);
  OPTIONALS(levelList);
  METHODS(UpdateChild);
}

Asset<engine::Atlas> SelectAtlas::ChangeAtlas(const std::string& spriteName) {
  constexpr size_t kGroupFromEnd = 7;
  if (spriteName.size() < kGroupFromEnd) return atlas;
  const std::string group = spriteName.substr(spriteName.size() - kGroupFromEnd, 3);
  UtilLog::Log("{}", group);
  if (group != "201" && group != "301") return atlas;
  const char* path = group == "201" ? "UI/Atlas/EquipmentFormal/EquipmentFormal" : "EquipmentFormal";
  atlas = AssetsManager::LoadResources<engine::Atlas>(path, AssetsManager::AssetsType::Atlas);
  return atlas;
}

void SelectAtlas::Start() {
  const Asset<engine::Atlas> chosen = ChangeAtlas("Equip_Icon_Green_201_009");
  UtilLog::Log("{}", chosen ? chosen->Name() : "no atlas");
}

void SelectAtlas::Describe(engine::TypeInfo<SelectAtlas>& type) { OPTIONALS(equipment); }

}  // namespace Tolvane
