// An experience item of the level-up panel. A tap uses one; while it is held, more and more of them go.
#pragma once

#include "ui/framework/panels/UIPanelSingle.h"
#include "ui/items/ArticleData.h"

namespace Tolvane::Mirel::View::Panel {

class Article;
class OnLongPressButton;

struct ExpPropsData : UIDataBase {
  explicit ExpPropsData(int64_t id, int count, int exp = 0)
      : UIDataBase(id), exp(exp), articleData(std::make_shared<ArticleData>(id)), count(count) {}

  int exp;  // of each
  std::shared_ptr<ArticleData> articleData;
  int count;
};

class ExpProps : public UIPanelSingle {
 public:
  void UpdatePanel() override;
  int Count() const { return expPropsData ? expPropsData->count : 0; }
  void SetCount(int count);
  void Use() { Use(1); }
  void Use(int num);

  Ref<Article> article;
  Ref<engine::Label> expLabel;
  std::shared_ptr<ExpPropsData> expPropsData;
  Ref<SceneObject> ContainerPosition;  // holds that label, further left the longer it is
  Ref<OnLongPressButton> longPressButton;
  Ref<ButtonEx> buttonEx;

  void Awake() override;
  static void Describe(engine::TypeInfo<ExpProps>& type);
};

}  // namespace Tolvane::Mirel::View::Panel
