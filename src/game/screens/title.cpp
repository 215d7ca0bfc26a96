#include "game/screens/title.h"

void UITitle::RefreshButtonBar() { UNBUILT("the title's buttons"); }

CLASS(UITitle, Behaviour) { METHODS(RefreshButtonBar); }
