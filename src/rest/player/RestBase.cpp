/*
 * Holds what the rest players have in common: their numbers, tables, background, the start of a
 * track and the hiding of controls. A player calls Init first, then PlayTrack; from there the
 * marks for a stored copy follow the arrival of files. The flag isOn links playback to the
 * question asked on leaving.
 */
#include "rest/player/RestBase.h"

#include "engine/services/Preferences.h"
#include "foundation/BundleManager.h"
#include "rest/RestTracks.h"
#include "rest/player/RestClock.h"
#include "rest/player/RestCrash.h"
#include "rest/player/RestMusicPnl.h"
#include "rest/player/RestRootNode.h"
#include "rest/player/Trailing.h"
#include "ui/PointerListener.h"
#include "ui/TipManager.h"
#include "ui/UIUtils.h"

EXPOSE(RestBase, restType, id, restChildId, bg, opGo, trailing, clock, musicPnl, crash, IsSkipBegin,
       Init, ChooseMusic, SetOpShow)

void RestBase::Init(wire::RestEnum type, int parentId, int childId) {
  restType = type;
  id = parentId;
  restChildId = childId;
  // The numbers above change with each call, but listeners are added once, or one tap would count
  // twice.
  if (std::exchange(isBound_, true)) return;
  RestTracks::cached.Add(this, &RestBase::ShowCached);
  if (bg && opGo) PointerListener::Get(bg)->onClick.Add(this, &RestBase::SetOpShow);
  if (clock && restRootNode) clock->finished.Add(this, [this] { restRootNode->Leave(); });
  if (musicPnl)
    musicPnl->chosen.Add(this, [this](int child) {
      // The number must be set first, since the players' ChooseMusic reads it.
      restChildId = child;
      ChooseMusic();
    });
}

JsonData RestBase::GetJsonData(std::string_view jsonName) const {
  // For a meditation with id 12 the folder is "Rest/MEDITATION/MEDITATION12".
  return BundleManager::Instance().GetCommonJsonData(
      jsonName, "Rest/" + wire::RestEnum_Name(restType) + "/" + wire::RestEnum_Name(restType) +
                    std::to_string(id));
}

bool RestBase::IsSkipBegin() { return Preferences::GetInt("isSkipBegin") == 1; }

void RestBase::PlayTrack(const RestTrack& track, bool isLooping) {
  // Set before playing, so that a file arriving at once is checked under the right number.
  playing_ = track.mapId;
  isOn = true;
  RestTracks::Play(track.mapId, track.data, isLooping);
  ShowCached();
}

void RestBase::ShowCached() {
  if (crash) crash->Show(RestTracks::IsCached(playing_));
  if (musicPnl) musicPnl->Refresh(restChildId);
}

void RestBase::TellNotLoaded(bool isNew) {
  // Leaving now asks nothing. This happens on silent repeats as well; isNew decides about the
  // message alone.
  isOn = false;
  if (crash) crash->SetActive(false);
  if (isNew) TipManager::Toast("100100023");
}

void RestBase::ShowGround(int background) {
  // The sheet is static: loaded once, shared by all players and held from then on.
  static BundleRef sheet;
  BundleManager& bundles = BundleManager::Instance();
  if (!sheet) sheet = bundles.GetSpriteBundle("Landscapes", "Rest");
  // Without a picture of that number the former background stays.
  if (const SpriteRef picture = bundles.GetSprite("ground" + std::to_string(background), sheet);
      picture && bg)
    UIUtils::ShowCropped(*bg, picture);
}

// Who draws with the finger doesn't want to tap.
void RestBase::SetOpShow() {
  HOTFIX();
  // Reading the flag also clears it: the tap that ends a stroke is swallowed, the next one works.
  if (trailing && std::exchange(trailing->isDrog, false)) return;
  IsShow = !IsShow;
  if (opGo) opGo->SetActive(IsShow);
  if (clock) clock->btnSwich->SetActive(IsShow);
  if (restRootNode) restRootNode->gameTop->SetActive(IsShow);
}
