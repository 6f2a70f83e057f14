#include "foundation/device/NativeShockTools.h"

EXPOSE(NativeShockTools, Instance, CallShockBothPlat, GameCallShock)
