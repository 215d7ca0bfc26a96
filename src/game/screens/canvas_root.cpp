/*
 * Registers UICanvasRoot as a Behaviour, with no fields, methods or paths.
 */
#include "game/screens/canvas_root.h"

CLASS(UICanvasRoot, Behaviour) {}
