#pragma once
#include "ui/Node.h"

class RadioButton;

// The menu of a running game, which goes on meanwhile: back, again, leave, the tutorial, sounds.
class GameMenuNode : public Node {
  COMPONENT(GameMenuNode, Node)
 public:
  Ref<Text> title;
  Ref<SceneObject> btnBack, btnReset, btnExit, btnHelp, btnPass;
  Ref<RadioButton> toggleSound, toggleMusic;

  void Init() override;
  void ReflushState();
  void BackGameBtnEvent();
  void ResetGameBtnEvent();
  void ExitGameBtnEvent();
  void OnPlayGameTeaching();
  void SetSoundToogleEvent(bool value);
  void SetMusicToogleEvent(bool value);

 private:
  // Closes the menu and goes, once the player is sure; `row` is the text of what was tapped.
  void Go(std::string_view row, const Action& then);
};
