// The card in one place of the team.
#pragma once

namespace Tolvane::Mirel::Data::Entity {
class ObservableSingleServant;
}

namespace Tolvane {

class ButtonEx;

// Shows a servant, an empty place or a locked one. A tap opens the servant list.
class ServantPrefab : public engine::Component {
 public:
  static constexpr float PHOTO_SCALE_V = 0.7f;  // at this scale the portrait shows its whole texture

  void SetNull();
  void SetLock();
  void SetInfo(const Mirel::Data::Entity::ObservableSingleServant& own);
  void SetInfo(int64_t svCardID, int lv, int rankLv, int starLv, int64_t wpID, int serial);  // a prescribed servant
  // The serial counts only for a mercenary.
  void SetExpeditionInfo(int64_t servantId, int lv, int rank, int star, int energy, bool isMercenary, int serial);
  void SetActivityInfo(int64_t servantId, int lv, int rank, int star, int energy, bool isMercenary, int serial);

  static void SetServantEnergy(int energy, Ref<SceneObject> bar);  // each child stands for 100 points
  void SetPhoto(int64_t id, int fashion) { DrawPhoto(photo, speicalPhoto, id, fashion); }
  // Shows the one that has the outfit; the first is for the default.
  static void DrawPhoto(Ref<engine::TextureWidget> photo, Ref<engine::TextureWidget> outfitPhoto, int64_t id,
                        int fashion);
  void SetUpImg(int64_t sid);
  void SwitchView();

  int64_t id = 0;    // 0 while empty
  int64_t wpID = 0;  // of a prescribed servant
  int serial = 0;

  Ref<SceneObject> servant, nullIcon, lockBg;  // the three faces
  Ref<SceneObject> energy, energyBg, star, challageIcon, meracenaryIcon, upImg;
  Ref<engine::Label> _Level, _Name;
  Ref<engine::TextureWidget> photo, speicalPhoto;  // the default outfit, and any other
  Ref<engine::Sprite> rank;
  Ref<ButtonEx> lockBtn;  // swallows taps

  void Awake() override;
  static void Describe(engine::TypeInfo<ServantPrefab>& type);

 private:
  void Fill(int64_t svCardID, int lv, int rankLv, int starLv, int outfit);
  Ref<ButtonEx> PreviewButton() const;
  void OpenPreview();
};

}  // namespace Tolvane
