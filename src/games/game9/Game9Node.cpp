/*
 * Plays the colour game: each question puts a colour name on the upper card and an inked word on
 * the lower one, and the user taps yes or no. LoadRoundScene draws the colours and asks,
 * ChangeResult counts and shows the answer, then calls for the next question. The model's drawn
 * colours are shared by all questions of a round, which refer to them by index.
 */
#include "games/game9/Game9Node.h"

#include "foundation/AchromatopsiaManger.h"
#include "foundation/MiscUtils.h"
#include "game/SingleGamePlayer.h"

namespace game9 {

EXPOSE(Game9Node, UpTopic, DownTopic, btn_Yse, btn_No, fan, CurAnswer, ChangeResult)

// Whoever doesn't tell all colours apart gets others, for the whole play.
void Game9Node::InitGameDataAndPnl() {
  HOTFIX();
  Model().GenActorModel(GetJsonData(AchromatopsiaManger::IsAchromatopsia()
                                        ? "Game9ActorconfigAchromatopsia"
                                        : "Game9Actorconfig"));
  btn_Yse->onTap = [this](GamePiece&) { ChangeResult(true); };
  btn_No->onTap = [this](GamePiece&) { ChangeResult(false); };
}

void Game9Node::LoadRoundScene() {
  HOTFIX();
  // Draws only when the list is empty, so later questions keep the round's colours until
  // RefreshRoundData clears them.
  if (Model().CurActorArray.empty()) Model().SetActorCount(Row().ColorCount);
  Ask(taught ? *taught : GenQuestion(Row().ColorCount, Chance()));
  for (const auto& topic : {UpTopic, DownTopic}) topic->Await();
  if (SingleGamePlayerManager::GetSelfPlayer().Run() == 0) ClearFan();
}

void Game9Node::Ask(const Question& question) {
  const auto& colors = Model().CurActorArray;
  const auto color = [&](int number) -> const ActorModel& {
    return colors.at(static_cast<size_t>(number));
  };
  CurAnswer = question.answer;
  UpTopic->SetText(GetLanguage(color(question.named).textId));
  DownTopic->SetText(GetLanguage(color(question.word).textId));
  DownTopic->SetColor(MiscUtils::StrToColor(color(question.ink).Color, ','));
}

void Game9Node::TimeUp() {
  HOTFIX();
  if (!IsOpen()) return;
  DownTopic->Flash();
  PointOutMissed(CurAnswer ? *btn_Yse : *btn_No);
}

void Game9Node::RoundStart() {
  HOTFIX();
  PlayTempSound("GameExitScene");
}

void Game9Node::ChangeResult(bool res) {
  HOTFIX(res);
  wire::Game9DepthData& record = Record();
  record.set_total_count(record.total_count() + 1);
  GamePiece &tapped = res ? *btn_Yse : *btn_No, &other = res ? *btn_No : *btn_Yse;
  if (res == CurAnswer) {
    record.set_right_count(record.right_count() + 1);
    Right(tapped);
    ShowRun();
  } else {
    record.set_wrong_count(record.wrong_count() + 1);
    Wrong(tapped, other);
  }
  // Must follow ShowRun, which takes the ink from the word before this fades it to the card's
  // colour.
  DownTopic->Flash();
  NextQuestion();
}

void Game9Node::ShowRun() {
  const int run = SingleGamePlayerManager::GetSelfPlayer().Run();
  // A run of 1 paints card 0. With five cards, a run of 6 gives 5 % 5 = 0, so the fan is cleared
  // and fills anew. The fan must not be empty.
  const size_t next = static_cast<size_t>(std::max(run - 1, 0)) % fan.size();
  if (next == 0) ClearFan();
  fan[next]->Take(DownTopic->ProplemTxt->GetColor());
}

void Game9Node::ClearFan() {
  for (const auto& swatch : fan) swatch->Clear();
}

Routine Game9Node::PlaySceneAnimation(bool isEnter, bool isSuccess) {
  HOTFIX_ROUTINE(isEnter, isSuccess);
  if (!isEnter) co_await EndSeen();
  (void)(isEnter ? UpTopic->Show() : UpTopic->Hide());
  // Only the lower card is awaited; the upper one moves at the same time.
  co_await (isEnter ? DownTopic->Show() : DownTopic->Hide());
}

Gesture Game9Node::Answer(bool right) {
  // Yes is tapped when both flags agree: a wrong answer to a question whose answer is no is also
  // yes. The second value grows with the colours, from 1.0 for two to 1.15 for five.
  return {right == CurAnswer ? *btn_Yse : *btn_No,
          0.9f + 0.05f * static_cast<float>(Row().ColorCount)};
}

float Game9Node::GetDepthEvalEfficency() {
  HOTFIX_RESULT();
  return RightAnswersBySecond() * 167;
}

}  // namespace game9
