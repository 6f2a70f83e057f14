#include "app/Rooms.h"

#include "account/UserInfoModel.h"
#include "foundation/AudioManager.h"
#include "net/LoginSession.h"
#include "net/MessageProcessor.h"
#include "share/RuntimeTool.h"
#include "ui/UIEvents.h"

namespace {

void ConnectSound(AudioManager& audio) {
  UIEvents::clickSound.Add(&audio, [&audio](const std::string& name) {
    if (!audio.IsPlayingSound()) audio.PlaySound(name);
  });
  UIEvents::pageMusic.Add(&audio, [&audio](const std::string& name, const std::string& folder) {
    audio.PlayMusic(name, folder);
  });
  UIEvents::pageClosed.Add(&audio, [&audio] {
    audio.StopMusic();
    audio.ClearAllTempAudio();
  });
}

}  // namespace

void ConnectRooms() {
  ConnectSound(AudioManager::Instance());
  LoginSession::exitLogin = RuntimeTool::ExitLogin;
  RuntimeTool::forgetUser.Add(&Stage::Lasting(), &UserInfoModel::ClearLoginState);
  MessageProcessor::CommonMessageEventBind();
}
