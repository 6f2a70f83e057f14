#pragma once
#include "game/teaching/BaseTeaching.h"
#include "game/teaching/GameTeachingNode.h"
#include "game/teaching/TeachingFrame.h"
#include "tests/games/GameTest.h"
#include "tools/play/Person.h"

// The tutorial of one game. `TutorialTest` learns all of them; here it is what one of them shows.
template <class Node>
class LessonTest : public GameTestOf<Node> {
 protected:
  static void OpenLesson(int game, GameTeachingTypeEnum type = GameTeachingTypeEnum::Normal) {
    GameTeachingNode::OpenGameTeaching(game, wire::CHALLENGE, wire::GAME_TYPE_NORMAL, false, type);
    LessonTest::Frames(3);
  }
  static TeachingFrame& Frame() {
    return *GameTeachingNode::gameTeachingNode->Host().template GetBelow<TeachingFrame>();
  }
  static BaseTeaching& Teaching() {
    return *GameTeachingNode::gameTeachingNode->Host().template GetBelow<BaseTeaching>();
  }
  // Each sentence is tapped away, and who `follows` also answers right.
  template <class Condition>
  static void Await(Condition condition, bool follows = false) {
    Person follower({"following", 0.4f, 1000});
    for (int i = 0; i < 1500 && !condition(); ++i) {
      if (Frame().talk->callBack && !follower.IsActing()) LessonTest::Tap({540, 200});
      if (follows) follower.Play();
      LessonTest::Frames();
    }
    ASSERT_TRUE(condition());
  }
};
