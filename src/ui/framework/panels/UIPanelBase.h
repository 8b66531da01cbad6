// A panel that displays a record, from a whole screen down to one cell of a list.
#pragma once

#include "ui/framework/panels/CommonScenePanel.h"

namespace Tolvane {
struct UIPanelBaseCfg;
}

namespace Tolvane::Mirel::View::Panel {

// A subclass overrides UpdatePanel to draw its record:
//   void MailCell::UpdatePanel() {
//     UIPanelBase::UpdatePanel();
//     if (auto mail = DataAs<MailData>()) title->SetText(mail->title);
//   }
class UIPanelBase : public CommonScenePanel {
 public:
  // Makes the cell that GlobalConstant::UI_SPRITE_CFG names for the record's class, by default under the first
  // interface root. Logs an error and returns null if there is no such entry or template.
  static Ref<UIPanelBase> Create(UIDataPtr itemData, float scale, Ref<SceneObject> parent,
                                 AssetsManager::AssetsType sType);
  static const UIPanelBaseCfg* CellConfigOf(const UIDataBase& data);  // null if its class has no entry

  // Makes a grid with `gridChildCount` children show exactly `count`: copies `source` for the missing ones and hides
  // the surplus.
  static void CreatePrefab(Ref<SceneObject> parent, int count, int gridChildCount, Ref<SceneObject> source);

  const UIDataPtr& Data() const { return mData; }
  template <class T>
  std::shared_ptr<T> DataAs() const {
    return std::dynamic_pointer_cast<T>(mData);
  }
  virtual void SetData(UIDataPtr data);  // redraws, also for the same record
  virtual void Bind(UIDataPtr data) { SetData(std::move(data)); }
  virtual void Unbind(UIDataPtr data) {}

  virtual void UpdatePanel();
  void UpdatePanelDelay();  // one redraw at the end of the frame, however often it is asked; none while inactive

  void OpenPanel(UIDataPtr data) override;  // draws before the object becomes active
  void ClosePanel(Function callback) override;
  virtual void ResetPanel();
  virtual void GotoPrevStep();

  bool IsOpen() const { return isOpen; }
  void SetIsOpen(bool open) { isOpen = open; }
  bool IsLock() const { return isLock; }  // while it animates its opening or closing
  void SetIsLock(bool lock) { isLock = lock; }

  AssetsManager::AssetsType myAssetType = AssetsManager::AssetsType::UIPrefab;  // that its template was loaded with
  int64_t id = 0;                                                               // of its record

  static void Describe(engine::TypeInfo<UIPanelBase>& type);

 protected:
  UIDataPtr mData;
  bool isLock = false;
  bool isOpen = false;

 private:
  engine::Routine CallUpdatePanel();
};

}  // namespace Tolvane::Mirel::View::Panel
