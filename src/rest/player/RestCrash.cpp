#include "rest/player/RestCrash.h"

EXPOSE(RestCrash, fetching, there, cas, time, Show)

void RestCrash::Show(bool isThere) {
  SetActive(true);
  fetching->SetActive(!isThere);
  there->SetActive(isThere);
}

// Without fading: the screen is drawn as rarely as can be.
Routine RestCrash::LoopPlay() {
  constexpr float kPale = 0.3f;
  for (size_t i = 0;; ++i) {
    if (!there->ActiveSelf())
      for (size_t j = 0; j < cas.size(); ++j) cas[j]->SetOpacity(j == i % cas.size() ? 1 : kPale);
    co_await Seconds(time);
  }
}
