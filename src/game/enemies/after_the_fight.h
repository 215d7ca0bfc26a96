// A won fight is over: "All clear" has to be true.
#pragma once

// Whatever foes have sent goes out where everybody sees it, and hurts nobody any more. What the last death sets off comes later, and
// stays; and traps run on.
void PutOutWhatFoesSent();
