// stand-in
#include "game/teaching/BaseTeaching.h"

#include "game/teaching/GameTeachingNode.h"

EXPOSE(BaseTeaching)

Routine BaseTeaching::Teach() { co_return; }
void BaseTeaching::Practice(int) {}
Routine BaseTeaching::Say(std::string, Ref<Component>) { co_return; }
Routine BaseTeaching::ShowHow() { co_return; }
Routine BaseTeaching::Try(std::string) { co_return; }
void BaseTeaching::RightAction(int, int) { ++rights_; }
void BaseTeaching::WrongAction(int, int) { ++wrongs_; }
void BaseTeaching::MissAction(int) {}
