/*
 * Tells where the free spins move to another machine, and labels each spin with its position and
 * the machine's total number of spins.
 */
#include "v00/data/slot/rooms/MachineFreeSpinsData.h"

bool HotFreeSpinsData::isSpinHasNewSlot(int index) const
{
    return index == 0 || (*freeSpinsOrder)[index] != (*freeSpinsOrder)[index - 1];
}

Text HotFreeSpinsData::getSpinCountFrameLabelForIndex(int index) const
{
    Text slot = (*freeSpinsOrder)[index];
    int count = 0;
    for (auto other : freeSpinsOrder)
        count += other == slot;
    return Text("#") + (index - freeSpinsOrder->indexOf(slot) + 1) + count;
}
