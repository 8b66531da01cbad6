// A pop-up list whose lines have an icon and a delete button, such as the remembered accounts. The kit's part is
// "popList".
#pragma once

#include <string>
#include <vector>

#include "engine/ui/Box2.h"
#include "engine/ui/EventList.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/UiEvents.h"

namespace Tolvane {

struct GUtilListenerEvent;

// One list at most is open in the whole program. It closes when the input selection moves elsewhere. Pressing a line
// only reports its index: it is up to the owner to set the value.
class CustomPopList : public engine::Component, public engine::UiHandler {
 public:
  enum class Position { Auto, Above, Below };
  enum class OpenOn { ClickOrTap, RightClick, DoubleClick, Manual };
  using OnSelectLine = Signal<int>;
  using OnDeleteLine = Signal<int>;
  using LegacyEvent = Delegate<void(const std::string&)>;
  static constexpr float animSpeed = 0.15f;  // seconds

  void SetIconAndText(std::vector<std::string> text, std::vector<std::string> iconNames);
  const std::string& value() const { return selectedItem_; }
  void SetValue(std::string value);  // notifies, also of an equal value
  Value data() const;                // the entry of `itemData` for the value, if any

  void Show();
  void CloseSelf();
  static bool Close();  // whichever list is open. Returns false if none is.
  static bool isOpen();
  static Ref<CustomPopList> current();  // the list that is open or notifying

  bool isColliderEnabled() const;
  bool isValid() const { return trueTypeFont != nullptr; }
  void OnLocalize();

  OnSelectLine OnSelectLineDelegate;
  OnDeleteLine OnDeleteLineDelegate;  // runs before the line is removed

  // Notified when the value is set. The message is sent only if `onChange` has nothing to call.
  engine::EventList onChange;
  LegacyEvent onSelectionChange;
  Ref<SceneObject> eventReceiver;
  std::string functionName = "OnSelectionChange";
  Ref<engine::Label> textLabel;  // shows the value

  std::vector<std::string> items;
  std::vector<std::string> icons;  // a sprite for each item
  std::vector<Value> itemData;
  bool isLocalized = false;  // the items are keys of the static dictionary

  // Inside a line. An icon has its sprite's own size, and `BackGroudHeight` is also the pitch of the lines.
  float IconWidth = 0, IconHeight = 0, IconX = 0, IconY = 0;
  float CloseWidth = 0, CloseHeight = 0, CloseX = 0, CloseY = 0;
  float BackGroudWidth = 0, BackGroudHeight = 0, BackGroudX = 0, BackGroudY = 0;

  Asset<engine::Atlas> atlas;
  std::string backgroundSprite;  // never shown, but its borders space the lines
  std::string highlightSprite;   // behind each line
  Asset<engine::Font> trueTypeFont;
  int fontSize = 16;
  engine::FontStyle fontStyle = engine::FontStyle::Normal;
  engine::Alignment alignment = engine::Alignment::Left;
  Vec2 padding{4, 4};
  Color textColor{1, 1, 1, 1};
  Color backgroundColor{1, 1, 1, 1};
  Position position = Position::Auto;  // "listPosition" in templates, where "position" is the object's
  OpenOn openOn = OpenOn::ClickOrTap;
  bool isAnimated = true;
  bool separatePanel = true;  // the open list is drawn above everything
  Ref<SceneObject> source;    // the object that was selected when the list opened

  void OnClick() override;
  void OnDoubleClick() override;
  void OnSelect(bool isSelected) override;
  void OnEnable() override;
  void Start() override;
  void OnDisable() override { CloseSelf(); }
  void OnDestroy() override;
  static void Describe(engine::TypeInfo<CustomPopList>& type);

 private:
  void TriggerCallbacks();
  void OnLanguageChanged(const GUtilListenerEvent&) { OnLocalize(); }
  bool CanOpen() const;
  engine::Box2 OriginArea() const;
  void CreateList(Vec2 origin);
  Ref<engine::Sprite> AddSprite(Ref<SceneObject> parent, const std::string& name, int depth, Vec2 topLeft) const;
  Ref<engine::Label> AddLine(int index, Vec2 topLeft);
  Ref<engine::Label> AddCaption(Ref<SceneObject> line, int index, int depth);
  void AddDeleteButton(Ref<SceneObject> line, int index, int depth);
  Vec2 AddLines(float leastWidth);
  bool OpensAbove() const;
  void Place(const engine::Box2& origin, Vec2 size);
  engine::Routine CloseIfUnselected();
  void OnItemPress(int index);
  void OnDelete(int index);

  std::string selectedItem_;
  Ref<engine::Panel> panel_;
  Ref<engine::Sprite> background_;
  Vec2 bgBorder_{};  // its left and bottom border
  Ref<SceneObject> selection_;
  int openFrame_ = -1;
  bool executing_ = false;
};

namespace Mirel::View::Common {

// The parts of a line's template.
class PopupItem : public engine::Component {
 public:
  Ref<engine::Label> getUILabel() const { return Label; }
  Ref<engine::Sprite> getUIIcon() const { return Icon; }
  void SetUserType(const std::string&) {}

  Ref<engine::Label> Label;
  Ref<engine::Sprite> Icon;

  static void Describe(engine::TypeInfo<PopupItem>& type);
};

}  // namespace Mirel::View::Common
}  // namespace Tolvane
