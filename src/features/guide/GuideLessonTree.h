// A lesson: a chain of rounds, each of which shows something and may wait for the player.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/graph/Graph.h"
#include "features/guide/lesson/ClaimInfo.h"

namespace Tolvane {
class ButtonEx;
}

namespace Tolvane::Mirel::Guide {

namespace Event {
struct BtnUIEvent;
struct ResponsiveEvent;
}  // namespace Event
namespace DataModel {
enum class ActionEvent;
}

class GLTNode;
class GuideRound;
class GuideRoundNode;

// Read from guide/lesson/lesson00101.graph.json; docs/content.md shows one. Ids of nodes grow along the chain. It
// always ends by itself: what cannot go on stops it as failed. Whoever starts it hears of the end.
class GuideLessonTree : public engine::Graph {
 public:
  enum class RunningMode { unassign, normalMode, continueMode, storyPlayMode, debugStoryMode, guideTaskMode };
  using ActionEvent = DataModel::ActionEvent;

  // Before the start
  void Init(int recID, const std::string& storyID, RunningMode mode);  // texts, curtain and music
  int TryInitContinuePlan(int state);  // the node at which a broken-off lesson goes on; -1: it cannot

  int GetRecID() const { return recID_; }                  // of its trigger; -1 for a story
  const std::string& storyID() const { return storyID_; }  // empty: it has none
  RunningMode GetRunningMode() const { return runningMode_; }
  bool IsRunningStoryMode() const;
  bool HasStoryConversation() const { return hasStory_; }  // it is played behind the curtain

  // Two wishes of the lesson about the team screen
  bool IsAllowReadSelectedSvCache() const { return isAllowReadSelectedSvCache_; }
  void SetAllowReadSelectedSvCache(bool allow) { isAllowReadSelectedSvCache_ = allow; }
  bool IsIgnoreEmptySlotWarning() const { return isAllowIngoreEmptySlotWarning_; }
  void SetIngoreEmptySlotWarning(bool ignore) { isAllowIngoreEmptySlotWarning_ = ignore; }

  // Going on. Rounds that are jumped over are finished without their commands.
  void Continue(int index = 0);
  void EnterNode(GLTNode& node);
  void EnterNode2(GuideRoundNode& node);  // runs only its after-list
  void Jump2Node(int targetNodeID, bool isOnlyRunA4Cmd);

  // For the button that skips a story
  int FindConversationEndNodeID() const;  // -1: none
  void TryExecSkipActionOnEndRound();     // if that is the present one
  void ExecSkipNodesStory(int targetNodeID) { Jump2Node(targetNodeID, true); }

  // What the present round waits for
  void BindPlayerAction(int triggerKey, GuideRound& round);  // the id of the trigger object
  void BindRespEventAction(int respEvtKey, GuideRound& round);
  void ResetAction();
  bool IsValidButtonExObj(Ref<ButtonEx> button) const;
  bool LeadsInto(const SceneObject& window) const;  // a round is about one of the buttons there
  bool GetIsWait4SpecifiedAction(ActionEvent action) const;
  void OnBtnUIEvt(const Guide::Event::BtnUIEvent& evt);
  void OnResponsiveEvt(const Guide::Event::ResponsiveEvent& evt);

  // When the lesson ends
  void CloseLesson();  // accepts no further action
  void TryRecoverPreviousBGM();
  void ClearRounds();

  GLTNode* CurrentNode() const { return currentNode_; }  // null unless it runs
  GuideRound* CurrentRound() const;                      // null as well at another kind of node
  const std::string& Sentence(int index) const;          // in the player's language; empty when there is none
  const std::string& WholeLine(const std::string& sentence) const;
  static std::string CurrentLanguageOrigLine(const std::string& line);  // of a line with all languages

  DataModel::ClaimInfo claimInfo;
  std::string sentenceFileName;  // below Config/lesson/

  void OnStarted() override;
  void OnUpdate() override;
  void OnStopped(bool success) override;
  void OnPaused() override;
  void OnResumed() override;
  bool UsesLocalBoard() const override { return true; }
  static void Describe(engine::TypeInfo<GuideLessonTree>& type);

 private:
  std::vector<GuideRound*> Rounds() const;
  void DropUnknownTasks();
  void LoadSentences();
  void StartMusic() const;
  void Enter(GLTNode& node);
  void Run();
  void Fail(std::string_view why);
  GLTNode* Next(int index);
  GLTNode* PassTo(int targetNodeID);
  void Accept(std::map<int, GuideRound*>& rounds, int key);

  int recID_ = -1;
  RunningMode runningMode_ = RunningMode::unassign;
  std::string storyID_;
  bool hasStory_ = false;
  bool isAllowReadSelectedSvCache_ = true;
  bool isAllowIngoreEmptySlotWarning_ = false;

  std::vector<std::string> sentenceList_;
  std::map<std::string, std::string> sentenceAllList_;  // whole lines by their sentence

  GLTNode* currentNode_ = nullptr;
  int enteredInFrame_ = -1;            // so that a round takes one step in a frame
  std::vector<int> continuePlayPlan_;  // nodes still to be visited before the links count again
  std::map<int, GuideRound*> playerActionDict_;
  std::map<int, GuideRound*> responsiveActionDict_;
  int acceptedKey_ = -1;  // the last trigger object whose action has come
  int acceptedInFrame_ = -1;
};

}  // namespace Tolvane::Mirel::Guide
