#include "features/growth/equipment/RankTips.h"

#include "config/Constants.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Grid.h"
#include "ui/framework/ScreenTools.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;

void RankTips::Awake() {
  TipsBase::Awake();
  grid = Child<engine::Grid>(Owner(), "Container/Grid");
  const Ref<SceneObject> source = Child(Owner(), "Container/Step");
  const int highest = Constants::Number("CHARACTER_MAX_RANK");
  for (int rank = 1; rank <= highest; ++rank) AddRank(rank, source);
  Hide(source);
  grid->Reposition();
}

void RankTips::AddRank(int rank, Ref<SceneObject> source) {
  const Ref<SceneObject> step = engine::AddChild(grid->Owner(), source);
  step->SetActive(true);
  step->SetName(std::to_string(rank));
  ShowRank(rank, Child<engine::Sprite>(step, "Icon"), Child<engine::Sprite>(step, "Text"),
           Child<engine::Label>(step, "Label_Level"));
}

void RankTips::ShowRank(int rank, Ref<engine::Sprite> icon, Ref<engine::Sprite> nameIcon, Ref<engine::Label> label) {
  SetSpriteName(icon, UITool::GetRankIcon(rank));
  FitSprite(nameIcon, UITool::GetRankNameIcon(rank));
  SetText(label, StaticText("Rank") + " " + UITool::GetNumText(rank));
  SetTint(label, UITool::GetRankLevelTextColor(rank));
}

void RankTips::OpenPanel(TipsDataPtr data, Ref<SceneObject> target) {
  constexpr float kOther = 0.5f;
  TipsBase::OpenPanel(data, target);
  const std::string chosen = std::to_string(data->id);
  for (const Ref<SceneObject>& step : grid->Owner()->Children()) {
    for (const auto& widget : step->GetAllInChildren<engine::Widget>(true))
      widget->SetAlpha(step->Name() == chosen ? 1 : kOther);
  }
}

}  // namespace Tolvane::Mirel::View::Panel
