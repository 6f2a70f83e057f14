#pragma once
#include <string>
#include <vector>

#include "foundation/JsonData.h"
#include "net/protocol/evaluation.pb.h"

// What somebody has answered: a flag for each option, joined by commas, "0" when the time ran out;
// an age or a profession where one was picked.
struct DeepAnswer {
  int questionId = 0;
  std::string answer;
  int seconds = 0;
};

// What has come of a game.
struct DeepGame {
  int gameId = 0;
  float score = 0, target = 0;
  int seconds = 0;
  // Played before the evaluation: listed, but it brings neither points nor time.
  bool isWarmUp = false;
};

// Turns the answers and results of a deep evaluation into its record. Each ability has up to 60
// points, so there are 360 in all.
struct EvaluationScore {
  static constexpr float kMost = 60;

  JsonData questions;    // "indepthevaluationquestions"
  JsonData grades;       // "InDepthEvaluationGrade": D, C, B, A
  JsonData percentages;  // "InDepthEvaluationPercentageValueConfig"

  // `chance`, from -0.5 to 0.5, is a part of a per cent that makes the share surpassed less round.
  wire::ReportDepthEvaluation_C2S Report(const std::vector<DeepAnswer>& answers,
                                         const std::vector<DeepGame>& games, float chance) const;
  wire::WeeklyGradeEnum Grade(float total) const;
  float BeyondPercent(float total, float chance) const;
};
