/*
 * Ties two radio buttons to the music and sound mute of `AudioManager`, for the settings page as
 * well as for the small window here, which adds a word to each switch.
 */
#include "content/settings/SoundSwitches.h"

#include "foundation/AudioManager.h"
#include "foundation/LogUtils.h"

EXPOSE(VoiceWindow, radioBtnM, radioBtnS, musicOpenOrCloseTxt, soundOpenOrCloseTxt)

void BindSoundSwitches(RadioButton& music, RadioButton& sound) {
  // The switches say "on" where the manager says "muted", so each value is negated both ways: mute
  // false shows as on, and switching off sets mute true.
  AudioManager& audio = AudioManager::Instance();
  music.SetValue(!audio.GetMusicMute());
  music.onValueChanged = Bind(&music, [&audio](bool isOn) {
    LogUtils::Log(std::string("音乐状态：") + (isOn ? "True" : "False"));
    audio.SetMusicMute(!isOn);
  });
  sound.SetValue(!audio.GetSoundMute());
  sound.onValueChanged = Bind(&sound, [&audio](bool isOn) {
    LogUtils::Log(std::string("音效状态：") + (isOn ? "True" : "False"));
    audio.SetSoundMute(!isOn);
  });
}

void VoiceWindow::OnStart() {
  PopUp::OnStart();
  BindSoundSwitches(*radioBtnM, *radioBtnS);
  for (const auto& button : {radioBtnM, radioBtnS}) {
    // `BindSoundSwitches` has to run first: it assigns `onValueChanged`, and would overwrite this
    // wrapper. The old handler is kept by value and called before the words are renewed.
    const auto keep = button->onValueChanged;
    button->onValueChanged = Bind(this, [this, keep](bool isOn) {
      keep(isOn);
      Refresh();
    });
  }
  Refresh();
}

void VoiceWindow::Refresh() {
  musicOpenOrCloseTxt->SetTextId(radioBtnM->IsTrue() ? "450600003" : "450600006");
  soundOpenOrCloseTxt->SetTextId(radioBtnS->IsTrue() ? "450600003" : "450600006");
}
