// A row of the picker: one of the player's servants, with his weapons to choose from.
#pragma once

namespace Tolvane {

class ButtonEx;
class ServantIconInfo;
class ServantWpIconInfo;
namespace Mirel::Data::Entity {
class ObservableSingleServant;
}

class GuildMyServantInfo : public engine::Component {
 public:
  void SetMyServantInfo(Mirel::Data::Entity::ObservableSingleServant& _sv);
  void MarkChosen();  // as the guild's tab has it
  void SelectWp(int64_t _wid);
  void ServantClickEvent();

  Ref<ButtonEx> Btn;
  Ref<ServantIconInfo> servantIcon;
  Ref<engine::Label> nameText, level, wpLevel;
  std::vector<Ref<ServantWpIconInfo>> wpWidgets;
  Ref<SceneObject> selectIcon;
  Ref<SceneObject> lentMark;

  void Awake() override;
  static void Describe(engine::TypeInfo<GuildMyServantInfo>& type);

 private:
  int64_t currentSID_ = 0;
};

}  // namespace Tolvane
