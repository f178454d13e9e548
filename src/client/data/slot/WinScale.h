#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

// The limits that decide how large a win must be in a room to count as a medium win, a big win and so on.
class WinScales : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double winScaleLow = 0, winScaleMedium = 0, winScaleMediumPlus = 0, winScaleBig = 0, winScaleMega = 0,
                    winScaleSuper = 0, winScaleEpic = 0;
};

// The size of a win compared to the total bet. It decides how the win is celebrated.
class WinScale : public Enum {
    CLASS()
public:
    static Constant<WinScale> None, Low, Medium, MediumPlus, Big, Mega, Super, Epic;

    static Ref<WinScale> compute(double winAmount, double totalBet);
    // Sets the limits, which apply until the player enters another room. If there are none, the default ones are used.
    static void initToDefault(Ref<WinScales> winScales);
    static Ref<List<Ref<WinScale>>> getAll();

    PROPERTY int order() const { return ordinal(); }
    bool isBigOrAbove() const { return order() >= Big->order(); }
    // Returns the name in lower case, such as "medium_plus".
    PROPERTY Text propertyPostfix() const;
    PROPERTY Text eventName() const { return "onWin" + name(); }
    // Wins below this multiple of the total bet have this size or a smaller one.
    PROPERTY double ratio() const;
    PROPERTY void setRatio(double ratio);
};
