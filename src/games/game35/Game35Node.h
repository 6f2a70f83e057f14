#pragma once
#include "game/kit/GameOf.h"
#include "games/game35/Game35CheckPointDataModel.h"
#include "games/game35/Game35Item.h"

namespace game35 {

// Read the words that come on stage, and find the one that didn't.
class Game35Node : public GameOf<Game35CheckPointDataModel> {
  COMPONENT(Game35Node, SingleGameBase)
 public:
  Ref<SceneObject> up, down, light, mapParent;
  Ref<Text> upText, downText;
  int wrongNum = 0;  // mistakes in this question

  void InitGameDataAndPnl() override;
  void LoadRoundScene() override;
  void RoundStart() override;
  void OnClick(Game35Item& item);
  void TimeUp() override;
  Gesture Answer(bool right) override;

  const Game35Question& Question() const { return question_; }

 private:
  // A question after the other, until the round ends.
  Routine Refresh();
  void Show(SceneObject& sign, Text& text, int word, float height);
  void CreatMap();
  Routine Answered(bool isRight);
  // The spotlight swings there; without a place it hangs straight.
  void Light(const SceneObject* place);
  void ThrowRoses();
  Game35Item& RightItem() const;

  std::vector<std::string> allTexts_;
  float cardSize_ = 0;  // of the words on the cards
  Game35Question question_;
  std::vector<Ref<Game35Item>> allItems_;
  double startTime_ = 0;  // the cards have come
};

}  // namespace game35
