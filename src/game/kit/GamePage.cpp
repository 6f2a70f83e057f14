#include "game/kit/GamePage.h"

EXPOSE(GamePage)
