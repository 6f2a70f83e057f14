/*
 * Shows one training programme with its games, and the pages that explain some programmes
 * beforehand. Show() fills in the texts and colours for a scheme; SendRequestC2S() asks for its
 * games, and RefreshTrainInfo() turns the answer into cards and picks the play button.
 * OnClickPlay() then opens one of those cards. `trainSchemeEnum` ties these steps together: it
 * goes out with the request and is compared with each reply. The explaining pages keep a flag per
 * kind of training in the preferences, so that they open by themselves only until they have been
 * closed.
 */
#include "home/result/MoreTrainInfoNode.h"

#include <algorithm>

#include "engine/controls/Toggle.h"
#include "engine/services/Preferences.h"
#include "foundation/BundleManager.h"
#include "foundation/ConstantUtils.h"
#include "foundation/EternalGameObject.h"
#include "foundation/MultilingualManager.h"
#include "game/play/SingleGameManager.h"
#include "net/MessageProcessor.h"
#include "share/Ability.h"
#include "ui/NodeManager.h"
#include "ui/PanelScrollRectCenter.h"
#include "ui/PointerListener.h"
#include "ui/RowList.h"

EXPOSE(PanelView, btnConfirmPanlView, panelView, tips, OpenPanelViewAuto, OpenPanelView)
EXPOSE(MoreTrainInfoNode, BtnPlay, BtnPlayAgain, BtnParticulars, bottomObj, MapParent, silence,
       background, littleImg, normalImg, titleName, introduce, detailIntroduce, baseBrainGroup,
       theory, ParticularsCa, panelView, normalColor, normalBottomColor, fastReadColor,
       fastReadBottomColor, OpenTrainInfoNode, SendRequestC2S, RefreshTrainInfo, OnClickPlay)

// ---- The pages before the first game

const char* PanelView::KeyOf(wire::TrainSchemeEnum trainScheme) {
  // Only speed reading and logic training have a flag. Every other scheme gives null, which
  // OpenPanelViewAuto() takes as nothing to open and Close() as nothing to store.
  if (trainScheme == wire::SPEED_READING) return ConstantUtils::isFirstShowSpeenTrainView;
  return trainScheme == wire::TRAINING_LOGIC ? "isFirstShowLogicTrainView" : nullptr;
}

void PanelView::OnWake() {
  for (SceneObject* page : panelView->content->Children())
    page->SetWidth(EternalGameObject::canvasWidth);
  // Page and dot are matched by name; a page without such a dot is passed over.
  panelView->onItemChanged.Add(this, [this](SceneObject& page) {
    if (auto* dot = tips->Find(page.Name())) dot->Get<Toggle>()->SetOn(true);
  });
  PointerListener::Get(btnConfirmPanlView)->onClick.Add(this, [this] { Close(); });
}

void PanelView::OpenPanelViewAuto(wire::TrainSchemeEnum trainScheme) {
  HOTFIX(trainScheme);
  const char* key = KeyOf(trainScheme);
  if (key && !Preferences::GetInt(key)) OpenPanelView(trainScheme);
}

void PanelView::OpenPanelView(wire::TrainSchemeEnum trainScheme) {
  HOTFIX(trainScheme);
  // Kept for Close(), which is not told whose flag to set.
  trainEnum_ = trainScheme;
  Open();
  // The first pages are about reading, the last one is about thinking.
  const auto pages = panelView->content->Children();
  panelView->SetCenter(trainScheme == wire::TRAINING_LOGIC ? pages.back() : pages.front(), false);
}

void PanelView::Close() {
  HOTFIX();
  // Closing counts as having read, also when the pages were opened with the details button. The
  // two kinds have separate flags, so closing the one does not silence the other.
  if (const char* key = KeyOf(trainEnum_)) Preferences::SetInt(key, 1);
  PopUp::Close();
}

// ---- The programme

void MoreTrainInfoNode::OpenTrainInfoNode(int schemeEnum) {
  HOTFIX_STATIC(schemeEnum);
  if (auto* node = NodeManager::OpenFloatNode<MoreTrainInfoNode>())
    node->Show(static_cast<wire::TrainSchemeEnum>(schemeEnum));
}

const JsonData& MoreTrainInfoNode::RowOf(int scheme) {
  // Static, so that the returned row does not refer into a local that is gone. Each call assigns
  // the table anew, so a row should not be kept across another call.
  static JsonData table;
  table = BundleManager::Instance().GetCommonJsonData("moretraininfoconfig", "CommonResources");
  return table.FindRow(0, std::to_string(scheme));
}

void MoreTrainInfoNode::Init() {
  HOTFIX();
  Node::Init();
  PointerListener::Get(BtnPlay)->onClick.Add(this, [this] { OnClickPlay(false); });
  PointerListener::Get(BtnPlayAgain)->onClick.Add(this, [this] { OnClickPlay(true); });
  PointerListener::Get(BtnParticulars)->onClick.Add(this, [this] {
    IsPaged() ? panelView->OpenPanelView(trainSchemeEnum) : ParticularsCa->Open();
  });
  // Answers arrive through this listener as well as through the request in Ask().
  // RefreshTrainInfo() replaces the whole list, so hearing the same answer twice does no harm.
  Listen<wire::RequestMemberTrainInfo_S2C>(this, &MoreTrainInfoNode::RefreshTrainInfo);
  // Coming back to the app asks again, as games may have been finished meanwhile.
  EternalGameObject::Instance().onApplicationFocusListener.Add(this, [this](bool isFocus) {
    if (isFocus) SendRequestC2S();
  });
}

