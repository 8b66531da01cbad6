// The small cells that feature screens place in their own templates: one item, attribute or buff each.
#pragma once

#include <optional>

#include "config/RowTypes.h"
#include "core/GlobalEnum.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"
#include "ui/items/ArticleData.h"

namespace Tolvane::Mirel::View::Panel {

class UIImageChooser;

// Shows an item, a piece of equipment, a servant, a monster or diamonds, by the id of its ArticleData alone.
class Article : public UIPanelSingle {
 public:
  static constexpr int64_t DiamondResID = -2017310;
  static constexpr const char* generalBg = "Common_Qulity_Whole";
  static constexpr const char* debrisBg = "Common_Qulity_Shard";
  static constexpr const char* diamondIconAtlasName = "NewResBar";
  static constexpr const char* diamondIconAtlasSpriteName = "Currency_Icon_Diamond_Big";

  void UpdatePanel() override;
  int Count() const { return aData ? aData->count : 0; }
  void SetCount(int value);
  void Use();  // one less, down to 0
  void SetNumLabel(bool show);
  void OnPress(bool) {}  // the screens that hold the cell react to it

  Ref<engine::Sprite> bg;
  Ref<engine::Sprite> quality;
  Ref<engine::Sprite> other;
  Ref<engine::Sprite> icon;
  Ref<engine::Label> count;
  bool isShowTipsPanel = true;

  // What the id was found to be
  std::shared_ptr<ArticleData> aData;  // a filled copy of the record
  GlobalEnum::PackageTypes type = GlobalEnum::PackageTypes::Equip;
  const TypeCsvItem* itemData = nullptr;
  const TypeCsvItemClient* itemClientData = nullptr;
  const TypeCsvServantEquip* equipData = nullptr;
  const TypeCsvServantEquipClient* equipClientData = nullptr;

  static void Describe(engine::TypeInfo<Article>& type);

 private:
  void Resolve();
  void FitScale();
  void ResolveDiamonds();
  void ResolveEquip();
  void ResolveItem();
  void SetLook(int64_t nameId, const std::string& iconName, int qualityNumber, bool isShard);

  std::optional<Vec3> plainScale_;  // set while the cell shows diamonds
};

class ArticlesBase : public UIPanelSingle {
 public:
  void UpdatePanel() override;

  Ref<engine::Sprite> bg;
  Ref<engine::Sprite> icon;
  Ref<engine::Label> count;

  static void Describe(engine::TypeInfo<ArticlesBase>& type);
};

class AttributeItem : public UIPanelSingle {
 public:
  void UpdatePanel() override;

  Ref<engine::Label> nameLabel;
  Ref<engine::Label> valueLabel;
  Ref<engine::Sprite> icon;

  static void Describe(engine::TypeInfo<AttributeItem>& type);
};

// An item with how many of it the player has and needs.
class AwakenLootItem : public UIPanelSingle {
 public:
  void UpdatePanel() override;

  Ref<engine::Label> countLabel;
  Ref<Article> article;

  static void Describe(engine::TypeInfo<AwakenLootItem>& type);
};

class BuffIcon : public UIPanelSingle {
 public:
  void UpdatePanel() override;

  Ref<engine::Label> countLabel;
  Ref<engine::Sprite> icon;
  Ref<SceneObject> container;  // hidden without a buff

  static void Describe(engine::TypeInfo<BuffIcon>& type);
};

// Its counts change the record and leave the widgets alone.
class CommonArticles : public UIPanelSingle {
 public:
  void UpdatePanel() override;
  void UpdateImage(const CommonArticlesData& shown);
  void SetIcon(const std::string& name);
  void SetQualityImage(int quality);

  virtual void SetCount(int count);
  void SetMaxCount(int max);
  virtual void Use(int n) { ChangeCount(-n); }
  void Get(int n) { ChangeCount(n); }
  virtual void ChangeCount(int n);  // up to the record's maximum; there is no minimum

  std::shared_ptr<CommonArticlesData> data;
  Ref<UIImageChooser> iconImage;
  Ref<UIImageChooser> qualityImage;
  bool isOpenDetail = true;
  Ref<UIPanelSingle> detailPanel;
  Ref<UIPanelSingleContainer> containerGrid;

  static void Describe(engine::TypeInfo<CommonArticles>& type);
};

class CommonEquipment : public CommonArticles {
 public:
  void UpdatePanel() override;

  std::shared_ptr<CommonEquipmentData> eData;
  Ref<engine::Label> nameLabel;
  Ref<engine::Label> goldLabel;
  Ref<engine::Label> countLabel;
  Ref<engine::Label> needCountLabel;
  Ref<engine::Label> descriptionLabel;
  Ref<engine::Label> effectLabel;
  Ref<engine::Label> needLevelLabel;

  static void Describe(engine::TypeInfo<CommonEquipment>& type);
};

class CommonEquipmentContainer : public UIPanelSingleContainer {};

class ArticlesDetailPanelBase : public UIPanelSingle {
 public:
  using UIPanelSingle::OpenPanel;
  void OpenPanel(int64_t) { OpenPanel(UIDataPtr()); }
  void OpenPanel(const std::string& textureName);

  Ref<engine::Sprite> uiSprite;

  static void Describe(engine::TypeInfo<ArticlesDetailPanelBase>& type);
};

class CommonRank : public engine::Component {
 public:
  void SetValue(int rank);

  Ref<engine::Label> rankLabel;
  Ref<UIImageChooser> rankImage;

  static void Describe(engine::TypeInfo<CommonRank>& type);
};

// Marks which currency a part of a template stands for.
class CommonMoney : public engine::Component {
 public:
  enum class Types { Gold, Power, Diamond, Love, Exp };
  Types id = Types::Gold;

  static void Describe(engine::TypeInfo<CommonMoney>& type);
};

// The row of a BagItemData: child 0 is the minus button, 1 the count and 3 the plus button.
struct BagItem {
  void reset();
  void ConsumedOneByFav() { itemData.ConsumeOne(); }
  void ReturnedOneByFav() { itemData.ReturnOne(); }

  void UpdateItemView() const;
  void UpdateItemLabel() const;
  void UpdateMinusBtn() const;
  void EnableMinusBtn() const;
  void DisableMinusBtn() const;
  Ref<SceneObject> GetMinusBtn() const;
  Ref<SceneObject> GetAddBtn() const;
  void ClickMinusBtn() {}  // the owner of the row takes one back

  BagItemData itemData;
  Ref<SceneObject> itemObjTrans;
};

}  // namespace Tolvane::Mirel::View::Panel
