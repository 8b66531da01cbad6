#include "features/lobby/UIPublicity.h"

#include "config/ManagerCsv.h"
#include "model/GameState.h"
#include "ui/widgets/HelpPanelControl.h"

namespace Tolvane {

void UIPublicity::ShowPublicty(int id, const std::vector<int>&, const std::vector<std::string>&) {
  std::string text;
  for (const ManagerCsv::PublicityRow& row : GameTables().GetPublicityMath(id)) {
    for (const auto& [column, cell] : row) {
      if (column.starts_with("arg") && !cell.empty()) text += GameTables().GetNameStatic(cell) + "  ";
    }
    text += '\n';
  }
  if (const auto help = Mirel::View::Panel::HelpPanelControl::GetInstance()) help->OpenPanelByDesc(text);
}

}  // namespace Tolvane
