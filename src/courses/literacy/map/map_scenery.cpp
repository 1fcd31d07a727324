#include "courses/literacy/map/map_scenery.h"

SC_CLASS(MapScenery, Component)

void MapScenery::Show(int) {}
