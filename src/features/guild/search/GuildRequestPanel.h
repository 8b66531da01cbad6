// The guild screen of a player without a guild: he looks for one and applies, or founds his own.
#pragma once

#include "features/guild/GuildUserManager.h"
#include "ui/framework/panels/UIPanelBase.h"

namespace Tolvane {
class GuildRequestView;
class GuildSelectedInfoView;
class GuildWindow;
class SelectGuildImgControl;
class SelectSortingControl;
}  // namespace Tolvane

namespace Tolvane::Mirel::View::Panel {

class GuildRequestPanel : public UIPanelBase {
 public:
  static inline Ref<GuildRequestPanel> current;
  enum class BtnType { request = 1, seek = 2 };  // a row of his applications, of the guilds

  void OpenPanel(UIDataPtr data) override;

  // The guilds. A search hides the order, the filter and the pages.
  void ReFreshSeekList();
  void ShowPage(int page);  // in the chosen order, from 1
  void KeepPage();          // the server has refused the new one
  void SelectLastPage();
  void SelectNextPage();
  void Seek();
  void SeekClear();

  // The chosen guild, and applying
  void OpenInfoView(const std::string& id, const GuildSimple& info);
  void CloseInfoView();
  void Request();
  void TestRequest();    // to the guild whose id he has typed
  void CannelRequest();  // takes the applications off the list
  void ReFreshRequestList();
  bool CanRequest(int count) const;  // a guild with so many members has room
  bool IsRequest(const std::string& id) const;

  // Founding
  void OpenCreatePanel();
  void SetCreateBtnUI();
  void Create();

  Ref<GuildRequestView> view;
  Ref<SelectSortingControl> sortPanel;
  Ref<engine::Toggle> toggle;  // on: lists only guilds with room
  Ref<engine::TextInput> seekLabel;
  Ref<ButtonEx> seekBtn, clearBtn;
  Ref<engine::ScrollView> seekScroll;
  Ref<SceneObject> seekGrid;
  Ref<SceneObject> seekRemindText;  // stands in an empty list
  Ref<SceneObject> paging;
  Ref<ButtonEx> lastBtn, nextBtn;
  Ref<engine::Label> pageText;

  Ref<GuildSelectedInfoView> infoView;
  Ref<ButtonEx> requestBtn, requestingBtn, disRequestBtn;  // apply; has applied; has just left another guild

  Ref<GuildWindow> requestView;  // the applications
  Ref<ButtonEx> requestListBtn, closeRequestViewBtn, testRequestBtn;
  Ref<SceneObject> requestGrid;
  Ref<SceneObject> requestRemindText;  // stands in an empty list
  Ref<engine::TextInput> requestLabel;
  Ref<engine::Label> numberText;

  Ref<SelectGuildImgControl> guildImgPanel;  // on the whole creation part
  Ref<ButtonEx> openCreatePanelBtn, closeCreatePanelBtn, createBtn, disCreateBtn;
  Ref<engine::TextInput> createNameLabel, createTalkLabel;
  Ref<engine::Label> needDiamond;

  void Awake() override;
  void OnDisable() override;
  static void Describe(engine::TypeInfo<GuildRequestPanel>& type);

 private:
  GuildUserManagerViewModel& Guilds() const;
  void BindButtons();
  void ShowSearch(bool isSearching);
  void ShowRows(Ref<SceneObject> grid, const std::vector<GuildSimple>& guilds, BtnType type);
  void InitPageIndex();
  void SetPage(int page);
  void Apply(const std::string& guild);
  void SetRequestBtn();
  void RemainTime();
  void ExplainCreation();

  Ref<SceneObject> seekPrefab_;
  int pageIndex_ = 1;
  int listedPage_ = 1;                 // differs while an answer is to come
  std::string currentRequestGuildID_;  // the chosen guild
  int count_ = 0;                      // its members
};

}  // namespace Tolvane::Mirel::View::Panel
