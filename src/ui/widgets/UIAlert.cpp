#include "ui/widgets/UIAlert.h"

#include "engine/types/TypeInfo.h"
#include "engine/ui/Label.h"

namespace Tolvane {

using engine::Label;

void UIAlert::setData(std::string sTitle, std::string sInfo) {
  constexpr int kSize = 26;
  setDataFormat(std::move(sTitle), {{kSize, std::move(sInfo), 0}});
}

void UIAlert::setDataFormat(std::string sTitle, std::vector<UIAlertInfo> sInfo) {
  title_ = std::move(sTitle);
  infoFormat_ = std::move(sInfo);
}

void UIAlert::setListener(Function sListenerYes, Function sListenerNo) {
  listenerYes_ = std::move(sListenerYes);
  listenerNo_ = std::move(sListenerNo);
}

void UIAlert::setButton(bool sLockBackClick, const std::string& sYes, const std::string& sNo) {
  lockBackClick_ = sLockBackClick;
  Ref<SceneObject> yes = Owner()->FindChild("Center/btnYes"), no = Owner()->FindChild("Center/btnNo");
  if (!yes || !no) return;
  auto set = [](Ref<SceneObject> button, const std::string& caption, Ref<SceneObject> other) {
    button->SetActive(!caption.empty());
    button->FindChild("labelNameCh")->Get<Label>()->SetText(caption);
    if (caption.empty()) other->SetLocalPosition({0, other->LocalPosition().y, 0});
  };
  set(yes, sYes, no);
  set(no, sNo, yes);
}

// The lines stand below each other, all together around the place of the first.
void UIAlert::Start() {
  Ref<SceneObject> title = Owner()->FindChild("Center/labelTitle"), first = Owner()->FindChild("Center/labelInfo");
  if (!title || !first) return;
  title->Get<Label>()->SetText(title_);

  std::vector<Ref<Label>> labels;
  float height = 0;
  for (const UIAlertInfo& line : infoFormat_) {
    Ref<SceneObject> object = labels.empty() ? first : engine::Instantiate(first, first->Parent());
    Ref<Label> label = object->Get<Label>();
    label->SetFontSize(line.size);
    label->SetText(line.info);
    labels.push_back(label);
    height += static_cast<float>(label->Height() + line.spacing);
  }
  float top = first->LocalPosition().y + height / 2;
  for (size_t i = 0; i < labels.size(); ++i) {
    float lineHeight = static_cast<float>(labels[i]->Height() + infoFormat_[i].spacing);
    labels[i]->Owner()->SetLocalPosition({0, top - lineHeight / 2, 0});
    top -= lineHeight;
  }
}

void UIAlert::back() {
  if (!lockBackClick_) btnNo();
}

void UIAlert::Answer(const Function& listener) {
  engine::Destroy(Owner());
  listener();
}

void UIAlert::Describe(engine::TypeInfo<UIAlert>& type) {
  type.Method("btnYes", &UIAlert::btnYes).Method("btnNo", &UIAlert::btnNo).Method("back", &UIAlert::back);
}

}  // namespace Tolvane
