#include "config/ManagerCsv.h"
#include "core/DynamicTokenReplacer.h"
#include "core/PausePool.h"
#include "engine/base/Text.h"
#include "engine/time/Time.h"
#include "engine/types/TypeRegistry.h"
#include "features/guide/GuideLessonTree.h"
#include "features/guide/Stage.h"
#include "features/guide/conversation/ConversationManager.h"
#include "features/guide/conversation/ConversationTextUI.h"
#include "features/guide/conversation/IntroLayers.h"
#include "features/guide/hints/PhoneDialogLayer.h"
#include "features/guide/stage/LogLayer.h"
#include "features/guide/stage/ScreenMask.h"
#include "features/guide/tasks/GuideTasks.h"

namespace Tolvane::Mirel::Guide {

std::string SentenceTask::Text() const {
  const GuideLessonTree* tree = enableSentenceMapping ? lessonTree() : nullptr;
  const std::string& text = tree && !tree->Sentence(sentenceIdx).empty() ? tree->Sentence(sentenceIdx) : wordStr;
  return engine::Text::Replace(DynamicTokenReplacer::GetInstance().Replace(text), "\\n", "\n");
}

std::string SentenceTask::Info() const { return Summary(Task::Info(), 10); }

std::string SentenceTask::Summary(const std::string& shortName, int letters) const {
  const GuideLessonTree* tree = lessonTree();
  const std::string text = !enableSentenceMapping ? wordStr : tree ? tree->Sentence(sentenceIdx) : "";
  return text.empty() ? Task::Info() : shortName + ":" + engine::Text::Slice16(text, 0, letters);
}

void SentenceTask::Describe(engine::TypeInfo<SentenceTask>& type) {
  FIELDS(enableSentenceMapping, sentenceIdx, wordStr);
}

namespace {

using Content::ConversationManager, Content::Stage;

std::string NameOf(const std::string& key) { return ManagerCsv::GetInstance().GetNameStatic(key); }

// In the player's language, or as the lesson has it if the tables do not know the character.
std::string NameOf(const DataModel::ConversationRole& role) {
  const std::string key = "role" + role.roleSN, name = NameOf(key);
  return name == key && !role.name.empty() ? role.name : name;
}

void AddToLog(const std::string& name, const std::string& text) {
  const bool hasName = name != ConversationManager::HideNameTag;
  std::string log = (hasName ? DynamicTokenReplacer::GetInstance().Replace(name) : "") + "\n" + text;
  const auto open = std::ranges::count(Content::ConversationTextUI::FindUnclosedBeginSymbols(text), '[');
  for (int i = 0; i < open; ++i) log += "[-]";  // the next line has colours of its own
  Stage::GetInstance()->logLayer->AddLog(log);
}

void SpeakAside(const std::string& text, const std::string& name, bool isHideConversation) {
  Stage::GetInstance()->conversationMngr->SpeakAside(text, name, isHideConversation, -1);
  AddToLog(name, text);
}

// The narrator's line, which stays for a while. One that leaves the player free does not hold up a paused battle.
class A_speak : public SentenceTask {
 public:
  std::string icon;
  float delaytime = 0;
  bool isOperate = false;

  void OnExecute() override {
    const Ref<Stage> stage = Stage::GetInstance();
    stage->asideIntroLayer->Speak(icon, Text());
    if (isOperate) stage->screenMask->EndScreenProtect();
    passedtime_ = 0;
    isSpeak_ = false;
  }
  void OnUpdate() override {
    if (std::exchange(isSpeak_, true)) passedtime_ += engine::Time::UnscaledDelta();
    if (passedtime_ > delaytime || (isOperate && PausePool::AllPaused())) EndAction(true);
  }
  static void Describe(engine::TypeInfo<A_speak>& type) { FIELDS(icon, delaytime, isOperate); }

 private:
  float passedtime_ = 0;
  bool isSpeak_ = false;  // since an earlier step
};

// Lessons count a title's pivots line by line, while the engine's sides go round.
enum class Pivot { TopLeft, Top, TopRight, Left, Center, Right, BottomLeft, Bottom, BottomRight };

engine::Side SideOf(Pivot pivot) {
  using enum engine::Side;
  constexpr std::array kSides{TopLeft, Top, TopRight, Left, Center, Right, BottomLeft, Bottom, BottomRight};
  return kSides[std::min<size_t>(static_cast<size_t>(pivot), kSides.size() - 1)];  // a lesson may give any number
}

class B_speak : public SentenceTask {
 public:
  bool isBottomLine = false;
  engine::Alignment align = engine::Alignment::Left;
  int fontSize = 32;
  Vec2 offset;
  Pivot pivot = Pivot::Center;
  Color col{1, 1, 1, 1};

