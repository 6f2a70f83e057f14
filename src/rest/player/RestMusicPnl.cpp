/*
 * Fills a pop-up list with tracks, marks the one that plays and hands a choice on through the
 * chosen event. Fill builds the rows and ties a tap on each to Choose. Refresh moves the mark and
 * is the one place that sets playing_, against which Choose compares, so a tap on the running
 * track does nothing.
 */
#include "rest/player/RestMusicPnl.h"

#include "foundation/MultilingualManager.h"
#include "foundation/device/Device.h"
#include "rest/RestTracks.h"
#include "ui/PointerListener.h"
#include "ui/TipManager.h"
#include "ui/UIUtils.h"

EXPOSE(RestMusicItem, carshTip, idIcon, idTxt, nameTxt, musicTimeTxt, mapId)
EXPOSE(RestMusicPnl, countText, musicItemParent, Refresh)

// ---- A row

void RestMusicItem::Init(const RestTrack& track, int number) {
  mapId = track.mapId;
  idTxt->SetText(std::to_string(number) + ".");
  nameTxt->SetText(track.listName);
  musicTimeTxt->SetText(UIUtils::GetTimeStrToMS(static_cast<int>(track.allTime)));
}

void RestMusicItem::Refresh(int playing) {
  idIcon->SetActive(mapId == playing);
  idTxt->SetActive(mapId != playing);
  carshTip->SetActive(RestTracks::IsCached(mapId));
}

// ---- The list

void RestMusicPnl::Fill(const std::vector<RestTrack>& tracks, int playing) {
  int number = 0;
  musicItemParent->Show(tracks, &RestTrack::mapId,
                        [&](RestMusicItem& item, const RestTrack& track) {
                          // Counted up before use, so the first row reads "1." and the last value
                          // serves as the total below.
                          item.Init(track, ++number);
                          PointerListener::SetClick(&item, this, [this, &item] { Choose(item); });
                        });
  countText->SetText(MultilingualManager::Format("800149130", number));
  Refresh(playing);
}

void RestMusicPnl::Refresh(int playing) {
  playing_ = playing;
  for (SceneObject* row : musicItemParent->Rows()) row->Get<RestMusicItem>()->Refresh(playing);
}

void RestMusicPnl::Open() {
  PopUp::Open();
  Refresh(playing_);
  // The earlier countdown has to end first: reopened after four seconds, the list would otherwise
  // close one second later instead of five.
  closing_.Stop();
  closing_ = Start(CloseSoon());
}

Routine RestMusicPnl::CloseSoon() {
  constexpr float kOpen = 5;
  co_await RealSeconds(kOpen);
  Close();
}

void RestMusicPnl::Choose(RestMusicItem& item) {
  // Copied, because the answer to the question can come after the row has been given another
  // track.
  const int id = item.mapId;
  if (id == playing_) return;
  const auto choose = [this, id] {
    Refresh(id);
    chosen(id);
  };
  if (item.carshTip->ActiveSelf() || !Device::Current().IsOnMobileData()) return choose();
  TipManager::OpenTip(TipType::ChooseTip, "463300010", 0, Bind(this, choose));
}
