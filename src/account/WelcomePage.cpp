/*
 * Shows who is signed in and offers the games, the binding of a phone number and the logout.
 * Refresh fills the user's part, once directly and then again at each userInfoChange, while
 * ListGames builds its tiles a single time from the game configuration.
 */
#include "account/WelcomePage.h"

#include "account/UserInfoModel.h"
#include "account/VisitorBindPhoneNode.h"
#include "foundation/CommonConfigManager.h"
#include "foundation/ConfigConstantUtils.h"
#include "foundation/DelegateManager.h"
#include "foundation/MultilingualManager.h"
#include "share/Ability.h"
#include "share/RuntimeTool.h"
#include "ui/NodeManager.h"
#include "ui/PointerListener.h"
#include "ui/TipManager.h"

EXPOSE(WelcomePage, head, nickTxt, idTxt, btnBindPhone, btnExit, games, game, Refresh)

void WelcomePage::Init() {
  HOTFIX();
  Page::Init();
  UserInfoModel& user = UserInfoModel::Instance();
  // The event below tells of later changes only, so the page fills itself once from the record as
  // it is.
  Refresh(user);
  DelegateManager::AddDelegate(user.userInfoChange, this, &WelcomePage::Refresh);
  PointerListener::Get(btnBindPhone)
      ->onClick.Add(
          this, [] { NodeManager::OpenNode<VisitorBindPhoneNode>(); });
  PointerListener::Get(btnExit)->onClick.Add(this, [] {
    TipManager::OpenTip(TipType::ChooseTip, "900600133", 0,
                        Bind(&Stage::Lasting(), &RuntimeTool::ExitLogin));
  });
  ListGames();
}

void WelcomePage::ListGames() {
  for (const JsonData& row : CommonConfigManager::GetCacheData(ConfigConstantUtils::GameConfig)) {
    SceneObject* tile = game->Clone(games.Get());
    tile->Find("picture")->Get<Image>()->SetSprite("GameDisPlay/" +
                                                   row["GameDisplaySpriteFileName"].Text());
    const Ability& ability = Ability::Of(row.TryGetInt("GameAbilityMainType"));
    auto* ground = tile->Find("ground")->Get<Image>();
    ground->SetColor(ability.boardTop);
    ground->SetGradient(ability.boardBottom, 180);
    // Read by position, unlike the other columns: moving the columns of the table would change the
    // tile's name.
    tile->Find("name")->Get<Text>()->SetTextId(row[1].Text());
    tile->SetActive(true);
    // Copied out for the click handler, which runs when the loop's row reference is gone.
    const int number = row.TryGetInt("GameID");
    PointerListener::Get(tile)->onClick.Add(this, [number] {
      NodeManager::Open("GameReadyNode.OpenGameReadyNode", wire::CHALLENGE, wire::GAME_TYPE_NORMAL,
                        number, wire::TRAIN_SCHEME_ENUM_UNKNOWN, nullptr, false);
    });
  }
}

void WelcomePage::Refresh(UserInfoModel& user) {
  HOTFIX(user);
  // Until a picture has been loaded, head keeps the sprite it has.
  if (user.headImg) head->SetSprite(user.headImg);
  nickTxt->SetText(user.nick);
  idTxt->SetText(MultilingualManager::Format("900600131", user.displayUserId));
  btnBindPhone->SetActive(user.phone.empty());
}
