#include "courses/literacy/map/level_switch.h"

SC_CLASS(LevelSwitchForMain, Component)
