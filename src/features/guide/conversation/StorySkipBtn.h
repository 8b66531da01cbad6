// Leads from the middle of a conversation to the round that ends it.
#pragma once

namespace Tolvane::Mirel::Guide::Content {

class StorySkipBtn : public engine::Component {
 public:
  void EnableSkip();
  void DisableSkip() { Allow(false); }

  static void Describe(engine::TypeInfo<StorySkipBtn>& type);

 private:
  void Allow(bool isAllowed);
  void OnClick();

  bool isAllow2Click_ = false;
};

}  // namespace Tolvane::Mirel::Guide::Content