// Speed reading and logic training are explained page by page, and started from their rows.
bool MoreTrainInfoNode::IsPaged() const {
  // This decides colours, title, picture, details button, play bar and card mode. A further paged
  // scheme also needs a flag in KeyOf(), or its pages would not open by themselves.
  return trainSchemeEnum == wire::SPEED_READING || trainSchemeEnum == wire::TRAINING_LOGIC;
}

void MoreTrainInfoNode::Show(wire::TrainSchemeEnum scheme) {
  // Another programme's cards go at once, and the play bar stays hidden until its own games are
  // known. Reopening the same programme keeps the cards while the new answer is on its way.
  if (scheme != trainSchemeEnum) {
    games_.clear();
    MapParent->Show(games_, &wire::TrainItem::game_id, [](GameCard&, const wire::TrainItem&) {});
    bottomObj->SetActive(false);
  }
  trainSchemeEnum = scheme;
  background->SetColor(IsPaged() ? fastReadColor : normalColor);
  background->SetGradient(IsPaged() ? fastReadBottomColor : normalBottomColor, 115);
  // Paged programmes take title and introduction from fixed text ids, but the detail, brain group
  // and theory texts come from the table for all of them, so they need a row too.
  const JsonData& row = RowOf(scheme);
  const auto text = [&](const char* column) {
    return MultilingualManager::GetTextDescribeFromId(row[column].Text());
  };
  const bool isReading = trainSchemeEnum == wire::SPEED_READING;
  titleName->SetText(IsPaged() ? MultilingualManager::GetTextDescribeFromId(
                                     isReading ? "351000744" : "home.discover.logic")
                               : text("Title"));
  introduce->SetText(IsPaged() ? MultilingualManager::GetTextDescribeFromId("351000746")
                               : text("Introduce"));
  detailIntroduce->SetText(text("DetailIntroduce"));
  baseBrainGroup->SetText(text("BaseBrainGroup"));
  theory->SetText(text("Theory"));
  const std::string picture =
      "Home/Sprite/Programmes/" + (IsPaged() ? "reading" : row["NormalIcon"].Text());
  littleImg->SetSprite(picture);
  normalImg->SetSprite(picture);
  panelView->OpenPanelViewAuto(scheme);
}

void MoreTrainInfoNode::SendRequestC2S() {
  HOTFIX();
  // Until Show() has set a scheme there is nothing to ask for, though the focus listener may
  // already call this.
  if (trainSchemeEnum == wire::TRAIN_SCHEME_ENUM_UNKNOWN) return;
  // The last argument says whether games of this programme are already on show; Show() has emptied
  // the list if the scheme changed.
  silence->Start(this, &MoreTrainInfoNode::Ask, !games_.empty());
}

Pending MoreTrainInfoNode::Ask() {
  wire::RequestMemberTrainInfo_C2S request;
  request.set_id(trainSchemeEnum);
  return Request<wire::RequestMemberTrainInfo_S2C>(this, request,
                                                   &MoreTrainInfoNode::RefreshTrainInfo);
}

void MoreTrainInfoNode::RefreshTrainInfo(const wire::RequestMemberTrainInfo_S2C& reply) {
  HOTFIX(reply);
  // Drops a late answer for a programme the user has left, before it can end the wait or replace
  // the cards.
  if (reply.id() != trainSchemeEnum) return;
  silence->End();
  games_.assign(reply.train_item_list().begin(), reply.train_item_list().end());
  MapParent->Show(games_, &wire::TrainItem::game_id,
                  [this](GameCard& card, const wire::TrainItem& game) { ShowGame(card, game); });
  // True for an empty list as well, but then the bar with both buttons is hidden. With two games
  // finished and one open it is false, and BtnPlay shows.
  const bool isDone = std::all_of(games_.begin(), games_.end(),
                                  [](const wire::TrainItem& game) { return game.is_finish(); });
  bottomObj->SetActive(!IsPaged() && !games_.empty());
  BtnPlay->SetActive(!isDone);
  BtnPlayAgain->SetActive(isDone);
}

void MoreTrainInfoNode::ShowGame(GameCard& card, const wire::TrainItem& game) {
  const bool hasLevels =
      trainSchemeEnum != wire::SPEED_READING || SingleGameManager::HasReadingLevels(game.game_id());
  card.scheme = trainSchemeEnum;
  card.type = IsPaged() ? wire::GAME_TYPE_SPEED_READING_TRAINING : wire::GAME_TYPE_NORMAL;
  // Ordinary programmes play in TRAINING. Speed reading plays CHALLENGE where the game has levels
  // and UN_LIMIT where it has none; logic training always gets CHALLENGE, because `hasLevels` is
  // true outside speed reading.
  card.mode = !IsPaged() ? wire::TRAINING : hasLevels ? wire::CHALLENGE : wire::UN_LIMIT;
  card.Show(game.game_id(), SingleGameManager::GetGradeByGradeId(game.grade_id()),
            game.is_finish() ? GameCard::Mark::Done : GameCard::Mark::Next);
  if (trainSchemeEnum != wire::SPEED_READING) return;
  card.abilityTag->SetTextId("351000749");
  card.abilityTag->SetColor(Ability::Of(wire::MEMORY).text);
  card.abilityTile->SetColor(Ability::Of(wire::MEMORY).tint);
}

void MoreTrainInfoNode::OnClickPlay(bool isAgain) {
  HOTFIX(isAgain);
  // Takes the first game in list order that fits. With two finished games followed by two open
  // ones, playing opens the third and playing again opens the first.
  const auto next = std::find_if(games_.begin(), games_.end(), [&](const wire::TrainItem& game) {
    return isAgain || !game.is_finish();
  });
  if (next == games_.end()) return;
  // Rows are named by game number, the key given to MapParent->Show().
  if (auto* card = MapParent->Find<GameCard>(std::to_string(next->game_id()))) card->Open();
}
