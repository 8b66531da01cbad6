// A place of the expedition's team.
#pragma once

namespace Tolvane {

class ButtonEx;
class ServantIconInfo;
namespace Mirel::Data::Entity {
struct MercenaryServant;
class ObservableSingleServant;
}  // namespace Mirel::Data::Entity

// A tap puts its servant into the next free place of the battle, or takes him out again. An empty one leads to the
// panel that fills it.
class ServantSpecialInfo : public engine::Component {
 public:
  enum class ServantType { servant, servantMercenary };

  void SetExpeditionInfo(const Mirel::Data::Entity::ObservableSingleServant& servant);
  void SetExpeditionMercenaryInfo(const Mirel::Data::Entity::MercenaryServant& servant);
  void SetNull();
  void SetMercenaryNull();
  void SetInfo(int64_t id, int rank, int star, int fashion, int level, int64_t rid, int64_t wid, int wpLv);

  void ServantOnClick();
  void AddServant();
  static bool IsFull();               // the battle has no free place
  static bool IsMercenaryMaxCount();  // it has its hired servant
  static int GetEnergy(int64_t id);

  int64_t id = 0;   // 0: empty
  int64_t rid = 0;  // of a hired one's owner
  int64_t wid = 0;  // his weapon
  ServantType currentType = ServantType::servant;

  Ref<SceneObject> NullType, ExsitType;  // the two faces, and their grounds
  Ref<engine::Sprite> typeBg1, typeBg2;
  Ref<ServantIconInfo> icon;
  Ref<engine::Label> nameLabel, svLevel, wpLevel;
  Ref<engine::Label> hp, readyLabel;  // the latter once he has fought on this expedition
  Ref<engine::Sprite> energySlider;
  Ref<SceneObject> selectIcon;  // his place in the battle, which its first child shows
  Ref<SceneObject> useIcon;     // he has fought
  Ref<ButtonEx> selectBtn, addServantBtn;

  void Awake() override;
  static void Describe(engine::TypeInfo<ServantSpecialInfo>& type);

 private:
  void SetEmpty(ServantType type, const char* ground);
  void MarkPlace(int place);
  void Unmark();
};

}  // namespace Tolvane
