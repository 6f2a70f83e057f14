#pragma once
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/motion/Tween.h"
#include "eval/battle/BattleGame1Item.h"
#include "eval/battle/BattleGamePageBase.h"
#include "eval/battle/Rules.h"

// Battle game 1: two nets of dots, one line a turn. See `Rules.h`.
class BattleGame1Page : public BattleGamePageBase {
  COMPONENT(BattleGame1Page, BattleGamePageBase)
 public:
  // Of net 0 and net 1.
  Color player1Color, player2Color;
  std::vector<Ref<SceneObject>> playerItemParents;
  // The finger's line, those that are drawn, and what these lie on.
  Ref<Image> previewLine;
  Ref<SceneObject> lines, shades;
  // The dot that a finger pulls from; one at a time.
  Ref<BattleGame1Item> dragged;

  void GameInit() override;
  void GetUserOperationAction(const wire::BattleAction_S2C& action) override;
  void RoundChange(const wire::BattleRoundChange_S2C& turn) override;
  void GameCountOver(const wire::BattleGameCountOver_S2C& over) override;
  void GaveUp(const wire::BattleGameGaveUp_S2C& gaveUp) override;
  void GameOver(const wire::BattleGameOver_S2C& over) override;
  void Recover(const wire::BattleGameDataRecovery_S2C& state) override;

  const battle::Board& GetBoard() const { return board_; }
  // Only the user's own net takes touches.
  void InitGameRegion(int selfIndex);
  // Null outside of the net.
  BattleGame1Item* GetTargetItem(int net, int row, int column) const;
  bool CanConnect(const BattleGame1Item& item1, const BattleGame1Item& item2) const;
  // The user's line: stands at once, and stays when the server agrees.
  void ConnectAndNote(const BattleGame1Item& item1, const BattleGame1Item& item2);
  void ShowPreviewLine(const BattleGame1Item& item, Vec2 end);
  void HidePreviewLine();
  static Color Shade(const Color& color);
  // Says no.
  static Tween Shake(SceneObject& object);

 private:
  struct Bar {
    Ref<Image> line, shade;
  };
  void DrawLine(int net, const battle::Line& line, bool isSlow);
  // It stood already: it shakes and goes.
  void RefuseLine(int net, const battle::Line& line);
  void RefreshDots(int net, const battle::Line& line);
  void ClearBoard();
  void StopDrag();
  void ShowWinningWay();
  int NetOf(const std::string& userId) const;
  const Color& ColorOf(int net) const { return net ? player2Color : player1Color; }

  battle::Board board_;
  std::map<size_t, Bar> bars_;  // by the middle of the line
  // The user's line that the server hasn't sent back yet.
  std::optional<battle::Line> unconfirmed_;
};
