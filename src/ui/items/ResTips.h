// The tip that a resource cell shows while it is held.
#pragma once

#include "model/bag/UIRawResData.h"
#include "ui/framework/tips/TipsPanel.h"

namespace Tolvane::Mirel::View::Panel {

struct ResTipsData : TipsBaseData {
  explicit ResTipsData(std::shared_ptr<UIRawResData> resource) : uiRawResData(std::move(resource)) {
    id = uiRawResData->id;
  }
  std::string GetPrefabPath() const override;

  std::shared_ptr<UIRawResData> uiRawResData;
};

// Shows the resource again, with its kind, name, descriptions and sale price, and how many the player has.
class ResTips : public TipsBase {
 public:
  enum class CountStyle { General, Own };  // a number, or "owned" and "not owned"

  void Awake() override;
  void OpenPanel(std::shared_ptr<TipsBaseData> data, Ref<SceneObject> target) override;

 protected:
  virtual void SetData();  // prepares the texts and numbers that the other steps draw
  virtual void DrawHead();
  virtual void DrawPrice();
  virtual void DrawDescMiddle();
  virtual void DrawDescBottom();
  void ShowCell(std::shared_ptr<UIRawResData> shown);  // in the head

  std::shared_ptr<ResTipsData> resTipsData;
  CountStyle countStyle = CountStyle::General;
  int64_t num = 0;
  int price = 0;
  std::string typeStr;
  std::string nameStr;
  std::string descMiddleStr;
  std::string descBottomStr;
  std::string activityIconStr;

  Ref<engine::Label> typeLabel;
  Ref<engine::Label> nameLabel;
  Ref<engine::Label> countLabel;
  Ref<engine::Label> priceLabel;
  Ref<engine::Label> descMiddleLabel;
  Ref<engine::Label> descBottomLabel;
  Ref<SceneObject> descMiddle;
  Ref<SceneObject> descBottom;
  Ref<SceneObject> lootContainer;
  Ref<SceneObject> priceContainer;
  Ref<engine::Table> detailTable;
  Ref<engine::Sprite> activityIcon;

 private:
  void SetDescriptions(const UIRawResData& resource);
  void SetItemDescriptions(int64_t itemId);
  template <class Row>
  void SetActivityOf(const Row* row);
};

}  // namespace Tolvane::Mirel::View::Panel
