/*
 * Builds the feedback for answers out of scene objects made on the spot. Showing an answer moves
 * seenAt_ forward, which holds IsSeen back, and hangs its pictures on a mark from Add, which lists
 * the mark and removes it when its time is over. Rings that only point something out, and pills,
 * leave seenAt_ alone and so delay nothing. A ring's first child must stay its coloured line until
 * badge and wave have read the corner radius from it.
 */
#include "game/kit/GameResult.h"

#include <array>
#include <cmath>

#include "engine/controls/LayoutGroup.h"
#include "foundation/MultilingualManager.h"
#include "game/kit/BoardFlip.h"
#include "game/kit/CellBoard.h"
#include "game/kit/ColorOf.h"
#include "game/kit/Shake.h"
#include "game/kit/SingleGameBase.h"
#include "game/kit/Sparks.h"
#include "game/kit/Stirs.h"
#include "share/RuntimeTool.h"

EXPOSE(GameResult, Main, board, LoadRound, ShowRight, ShowWrong, ShowBadge, ShowResult, PointOut,
       Celebrate, ShowPill, ShowNews, IsSeen, Init, PointOutSolution, PointOutMistake)

namespace {

const engine::Color kRight = ColorOf("#22B573"), kWrong = ColorOf("#F44D5E");
// Below white signs and words.
const engine::Color kRightGround = ColorOf("#0F7F4C");
constexpr engine::Color kWhite{};
constexpr float kRightStands = 0.45f, kWrongStands = 0.8f, kEndStands = 2;
constexpr float kRing = 12, kEdge = 6, kBadge = 72;
// Runs are told from the third right answer on; in ShowRight each fifth one also throws sparks.
constexpr int kFirstRun = 3, kSparks = 5;

// Up a scale of five notes, in which all sound well together, then to and fro among the upper ones.
float NoteOf(int run) {
  constexpr std::array kScale{0, 2, 4, 7, 9, 12, 14, 16};  // steps of twelve to the octave
  constexpr int kTop = kScale.size() - 1, kUpper = 3;
  int place = std::max(run, 1) - 1;
  // Past the top the place swings between 7 and 4: run 8 stands at 7, run 9 at 6, run 11 at 4, run
  // 12 at 5 again, and run 14 is back at 7.
  if (place > kTop) {
    const int way = (place - kTop) % (2 * kUpper);
    place = kTop - (way > kUpper ? 2 * kUpper - way : way);
  }
  // Twelve steps double the pitch: run 6 stands on step 12 and gives 2.
  return std::pow(2.f, static_cast<float>(kScale[static_cast<size_t>(place)]) / 12);
}

// Who is in a run gets the next question sooner.
float RightStands(int run) {
  constexpr float kSooner = 0.03f, kLeast = 0.25f;
  // The first right answer stands for 0.45 s, the fifth for 0.33 s, and from the eighth on it
  // stays at 0.25 s.
  return std::max(kRightStands - kSooner * static_cast<float>(std::max(run, 1) - 1), kLeast);
}

Image& AddImage(SceneObject& parent, Vec2 size, const engine::Color& color, float radius) {
  SceneObject* object = SceneObject::Create("image", &parent);
  object->SetSize(size);
  auto* image = object->Add<Image>();
  image->SetColor(color);
  image->SetRadius(radius);
  return *image;
}

void AddSign(SceneObject& parent, const std::string& name, float size) {
  AddImage(parent, {size, size}, kWhite, 0).SetSprite("Common/Icon/" + name);
}

// What is seen of a piece: its face, or its largest picture.
const SceneObject& Body(const SceneObject& piece) {
  if (const auto* own = piece.Get<GamePiece>(); own && own->face) return *own->face;
  return piece;
}

}  // namespace

void GameResult::Init(SingleGameBase* game) {
  HOTFIX(game);
  Main = game;
}

void GameResult::LoadRound() {
  HOTFIX();
  // The pill tells of all answers, and goes by itself.
  for (const auto& mark : marks_)
    if (mark && mark != pill_) mark->Destroy();
  // The pill leaves the list as well, but pill_ still holds it, so that a wrong answer or the next
  // pill can remove it early.
  marks_.clear();
  seenAt_ = readAt_ = 0;
}

