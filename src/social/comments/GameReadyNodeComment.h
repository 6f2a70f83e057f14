#pragma once
#include "net/protocol/social.pb.h"
#include "ui/RadioButton.h"

struct GameReadyDataModel;
class GameReadyCommentTip;

// On the ready page of a game: a heart for it, and the way to its comments.
class GameReadyNodeComment : public Component {
  COMPONENT(GameReadyNodeComment, Component)
 public:
  Ref<RadioButton> likeRadio;
  Ref<SceneObject> gameCommentBtn;
  Ref<Text> commentNum;
  Ref<GameReadyCommentTip> completeCommentTip;

  // Once, at the start of the app: ready pages get it from then on.
  static void Connect();

  void Refresh(const GameReadyDataModel& model);
  void OnWake() override;

 private:
  void ShowCount(int count);
  void OnLikeGame();
  void GameCommentBtnClick();
  int gameId_ = 0;
  bool isRelaxGame_ = false;
};
