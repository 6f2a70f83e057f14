#include "games/game49/Game42Teaching.h"

EXPOSE(Game42Teaching)
EXPOSE(Game42Step)
