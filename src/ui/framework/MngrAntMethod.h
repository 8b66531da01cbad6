// Shows what follows an event, such as rewards, level-ups and lessons, one after the other.
#pragma once

#include <memory>
#include <vector>

namespace Tolvane {

//   MngrAntMethod::instance()->AddAnt(std::make_shared<MngrAntMethodData::IMngrAntMethod_ShowLevelUP>(4, 5, 20, 80));
class MngrAntMethod : public engine::Component {
 public:
  // One presentation. An item that throws counts as over.
  struct IMngrAntMethod {
    virtual ~IMngrAntMethod() = default;
    virtual float SortID() const { return 0; }  // the lowest runs first; equal ones in the order of arrival
    virtual bool IsDoneOver() const = 0;        // asked only after Done
    virtual bool IsRunInBattle() const { return false; }
    virtual bool IsLesson() const { return false; }
    virtual bool WaitsFor(const IMngrAntMethod& other) const { return false; }  // then that one runs in between
    virtual void Done() = 0;  // starts it, or resumes it after one that it has waited for
  };
  using Item = std::shared_ptr<IMngrAntMethod>;

  static Ref<MngrAntMethod> instance();  // created on first use and kept across scenes

  void AddAnt(Item item);  // never displaces the running item
  bool Run() const { return isRun_; }
  void SetRun(bool run) { isRun_ = run; }  // while false, nothing starts or ends
  void Clear();                            // for a restart of the game

  // During a fight the current list is that of the battle's items; the others wait.
  const std::vector<Item>& GetCurrPlayList() const;  // the running item first
  int GetCurrPlayListLen() const { return static_cast<int>(GetCurrPlayList().size()); }
  bool GetCurrPlayListContainsGuide() const;

  void Update() override;

 private:
  struct PlayList {
    std::vector<Item> items;
    bool isDone = false;  // the first item has been started
  };
  static void Done(PlayList& list);

  PlayList antList_;
  PlayList antListInBattle_;
  bool isRun_ = true;
};

}  // namespace Tolvane