void GameResult::ShowRight(SceneObject& piece, int run) {
  HOTFIX(piece, run);
  const float stands = RightStands(run);
  seenAt_ = Clock::Time() + stands;
  SceneObject& ring = AddRing(piece, true, stands);
  AddBadge(ring, true);
  // Has to follow AddBadge: the wave becomes the ring's first child, and AddBadge would take the
  // wave's larger corner radius for the ring's and set the badge too far in.
  SendRing(ring);
  const Vec2 scale = piece.Scale();
  // A whole board stays on the screen with its ring.
  constexpr float kRoom = 48;
  // The first right answer swells the piece to 1.06, the ninth and later ones to 1.14. A board
  // 1000 wide stops at 1.048, so that it gains no more than 48.
  const float swollen = std::min({1.06f + 0.01f * static_cast<float>(std::max(run, 1) - 1), 1.14f,
                                  1 + kRoom / std::max(ring.Width(), 1.f)});
  Tween::Scale(piece, scale * swollen, 0.1f).Then(Tween::Scale(piece, scale, 0.1f));
  if (run > 0 && run % kSparks == 0) {
    SceneObject& middle = Add(piece, stands);
    middle.SetPosition(ring.Position());
    const float reach = std::max(ring.Width(), ring.Height()) / 2;
    FlySparks(middle, reach, reach + 190);
  }
  Play("GameRight", NoteOf(run));
  StirScene(1);
  if (run >= kFirstRun) ShowPill(MultilingualManager::Format("game.run", run));
}

void GameResult::ShowWrong(SceneObject& piece, SceneObject* right) {
  HOTFIX(piece, right);
  if (pill_) pill_->Destroy();
  seenAt_ = Clock::Time() + kWrongStands;
  AddBadge(AddRing(piece, false, kWrongStands), false);
  // One that still shakes comes to rest where it began.
  if (shaken_ != &piece || !shaking_.IsRunning()) place_ = piece.Position();
  shaken_ = &piece;
  shaking_ = Shake(piece, place_);
  Play("GameWrong");
  RuntimeTool::ShakeScreen(true, false, true);
  if (right) (void)Start(PointOutSoon(right));
}

void GameResult::ShowBadge(SceneObject& place, bool isRight, int run) {
  HOTFIX(place, isRight, run);
  const float stands = isRight ? RightStands(run) : kWrongStands;
  if (!isRight && pill_) pill_->Destroy();
  seenAt_ = Clock::Time() + stands;
  SceneObject& mark = Add(place, stands);
  StandUpright(mark);
  AddBadge(mark, isRight);
  // The mark has no size, so AddBadge has set the badge at (-24, -24); this brings it back to the
  // middle. It is child 0 because the mark is otherwise empty.
  mark.Child(0)->SetPosition({});
  Play(isRight ? "GameRight" : "GameWrong", isRight ? NoteOf(run) : 1);
  if (isRight) StirScene(1);
  if (run >= kFirstRun) ShowPill(MultilingualManager::Format("game.run", run));
  if (!isRight) RuntimeTool::ShakeScreen(true, false, true);
}

// Takes a Ref and not a reference, since the piece may be destroyed during the wait; then nothing
// is drawn.
Routine GameResult::PointOutSoon(Ref<SceneObject> piece) {
  co_await Seconds(0.15);
  if (piece) PointOut(*piece);
}

void GameResult::PointOut(SceneObject& piece) {
  HOTFIX(piece);
  AddRing(piece, true, kWrongStands);
}

void GameResult::PointOutSolution(SceneObject& piece) {
  HOTFIX(piece);
  AddRing(piece, true, kEndStands);
}

void GameResult::PointOutMistake(SceneObject& piece) {
  HOTFIX(piece);
  AddRing(piece, false, kEndStands);
}

void GameResult::ShowResult(bool isRight, Action callback, int run) {
  HOTFIX(isRight, callback, run);
  const float stands = isRight ? RightStands(run) : kWrongStands;
  if (!isRight && pill_) pill_->Destroy();
  seenAt_ = Clock::Time() + stands;
  SceneObject& mark = Add(Host(), stands);
  mark.SetWorldPosition(Host().ToWorld(Board().Center()));
  AddImage(mark, {252, 252}, kWhite, 126);
  AddImage(mark, {240, 240}, isRight ? kRightGround : kWrong, 120);
  AddSign(mark, isRight ? "check" : "close", 152);
  Tween::Scale(mark, 1, 0.15f).From(0.6f).With(Ease::OutBack);
  Play(isRight ? "GameRight" : "GameWrong", isRight ? NoteOf(run) : 1);
  if (isRight) StirScene(1);
  if (run >= kFirstRun) ShowPill(MultilingualManager::Format("game.run", run));
  // Serves only as a timer: the numbers are thrown away, and the callback runs after `stands`
  // seconds, the same span for which seenAt_ holds IsSeen back.
  if (callback) Tween::Number(0, 1, stands, Bind(this, [](float) {})).Then(callback);
}

void GameResult::Celebrate() {
  HOTFIX();
  (void)Start(SendLight());
}

