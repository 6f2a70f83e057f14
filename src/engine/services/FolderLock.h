#pragma once

namespace engine {

// Makes the data folder the user's own, and this process's: two copies of the app on one folder
// would write over each other's settings and sign-in. The system ends the lock with the process,
// however that ends.
class FolderLock {
 public:
  // False while another copy has the folder.
  static bool Take();
  static void Release();
};

}  // namespace engine
