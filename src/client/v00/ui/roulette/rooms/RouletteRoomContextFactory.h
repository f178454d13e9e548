/*
 * Declares the room factory for roulette tables.
 */
#pragma once

#include "v00/ui/table/TableRoomContextFactory.h"

class RouletteRoomContextFactory : public TableRoomContextFactory {
    CLASS()
public:
    RouletteRoomContextFactory();
};