// A frame later: an answer's points come before its mark.
Routine GameResult::SendLight() {
  constexpr float kRuns = 0.6f, kReach = 1500, kStart = 0.06f, kSwells = 1.12f;
  co_await NextFrame();
  Vec2 from = Host().ToWorld(Board().Center());
  // New marks are added at the end of the list, so the last one still there wins. If there is
  // none, the light starts from the middle of the board.
  for (const auto& mark : marks_)
    if (mark && mark != pill_) from = mark->WorldRect().Center();
  const auto send = [&](float width, float opacity) {
    Image& ring = AddImage(Host(), {2 * kReach, 2 * kReach}, {1, 1, 1, 0}, kReach);
    SceneObject& wave = ring.Host();
    ring.SetBorder(width, kWhite);
    wave.SetIgnoresLayout(true);
    wave.SetTakesTouches(false);
    wave.SetWorldPosition(from);
    // The ring is made at its full size and only scaled, so its border grows along: one of 420
    // starts at about 25.
    Tween::Scale(wave, 1, kRuns).From(kStart).With(Ease::OutQuad);
    Tween::Opacity(wave, 0, kRuns).From(opacity).With(Ease::InQuad).Then(Bind(&wave, [&wave] {
      wave.Destroy();
    }));
  };
  const bool isNight = Main && Main->isNight;
  send(420, isNight ? 0.14f : 0.32f);
  send(60, isNight ? 0.5f : 0.8f);
  StirScene(3);
  for (GamePiece* piece : Host().GetAllBelow<GamePiece>()) {
    // What moves just now is left alone: it would stay as it is at this moment.
    if (!piece->face || piece->IsPressed() || piece->face->Scale() != Vec2{1, 1}) continue;
    const Vec2 way = piece->Host().WorldRect().Center() - from;
    // A piece 750 away waits 750 / 1500 * 0.6 * 0.6 = 0.18 s. The last factor makes up for
    // OutQuad, with which the wave has more than half its way behind it after a third of its time.
    const float delay = std::hypot(way.x, way.y) / kReach * kRuns * 0.6f;
    Tween::Scale(*piece->face, kSwells, 0.08f)
        .Delay(delay)
        .Then(Tween::Scale(*piece->face, 1, 0.16f));
  }
}

void GameResult::StirScene(float strength) {
  for (Stirs* part : Host().GetAllBelow<Stirs>()) part->Stir(strength);
}

void GameResult::ShowPill(const std::string& text) {
  HOTFIX(text);
  AddPill(text, "check", kRightGround);
}

void GameResult::ShowNews(const std::string& text, const std::string& sign) {
  HOTFIX(text, sign);
  AddPill(text, sign, ColorOf("#1D2142"));
}

void GameResult::AddPill(const std::string& text, const std::string& sign,
                         const engine::Color& color) {
  const bool isNext{pill_};  // takes the place of one that still stands
  if (isNext) pill_->Destroy();
  SceneObject& pill = Add(Host(), 0.8f);
  pill_ = &pill;
  const Rect board = Board();
  // Where the board is the whole screen, it stays on it.
  constexpr float kLowest = 150;
  const float low = std::max(board.y, Host().LocalRect().y + kLowest);
  // In the middle, also while the board is still on its way there.
  pill.SetWorldPosition(Host().ToWorld({Host().LocalRect().Center().x, low}));
  SceneObject* words = SceneObject::Create("words", &pill);
  auto* line = words->Add<Text>();
  line->SetFontSize(42);
  line->SetBold(true);
  line->SetColor(kWhite);
  line->SetText(text);
  LayoutGroup::Fit(*words, true, true);
  const float width = words->Width() + 142;
  // The words had to be made and fitted first, as their width sizes both grounds. The sibling
  // order then puts the white ground lowest, the coloured one next and the words on top.
  AddImage(pill, {width + 2 * kEdge, 96 + 2 * kEdge}, kWhite, 54).Host().SetFirst();
  SceneObject& ground = AddImage(pill, {width, 96}, color, 48).Host();
  ground.SetSiblingIndex(1);
  AddSign(ground, sign, 52);
  // Words 200 wide make a ground of 342, and the sign's middle lies 60 in from its left end, at 60
  // - 171 = -111.
  ground.Child(0)->SetPosition({60 - width / 2, 0});
  words->SetPosition({27, 0});
  Tween::Scale(pill, 1, 0.15f).From(isNext ? 0.9f : 0.5f).With(Ease::OutBack);
}

SceneObject& GameResult::Add(SceneObject& parent, float seconds) {
  SceneObject* mark = SceneObject::Create("mark", &parent);
  mark->SetSize({});
  mark->SetIgnoresLayout(true);
  mark->SetTakesTouches(false);
  const Ref<SceneObject> gone = mark;
  // The fade begins only when the time is over, so a mark is gone about 0.1 s after IsSeen may
  // already let the game go on.
  Tween::Opacity(*mark, 0, 0.1f).Delay(seconds).Then(Bind(mark, [gone] { gone->Destroy(); }));
  // Marks that went with their piece or faded leave empty references behind; dropping them here
  // keeps the list short while one question takes many answers.
  std::erase_if(marks_, [](const auto& each) { return !each; });
  marks_.push_back(mark);
  return *mark;
}