  void OnExecute() override {
    Content::BgIntroManager& titles = *Stage::GetInstance()->bgIntroManager;
    const Content::BgIntroManager::Title title{Text(), offset.x, offset.y, col, align, fontSize, SideOf(pivot)};
    isBottomLine ? titles.ShowBottomTitle(title) : titles.ShowTopTitle(title);
    EndAction(true);
  }
  static void Describe(engine::TypeInfo<B_speak>& type) { FIELDS(isBottomLine, align, fontSize, offset, pivot, col); }
};

// A line of one of the lesson's roles. Without such a role it is spoken as an aside.
class C_roleSpeak : public SentenceTask {
 public:
  int roleIdx = -1;
  std::string faceStr;
  std::string spRoleName;  // the key of another name for the speaker
  bool isLanguage = false;

  void OnExecute() override {
    if (const DataModel::ConversationRole* role = Role()) {
      const std::string name = spRoleName.empty() ? NameOf(*role) : NameOf(spRoleName);
      Stage::GetInstance()->conversationMngr->RoleSpeak(*role, Text(), -1, faceStr, -1, name, isLanguage);
      AddToLog(name, Text());
    } else {
      engine::Log::Error("{}: a line is spoken by role {}, which the lesson lacks", lessonTree()->Name(), roleIdx);
      SpeakAside(Text(), spRoleName.empty() ? "" : NameOf(spRoleName), false);
    }
    EndAction(true);
  }

  std::string Info() const override { return Summary("C_rS", 6); }
  std::string I_GetRoleName() const override {
    const bool isTag = spRoleName.starts_with("[") || spRoleName.starts_with("N/A@[");
    if (!spRoleName.empty() && spRoleName != ConversationManager::HideNameTag && !isTag) return spRoleName;
    const DataModel::ConversationRole* role = Role();
    return role ? role->name : "";
  }
  static void Describe(engine::TypeInfo<C_roleSpeak>& type) { FIELDS(roleIdx, faceStr, spRoleName, isLanguage); }

 private:
  const DataModel::ConversationRole* Role() const {
    const auto& roles = lessonTree()->claimInfo.role;
    return roleIdx >= 0 && roleIdx < std::ssize(roles) ? &roles[roleIdx] : nullptr;
  }
};

class C_speakAside : public SentenceTask {
 public:
  std::string spName;  // the key of the speaker's name
  bool isHideConversation = true;

  void OnExecute() override {
    SpeakAside(Text(), spName.empty() ? "" : NameOf(spName), isHideConversation);
    EndAction(true);
  }
  std::string Info() const override { return Summary("C_sA", 6); }
  std::string I_GetRoleName() const override {
    const std::string tag = ConversationManager::HideNameTag;
    return spName.empty() ? tag : tag + "@" + spName;
  }
  static void Describe(engine::TypeInfo<C_speakAside>& type) { FIELDS(spName, isHideConversation); }
};

class D_speak : public SentenceTask {
 public:
  void OnExecute() override {
    Stage::GetInstance()->dialogLayer->Speak(Text());
    EndAction(true);
  }
  std::string I_GetRoleName() const override { return "引导精灵"; }
  static void Describe(engine::TypeInfo<D_speak>& type) {}
};

}  // namespace

void AddSpeechTasks(engine::TypeRegistry& types) {
  types.AddEnum<Pivot>("Tolvane.Mirel.Guide.Pivot",
                       VALUES(Pivot, TopLeft, Top, TopRight, Left, Center, Right, BottomLeft, Bottom, BottomRight));
  types.Add<SentenceTask>();
  types.Add<A_speak>("Tolvane.Mirel.Guide.A_speak");
  types.Add<B_speak>("Tolvane.Mirel.Guide.B_speak");
  types.Add<C_roleSpeak>("Tolvane.Mirel.Guide.C_roleSpeak");
  types.Add<C_speakAside>("Tolvane.Mirel.Guide.C_speakAside");
  types.Add<D_speak>("Tolvane.Mirel.Guide.D_speak");
}

}  // namespace Tolvane::Mirel::Guide
