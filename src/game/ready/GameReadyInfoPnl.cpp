#include "game/ready/GameReadyInfoPnl.h"

EXPOSE(GameReadyInfoPnl, readyNode, RefreshData, PlayGame)
