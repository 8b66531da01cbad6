// The older window of a level, with the icons of its enemies and drops. No screen opens it.
#pragma once

#include <string>

#include "engine/ui/UiEvents.h"
#include "ui/framework/tips/TipsPanel.h"
#include "ui/items/Article.h"

namespace Tolvane {
class ButtonEx;
class Enemy;
class LevelDetail;
class Loot;
}  // namespace Tolvane

namespace Tolvane::Mirel::View::Panel {

class CommonTipsBox;
class MainMenuUI;
class UIImageChooser;

// A plain record
struct IDData {
  int id = 0;
  std::string spritename;
};

class LevelDetailUI : public UIPanelSingle {
 public:
  static constexpr int MONSTER_BOSS_TYPE = 3;  // the type of an enemy that is a boss

  using UIPanelSingle::OpenPanel;
  void OpenPanel(const LevelDetail& levelDetail, const std::string& chapterID, bool isFromSelectLevel);
  void ClosePanel(Function ignored) override { UIPanelSingle::ClosePanel({}); }
  void SetLoots(const LevelDetail& levelDetail);
  void SetEnemys(const LevelDetail& levelDetail);
  void ClickFight();
  void ShowTips(const std::string& tipsContent);

  Ref<engine::Label> levelName, levelDescription, ballteCount, stamia;
  Ref<SceneObject> enemys, loots;
  Ref<CommonTipsBox> tipsBox;  // made on first use
  Ref<UIImageChooser> uiImage;
  bool isFromSelectLevel = false, isFromSelectLevelTemp = false;
  Ref<ButtonEx> buy, clear, clear3;

  void Start() override;
  static void Describe(engine::TypeInfo<LevelDetailUI>& type);

 private:
  void FindParts();
};

// The icons find their parts by position.
class SelectLvEnemyIcon : public engine::Component {
 public:
  void Init(const Enemy& enemy, Ref<LevelDetailUI> levelDetail);
  void SetBoss(bool isBoss);

  Ref<SceneObject> head, detail;

  void Awake() override;
};

class SelectLvLootIcon : public engine::Component {
 public:
  void Init(const Loot& loot, Ref<LevelDetailUI> levelDetail);
  void Click() {}

  std::string ItemID;
};

// The level selection around it, below the common menu.
class SelectLevelMain : public CommonScenePanel {
 public:
  void OpenPanel(UIDataPtr data) override;
  void ClosePanel(Function ignored) override;

  Ref<SceneObject> mainMenu, moneyGO;
  Ref<MainMenuUI> mainMenuUI;
  Ref<engine::Label> moneyLabel;

  void Awake() override;
};

class SelectLvAndHeroRoot : public engine::Component {};

// An enemy in a cell like those of items.
struct MobIconData : ArticlesBaseData {
  MobIconData(int id, std::string bg, std::string icon, int type, int level)
      : ArticlesBaseData(id, std::move(bg), std::move(icon), 0), type(type), level(level) {}

  int type, level;
};

class MobIcon : public ArticlesBase, public engine::UiHandler {
 public:
  void UpdatePanel() override;
  void OnPress(bool isPress) override;

  std::shared_ptr<MobIconData> mbData;
};

}  // namespace Tolvane::Mirel::View::Panel
