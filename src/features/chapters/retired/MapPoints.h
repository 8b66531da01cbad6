// Levels as points that lines join, and the training screen that shows one such map. No screen opens it, and it has no
// template.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "config/RowTypes.h"
#include "ui/framework/GUtilUISuper.h"
#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane {

enum class UIMapPointIconType { complete, unlock, islock };

class UIMapPointLoad : public engine::Component {
 public:
  static constexpr const char* POINT_PATH = "BottomLeft/offset/scrollView/point/Point";  // the template of a point

  struct UIMapPointLoadData {
    int64_t ID = 0;  // of the level
    Ref<SceneObject> view, icon;
    std::vector<UIMapPointLoadData*> nextPointData;
    UIMapPointLoadData* parentPoint = nullptr;

    bool IsComplete() const;
    UIMapPointIconType viewType() const;
  };

  void LoadByID(int64_t id);
  void LoadByData(const TypeCsvMapPoint* row);  // null for an empty map
  UIMapPointLoadData* GetDataByID(int64_t id);  // null if there is none
  std::vector<const UIMapPointLoadData*> pointList() const;
  std::vector<int64_t> pointID() const;
  const std::map<int64_t, UIMapPointLoadData>& pointHash() const { return pointHash_; }

  void Clear();
  void DrawBG(const TypeCsvMapPoint&) {}
  void DrawPoint(const TypeCsvMapPoint& row);
  void DrawLine();
  void DrawIcon();
  void ModfineData();  // takes over the points of a map that was laid out by hand

  Asset<engine::Material> material;
  float lineWidth = 5;  // half of it

  static void Describe(engine::TypeInfo<UIMapPointLoad>& type);

 private:
  Ref<SceneObject> Places() const;
  void DrawLineTo(const UIMapPointLoadData& point) const;

  std::map<int64_t, UIMapPointLoadData> pointHash_;
  std::vector<Ref<SceneObject>> bgList_;
};

// The window around it, which answers taps on points.
class UIMapPoint : public GUtilUISuper {
 public:
  Ref<UIMapPointLoad> ViewMapPointLoad() const;
  void LoadByID(int64_t id);
  void Map(const std::vector<std::string>& args);

  static void Describe(engine::TypeInfo<UIMapPoint>& type);
};

namespace Mirel::View::Panel {

class TrainingPanelControl : public UIPanelBase {
 public:
  static int64_t& ID();  // the map to show

  void OpenPanel(UIDataPtr data) override;
};

}  // namespace Mirel::View::Panel
}  // namespace Tolvane