SceneObject& GameResult::AddRing(SceneObject& piece, bool isRight, float seconds) {
  SceneObject& ring = Add(piece, seconds);
  const SceneObject& body = Body(piece);
  const float radius = body.GetGraphic() ? body.GetGraphic()->CornerRadius() : 0;
  const Vec2 size = body.Size();
  ring.SetSize(size);
  // The ring is a child of the piece but surrounds its body, which may be the face further down,
  // so the centre is carried over through world space.
  ring.SetPosition(piece.ToLocal(body.ToWorld(body.LocalRect().Center())));
  StandUpright(ring);
  // Each line grows outwards from the body: at a width of 100 the coloured one measures 100 + 2 *
  // 12 = 124 and the white one 100 + 2 * 18 = 136. The radius grows by the same 12 and 18, which
  // keeps the corners parallel.
  const auto line = [&](float width, float outside, const engine::Color& color) {
    const float more = 2 * (outside + width);
    AddImage(ring, {size.x + more, size.y + more}, {1, 1, 1, 0}, radius + outside + width)
        .SetBorder(width, color);
  };
  line(kRing, 0, isRight ? kRight : kWrong);
  line(kEdge, kRing, kWhite);
  // Above its neighbours, where nothing depends on their order.
  SceneObject* cell = piece.Parent();
  if (!piece.Parent()->GetLayout() && cell->GetAbove<CellBoard>() && !cell->Get<CellBoard>())
    cell->SetLast();
  return ring;
}

// A second ring leaves the first one and fades.
void GameResult::SendRing(SceneObject& ring) {
  constexpr float kGoes = 0.35f, kFar = 44, kWidth = 8;
  SceneObject* wave = SceneObject::Create("wave", &ring);
  wave->SetTakesTouches(false);
  // Starts at the outer edge of the coloured line and gains 44 on each side: around a body of 100
  // it goes from 124 to 212.
  const Vec2 size = ring.Size() + Vec2{2 * kRing, 2 * kRing};
  wave->SetSize(size);
  auto* line = wave->Add<Image>();
  line->SetColor({1, 1, 1, 0});
  line->SetRadius(ring.Child(0)->Get<Image>()->CornerRadius() + kFar);
  line->SetBorder(kWidth, kRight);
  wave->SetFirst();
  Tween::Size(*wave, size + Vec2{2 * kFar, 2 * kFar}, kGoes).With(Ease::OutCubic);
  Tween::Opacity(*wave, 0, kGoes).From(0.8f);
}

void GameResult::AddBadge(SceneObject& ring, bool isRight) {
  SceneObject* badge = SceneObject::Create("badge", &ring);
  badge->SetSize({kBadge, kBadge});
  // On the ring's corner, which lies further in the rounder it is.
  const Vec2 size = ring.Size();
  // In a ring this is the coloured line. In the bare mark of ShowBadge it is the badge just made,
  // which has no Image yet, so the radius counts as 0.
  const auto* line = ring.Child(0)->Get<Image>();
  const float round = std::min({line ? line->CornerRadius() : 0, size.x / 2, size.y / 2});
  // A rounded corner's arc lies 1 - 1/√2, about 0.29, of its radius in from both sides: a radius
  // of 100 gives 29, while one of 48 gives 14 and is raised to 24.
  const float inward = std::max(24.f, 0.29f * round);
  badge->SetPosition(size * 0.5f - Vec2{inward, inward});
  AddImage(*badge, {kBadge + 2 * kEdge, kBadge + 2 * kEdge}, kWhite, kBadge / 2 + kEdge);
  AddImage(*badge, {kBadge, kBadge}, isRight ? kRightGround : kWrong, kBadge / 2);
  AddSign(*badge, isRight ? "check" : "close", 48);
  Tween::Scale(*badge, 1, 0.12f).From(0.5f).With(Ease::OutBack);
}

Rect GameResult::Board() const {
  // The first that exists is taken: the board that was set, the cells, the game's main, and at
  // last the host itself. Its corners go through world space because it may lie under another
  // parent or scale than the host.
  const SceneObject* seen = &Host();
  if (board)
    seen = board.Get();
  else if (const auto* cells = Host().GetBelow<CellBoard>())
    seen = &cells->Host();
  else if (Main && Main->main)
    seen = Main->main.Get();
  const Rect box = seen->WorldRect();
  const Vec2 low = Host().ToLocal({box.x, box.y}), high = Host().ToLocal({box.Right(), box.Top()});
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

void GameResult::Play(const char* sound, float pitch) {
  if (Main) Main->PlayTempSound(sound, pitch);
}
