#include "ui/framework/ScreenTools.h"

#include "assets/AtlasPool.h"
#include "config/NeededRow.h"
#include "config/TypeCsvServant.h"
#include "config/TypeCsvServantClient.h"
#include "core/StringUtil.h"
#include "engine/ui/UiTween.h"
#include "model/GameState.h"
#include "model/progress/Story.h"
#include "net/NetworkAlertUI.h"
#include "net/ProtocolManager.h"
#include "rules/Allowed.h"
#include "rules/RewardEntries.h"
#include "rules/ServantInfoHelper.h"
#include "ui/framework/UISceneManager.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/items/GetAwardsPanel.h"
#include "ui/widgets/ConfirmPanel.h"
#include "ui/widgets/UIAlert.h"
#include "ui/widgets/UITool.h"
#include "ui/widgets/UIUtil.h"

namespace Tolvane::ScreenTools {

using namespace Mirel::View::Panel;
using Mirel::Data::Entity::RewardEntries;

namespace {

// The copies that are there, whoever has opened them.
struct Popups {
  std::map<std::string, Ref<SceneObject>> byPath;
};

}  // namespace

// Parts

void Show(Part part, bool shown) {
  if (part.Object() && part.Object()->ActiveSelf() != shown) part.Object()->SetActive(shown);
}

bool IsShown(Part part) { return part.Object() && part.Object()->ActiveSelf(); }

Vec2 PositionOf(Part part) { return part.Object() ? Vec2(part.Object()->LocalPosition()) : Vec2(0); }

void Place(Part part, Vec2 position) {
  if (part.Object()) part.Object()->SetLocalPosition({position, 0});
}

void Scale(Part part, float scale) {
  if (part.Object()) part.Object()->SetLocalScale(Vec3(scale));
}

void SetText(Ref<engine::Label> label, std::string_view text) {
  if (label) label->SetText(text);
}

void SetTint(Ref<engine::Widget> widget, Color tint) {
  if (widget) widget->SetTint(tint);
}

void SetAlpha(Ref<engine::Widget> widget, float alpha) {
  if (widget) widget->SetAlpha(alpha);
}

void FadeIn(Ref<engine::Widget> widget, float seconds, float delay) {
  if (!widget) return;
  widget->SetAlpha(0);
  engine::TweenAlpha::Begin(widget->Owner(), seconds, 1)->delay = delay;
}

void SetSize(Ref<engine::Widget> widget, int width, int height) {
  if (!widget) return;
  widget->SetWidth(width);
  widget->SetHeight(height);
}

void SetSpriteName(Ref<engine::Sprite> sprite, std::string_view name) {
  if (sprite) sprite->SetSpriteName(name);
}

void SetFill(Ref<engine::Sprite> sprite, float amount) {
  if (sprite) sprite->SetFillAmount(amount);
}

void SetIcon(Ref<engine::Sprite> sprite, const std::string& name) {
  if (!sprite) return;
  const std::string icon = name;  // which may be the sprite's own
  sprite->SetSpriteName("");      // the new atlas need not have the old name
  sprite->SetSheet(AtlasPool::getInstance().getAtlast(icon));
  sprite->SetSpriteName(icon);
}

void FitSprite(Ref<engine::Sprite> sprite, std::string_view name) {
  if (!sprite) return;
  sprite->SetSpriteName(name);
  sprite->FitPicture();
}

void FitSprite(Ref<engine::Sprite> sprite, Asset<engine::Atlas> atlas, std::string_view name) {
  if (!sprite) return;
  sprite->SetSpriteName("");
  sprite->SetSheet(std::move(atlas));
  FitSprite(sprite, name);
}

void FitIcon(Ref<engine::Sprite> sprite, const std::string& name) {
  SetIcon(sprite, name);
  if (sprite) sprite->FitPicture();
}

void OnClick(Ref<ButtonEx> button, Function handler) {
  if (button) button->onClick.Add(std::move(handler));
}

void SetKey(Ref<ButtonEx> button, int64_t id) {
  if (!button) return;
  button->btnTypeKey = id == 0 ? "" : std::to_string(id);
  if (id != 0) ButtonExRegCenter::GetInstance().Reg(button->btnType, button->btnTypeKey, button->Owner());
}

Ref<SceneObject> Child(Ref<SceneObject> parent, std::string_view path) {
  return parent ? parent->FindChild(path) : nullptr;
}

Ref<SceneObject> ChildAt(Ref<SceneObject> parent, int index) {
  Ref<SceneObject> child = parent ? parent->Child(index) : nullptr;
  if (parent && !child) engine::Log::Error("{} has no child {}", parent->Path(), index);
  return child;
}

void LogMissingComponent(const SceneObject& object) {
  engine::Log::Error("{} is not the part that its cell expects", object.Path());
}

// Texts

std::string StaticText(std::string_view key) { return GameTables().GetNameStatic(key); }

std::string FillAll(std::string text, const std::vector<std::string>& values) {
  return StringUtil::Fill(std::move(text), values);
}

std::string Grouped(int64_t number) { return UIUtil::GetToString(std::to_string(number)); }

std::string CountText(int64_t count) { return "x" + Grouped(count); }

std::string Tinted(const std::string& text, Color tint) { return UITool::GetRichText(text, tint); }

Color QualityTint(int quality) {
  constexpr Color kTints[] = {Kit::kMist, Kit::Rgb(0xAEACC1), Kit::kMint, Kit::kSky, Kit::kViolet, Kit::kGold};
  return kTints[quality > 0 && quality < std::ssize(kTints) ? quality : 0];
}

const TypeCsvServantClient* ServantClientOf(int64_t servantID) {
  const auto* servant = NeededRow<TypeCsvServant>(&ManagerCsv::GetServant, servantID);
  return servant ? NeededRow(&ManagerCsv::GetServantClient, servant->client_id) : nullptr;
}

std::string NicknameOf(int64_t servantID) {
  const TypeCsvServantClient* client = ServantClientOf(servantID);
  return client ? GameTables().GetName(client->nickname) : "";
}

// Tips and questions

bool IsBusy() { return Mirel::Data::NetIO::ProtocolManager::GetInstance().CheckNormalMsg(); }
void Warn(const std::string& key) { NetworkAlertUI::TryShowWarningTipByTag(key); }

bool WarnIfRefused(const std::string& answer) {
  if (IsAllowed(answer)) return false;
  Warn(answer);
  return true;
}

void Ask(const std::string& title, const std::string& question, Function yes, Function no) {
  if (const Ref<ConfirmPanel> box = ConfirmPanel::GetInstance())
    box->OpenPanel(title, question, std::move(yes), std::move(no));
}

Ref<UIAlert> Alert(const std::string& title, const std::string& text, Function yes, Function no) {
  const Ref<UIAlert> alert = GUtilUISuper::show<UIAlert>("UIAlert");
  if (!alert) return nullptr;
  alert->setData(title, text);
  alert->setListener(std::move(yes), std::move(no));
  return alert;
}

// Ways and pop-ups

void GoTo(UISceneID screen, UIDataPtr data, UISceneStatePtr back) {
  auto& screens = Mirel::View::UIFrame::UISceneManager::getInstance();
  screens.Goto(back ? std::move(back) : screens.GetCurrentUISceneState(), StateOf(screen, std::move(data)));
}

Ref<SceneObject> MakePopup(const std::string& path, AssetsType type) {
  Ref<SceneObject>& popup = engine::Services::Get<Popups>().byPath[path];
  if (!popup)
    popup = UITool::GetPanelObject(path, AssetsManager::isMemoryUnloadOnClose() ? type : AssetsType::UIPrefab);
  return popup;
}

// Rewards

void TakeReward(const LootObjects& reward, Function onClosed) {
  RewardEntries entries = RewardEntries::Take(reward);
  GetAwardsPanel::Announce(UITool::GetLootDataList(entries.weapons, std::move(entries.loots)), std::move(onClosed));
}

}  // namespace Tolvane::ScreenTools

namespace Tolvane {

void ProvideScreenTools() {
  using namespace Mirel::Data::Entity;
  ServantInfoHelper::Ask = &ScreenTools::Ask;
  Story::TakeReward = [](const LootObjects& reward) { ScreenTools::TakeReward(reward); };
}

}  // namespace Tolvane
