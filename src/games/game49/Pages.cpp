/*
 * Registers the pages; a guided step shows its line, if any, until a tap hides it and moves on.
 */
#include "games/game49/Pages.h"

EXPOSE(Game49Teaching)
EXPOSE(Game51Teaching)
EXPOSE(Game55Teaching)
EXPOSE(GuidedStep, line)
EXPOSE(Game49Step)
EXPOSE(Game51Step)
EXPOSE(Game55Step)

void GuidedStep::OnStart() {
  if (line) line->SetActive(true);
  Init(true,
       Bind(this,
            [this] {
              if (line) line->SetActive(false);
              Next();
            }),
       true);
}
