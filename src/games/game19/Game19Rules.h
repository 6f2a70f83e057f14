#pragma once
#include <string>
#include <vector>

#include "engine/Random.h"
#include "game/GameRoundConfig.h"

namespace game19 {

// A row of "Game19PassConfig".
struct Game19RoundConfig : RoundRow {
  OBJECT(Game19RoundConfig, RoundRow)
  int PassID = 0;
  int ElementNum = 0;                    // kinds of animals
  std::vector<int> GenNumConfig;         // how many board each bus
  float MoveTime = 0;                    // seconds in which an animal walks from edge to edge
  float GenMinTime = 0, GenMaxTime = 0;  // between two of them
  int QuestionNum = 0, QuestionSelectNum = 0;
  float AnswerPercentage = 0;  // how far wrong answers lie from the right one, as parts of it
  void Read(Columns& row) override;
  int TargetCount() const override { return QuestionNum; }
  std::string Fault() const override;
};

constexpr int kKinds = 6;      // of animals that there are
constexpr int kMostSeats = 8;  // windows that somebody can look out of

struct ActorInfo {
  int type = 0;
  float begins = 0;  // seconds from when the buses opened
};

// How many of a kind have boarded the bus of that colour?
struct QuestionInfo {
  int color = 0, type = 0, answerNum = 0;
  std::vector<int> Answers;
};

struct GenInfo {
  int color = 0;
  std::vector<ActorInfo> genConfig;  // in the order in which they come
};

struct Boarding {
  std::vector<GenInfo> genConfigList;
  std::vector<QuestionInfo> questions;
  float disPlayTime = 0;
};

Boarding GenPassData(const Game19RoundConfig& row, int colors, engine::Random& chance);
// `count` numbers from 1 up in random order, the right one among them.
std::vector<int> GenAnswer(int right, int count, float spread, engine::Random& chance);

}  // namespace game19
