#include "features/chapters/retired/LevelDetailUI.h"

#include "assets/AtlasPool.h"
#include "core/GlobalObjects.h"
#include "engine/ui/Grid.h"
#include "features/lobby/MainScenePanel.h"
#include "features/lobby/MainUIRoot.h"
#include "model/progress/LevelRecords.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/widgets/CommonBoxes.h"
#include "ui/widgets/UIImageChooser.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;

namespace {

Ref<SceneObject> Descend(Ref<SceneObject> object, std::initializer_list<int> way) {
  for (int index : way) object = object ? ChildAt(object, index) : nullptr;
  return object;
}

Ref<engine::Label> LabelAt(Ref<SceneObject> object, std::initializer_list<int> way) {
  const Ref<SceneObject> part = Descend(std::move(object), way);
  return part ? part->Get<engine::Label>() : nullptr;
}

template <class Icon, class Records>
void Fill(const Ref<SceneObject>& grid, const char* path, const Records& records, const Ref<LevelDetailUI>& window) {
  if (!grid) return;
  UITool::DestroyChildren(grid);
  const Ref<SceneObject> source = AssetsManager::LoadResources(path, AssetsType::UIPrefab);
  for (const auto& record : records) {
    const Ref<SceneObject> icon = source ? engine::AddChild(grid, source) : nullptr;
    if (icon) icon->GetOrAdd<Icon>()->Init(record, window);
  }
  if (const auto layout = grid->Get<engine::Grid>()) layout->Reposition();
}

}  // namespace

// The window

void LevelDetailUI::Start() {
  UIPanelSingle::Start();
  for (const Ref<ButtonEx>& button : {buy, clear, clear3}) {
    if (button) button->SetIsEnabled(false);
  }
}

void LevelDetailUI::OpenPanel(const LevelDetail& level, const std::string&, bool fromSelection) {
  isFromSelectLevel = isFromSelectLevelTemp = fromSelection;
  if (uiImage) uiImage->SetImage(fromSelection ? 0 : 1);
  FindParts();
  SetText(levelName, level.levelName());
  SetText(levelDescription, level.levelDescription());
  SetText(ballteCount, std::to_string(level.battleCount()));
  SetText(stamia, std::to_string(level.stamina()));
  SetLoots(level);
  SetEnemys(level);
  UIPanelSingle::OpenPanel(nullptr);
}

void LevelDetailUI::FindParts() {
  enemys = Descend(Owner(), {2, 0, 1, 1, 0});
  loots = Descend(Owner(), {2, 0, 2, 1, 0});
  levelName = LabelAt(Owner(), {4, 1, 0});
  levelDescription = LabelAt(Owner(), {2, 0, 0, 6});
  ballteCount = LabelAt(Owner(), {2, 0, 0, 3});
  stamia = LabelAt(Owner(), {2, 0, 0, 1});
}

void LevelDetailUI::SetLoots(const LevelDetail& level) {
  Fill<SelectLvLootIcon>(loots, "UI/Prefab/SelectLevel/LootIcon", level.loots, Ref<LevelDetailUI>(this));
}

void LevelDetailUI::SetEnemys(const LevelDetail& level) {
  Fill<SelectLvEnemyIcon>(enemys, "UI/Prefab/SelectLevel/EnemyIcon", level.enemys, Ref<LevelDetailUI>(this));
}

void LevelDetailUI::ClickFight() { GlobalObjects::MainUIRoot->isFromLevelToHerolist = isFromSelectLevel; }

void LevelDetailUI::ShowTips(const std::string& tipsContent) {
  if (!tipsBox) {
    const Ref<SceneObject> source = AssetsManager::LoadResources("UI/Prefab/Common/TipsBox", AssetsType::UIPrefab);
    const Ref<SceneObject> place = Descend(Owner(), {4, 2});
    if (source && place) tipsBox = engine::AddChild(place, source)->Get<CommonTipsBox>();
  }
  if (tipsBox) tipsBox->OpenPanel(tipsContent);
}

void LevelDetailUI::Describe(engine::TypeInfo<LevelDetailUI>& type) {
  OPTIONALS(uiImage, buy, clear, clear3);
  METHODS(ClickFight);
}

// Its icons

void SelectLvEnemyIcon::Awake() { detail = ChildAt(Owner(), 0); }

void SelectLvEnemyIcon::Init(const Enemy& enemy, Ref<LevelDetailUI>) {
  head = Descend(Owner(), {1, 0});
  if (head) SetIcon(head->Get<engine::Sprite>(), enemy.icon());
  SetBoss(enemy.type() == LevelDetailUI::MONSTER_BOSS_TYPE);
  if (detail) FitSprite(detail->Get<engine::Sprite>(), AtlasPool::getInstance().getEnemyDetail(), enemy.icon());
}

void SelectLvEnemyIcon::SetBoss(bool isBoss) { Show(Descend(Owner(), {1, 2}), isBoss); }

void SelectLvLootIcon::Init(const Loot& loot, Ref<LevelDetailUI>) {
  enum Kind { kWhole = 1, kEquipment, kPiece };
  ItemID = loot.lootID();
  const auto frame = ChildAt<engine::Sprite>(Owner(), 0);
  const auto icon = ChildAt<engine::Sprite>(Owner(), 1);
  const int kind = loot.ItemSubType();
  if (kind == kWhole) SetSpriteName(frame, "frame_item_8");
  if (kind == kEquipment) SetSpriteName(frame, AtlasPool::getItemFrame(loot.itemQuality()));
  if (kind == kPiece) SetSpriteName(frame, AtlasPool::getItemPieceFrame(loot.itemQuality()));
  if (kind >= kWhole && kind <= kPiece) {
    constexpr float kRaised = 7;
    Show(ChildAt(Owner(), 2), kind != kPiece);
    Place(icon, {0, kind == kWhole ? kRaised : 0});
  }
  SetIcon(icon, loot.itemIcon());
}

void SelectLevelMain::Awake() {
  CommonScenePanel::Awake();
  const Ref<SceneObject> source = AssetsManager::LoadResources("UI/Prefab/Common/MainMenu", AssetsType::UIPrefab);
  if (!source) return;
  mainMenu = engine::AddChild(Owner(), source);
  mainMenuUI = mainMenu->Get<MainMenuUI>();
}

void SelectLevelMain::OpenPanel(UIDataPtr) {
  Show(Owner());
  if (mainMenuUI) mainMenuUI->OpenPanel(nullptr);
}

void SelectLevelMain::ClosePanel(Function) { Hide(Owner()); }

void MobIcon::UpdatePanel() {
  ArticlesBase::UpdatePanel();
  mbData = DataAs<MobIconData>();
}

void MobIcon::OnPress(bool) { TipsPanel::GetInstance(); }

}  // namespace Tolvane::Mirel::View::Panel
