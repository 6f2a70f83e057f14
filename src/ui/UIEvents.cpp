/*
 * Gives each static event of the struct its one object, which senders and listeners throughout the
 * program share.
 */
#include "ui/UIEvents.h"

Event<Node&> UIEvents::panelEntered, UIEvents::panelOnTopAgain;
Event<const std::string&> UIEvents::opened, UIEvents::clickSound;
Event<const UIEvents::SystemBars&> UIEvents::systemBars;
Event<const std::string&, const std::string&> UIEvents::pageMusic;
Event<Page&> UIEvents::pageClosed;
Event<> UIEvents::quit;
Event<std::vector<Pending>&> UIEvents::leaving;
