#include <gmock/gmock.h>

#include "engine/ui/ScrollView.h"
#include "support/Stagehand.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

using testing::ElementsAre;
using Cells = UIPanelSingleContainer::Cells;

std::vector<UIDataPtr> Records(std::initializer_list<int> ids) {
  std::vector<UIDataPtr> records;
  for (int id : ids) records.push_back(id == 0 ? nullptr : std::make_shared<UIDataBase>(id));
  return records;
}

class ContainersTest : public testing::Test {
 protected:
  ContainersTest() {
    player.Show(
        R"({"name": "list", "components": [{"type": "UIContainerWithSlider", "childrenList": ["list/grid/cell"]}], "children": [
        {"name": "grid", "components": [{"type": "Grid", "cellWidth": 100}], "children": [
          {"name": "cell", "template": "ui/kit/plate", "components": [{"type": "UIPanelSingle"}]}]}]})");
    list = player.Part<UIContainerWithSlider>("list");
  }
  // The ids in the grid, which must stand side by side in that order.
  std::vector<int64_t> Shown() const {
    std::vector<int64_t> ids;
    for (const Ref<SceneObject>& cell : player.Part("list/grid")->Children()) {
      EXPECT_EQ(cell->LocalPosition().x, 100 * ids.size());
      ids.push_back(cell->Get<UIPanelBase>()->id);
    }
    return ids;
  }

  Stagehand player;
  Ref<UIContainerWithSlider> list;
};

TEST_F(ContainersTest, AListInNewOrderKeepsItsCells) {
  const Cells before = list->Create(Records({1, 2, 3}));
  EXPECT_THAT(list->Create(Records({3, 1, 2})), ElementsAre(before[2], before[0], before[1]));
  EXPECT_THAT(Shown(), ElementsAre(3, 1, 2));

  const Cells twins = list->Create(Records({2, 0, 2}), 0.5f);
  EXPECT_THAT(Shown(), ElementsAre(2, 2)) << "a missing record is left out";
  EXPECT_EQ(twins[0], before[1]);
  EXPECT_EQ(twins[1]->Owner()->LocalScale(), Vec3(0.5f));
}

TEST_F(ContainersTest, CellsThatLeaveArePooledAndTheOldestReturnsFirst) {
  const Cells before = list->Create(Records({1, 2, 3}));
  EXPECT_TRUE(list->Create(Records({})).empty());
  EXPECT_FALSE(before[0]->Owner()->ActiveInHierarchy());
  EXPECT_FALSE(list->Get(nullptr));
  EXPECT_THAT(list->Create(Records({7, 8, 9})), ElementsAre(before[2], before[1], before[0]));
  EXPECT_THAT(Shown(), ElementsAre(7, 8, 9));
}

TEST_F(ContainersTest, AListThatHasGrownShorterShowsWhatIsLeft) {
  const Ref<SceneObject> stage = player.Show(
      R"({"name": "rows", "template": "ui/kit/list", "perLine": 1, "view/grid/children": [
        {"name": "row", "template": "ui/kit/plate"}]})");
  const Ref<SceneObject> grid = stage->FindChild("rows/view/grid");
  const auto view = grid->GetInParents<engine::ScrollView>();
  UIPanelBase::CreatePrefab(grid, 9, 1, grid->Child(0));
  view->SetDragAmount(0, 1, true);
  UIPanelBase::CreatePrefab(grid, 4, 9, nullptr);
  EXPECT_FALSE(view->RestrictWithinBounds(true));
}

TEST_F(ContainersTest, AListThatStaysWhereItWasShowsWhatIsLeft) {
  const Ref<SceneObject> stage = player.Show(
      R"({"name": "choice", "template": "ui/kit/list", "perLine": 1, "components": [
        {"type": "UIPanelSingleContainer", "isReposition": false, "childrenList": ["choice/view/grid/cell"]}],
        "view/grid/children": [{"name": "cell", "template": "ui/kit/plate", "components": [{"type": "UIPanelSingle"}]}]})");
  const auto choice = stage->GetInChildren<UIPanelSingleContainer>();
  const auto view = stage->GetInChildren<engine::ScrollView>();
  choice->Create(Records({1, 2, 3, 4, 5, 6, 7, 8, 9}));
  view->SetDragAmount(0, 1, true);
  choice->Create(Records({1, 2, 3, 4}));
  EXPECT_FALSE(view->RestrictWithinBounds(true));
}

TEST_F(ContainersTest, ACentredRowThatIsLongAgainIsLaidOutAgain) {
  const Ref<SceneObject> stage = player.Show(
      R"({"name": "row", "components": [{"type": "Grid", "cellWidth": 100, "centred": true}], "children": [
        {"name": "cell", "template": "ui/kit/plate"}]})");
  const Ref<SceneObject> grid = stage->FindChild("row");
  for (int count : {4, 3, 4}) UIPanelBase::CreatePrefab(grid, count, grid->ChildCount(), grid->Child(0));
  for (int i = 0; i < 4; ++i) EXPECT_EQ(grid->Child(i)->LocalPosition().x, 100 * i - 150);
}

TEST_F(ContainersTest, OneChildIsOpenAtATime) {
  list->Create(Records({1}));
  const Ref<UIPanelBase> first = list->OpenChild(1, nullptr, true);
  const Ref<UIPanelBase> second = list->OpenChild(2, Records({2})[0], true);
  EXPECT_TRUE(!first->IsOpen() && second->IsOpen());
  EXPECT_THAT(list->Children(), ElementsAre(first, second));
  player.Expect("has no child with the id 3");
  EXPECT_FALSE(list->OpenChild(3, nullptr, false));
}

TEST_F(ContainersTest, CellsShrinkWithTheirDistanceFromTheAnchor) {
  const Cells cells = list->Create(Records({1, 2, 3, 4}));
  list->anchorPoint = SceneObject::Create("anchor", list->Owner());
  player.world.Steps(1);
  const float scales[] = {1, 0.9f, 0.8f, 0.8f};
  for (size_t i = 0; i < cells.size(); ++i) EXPECT_NEAR(cells[i]->Owner()->LocalScale().x, scales[i], 1e-4f) << i;
}

TEST_F(ContainersTest, APlaceholderLoadsOnceAndStartsHiddenAgain) {
  const auto placeholder = engine::AddChild(list->Owner())->Add<LoadUIPanelSingle>();
  player.Expect("[Error]>>path>>");
  EXPECT_FALSE(placeholder->GetUIPanelSingle(AssetsManager::AssetsType::UIPrefab));

  placeholder->path = "UI/Prefab/LoadingTipsPanel";
  const Ref<UIPanelSingle> panel = placeholder->GetUIPanelSingle(AssetsManager::AssetsType::UIPrefab);
  EXPECT_EQ(placeholder->GetUIPanelSingle(AssetsManager::AssetsType::UIPrefab), panel);
  EXPECT_TRUE(panel->Owner()->ActiveSelf());
  placeholder->Owner()->SetActive(false);
  placeholder->Owner()->SetActive(true);
  EXPECT_FALSE(panel->Owner()->ActiveSelf());
}

}  // namespace
}  // namespace Tolvane::Mirel::View::Panel
