#pragma once
#include <string>
#include <vector>

#include "engine/Engine.h"
#include "ui/Pending.h"

class Node;
class Page;

// What the framework tells the rooms that it can't know: tracking, music, the rest reminder, the
// phone's own bars. Whoever cares adds a listener; nothing here needs one.
struct UIEvents {
  // A panel has finished its enter animation and asked for its data.
  static Event<Node&> panelEntered;
  // The user closed a panel, and this one is on top now.
  static Event<Node&> panelOnTopAgain;
  // The name of a panel or page that was opened, to be counted.
  static Event<const std::string&> opened;

  struct SystemBars {
    bool navigationBar = true, statusBar = true;
  };
  static Event<const SystemBars&> systemBars;

  // The page's own music may begin: the name of the track and its folder.
  static Event<const std::string&, const std::string&> pageMusic;
  // Its music ends, and its sounds are no longer needed.
  static Event<Page&> pageClosed;
  // A click sound is wanted, unless another sound is playing.
  static Event<const std::string&> clickSound;
  // The second press of the back key on the main panel.
  static Event<> quit;
  // The app is closed or put aside, or trouble leads to the login page: what was changed and isn't
  // sent yet goes out now. A closed app waits a moment for the answers that are added here.
  static Event<std::vector<Pending>&> leaving;
};
