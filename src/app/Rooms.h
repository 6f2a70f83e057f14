#pragma once

// Ties the rooms together where a lower one must not name a higher one: fills their hooks, and
// lists the managers that start with the app in their order.
void ConnectRooms();
