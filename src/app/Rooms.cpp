#include "app/Rooms.h"

void ConnectRooms() {}
