#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

// A room's thresholds between the sizes of wins.
class WinScales : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double winScaleLow = 0, winScaleMedium = 0, winScaleMediumPlus = 0, winScaleBig = 0, winScaleMega = 0,
                    winScaleSuper = 0, winScaleEpic = 0;
};

// How large a win is, measured in total bets. It decides how the win is presented.
class WinScale : public Enum {
    CLASS()
public:
    static Constant<WinScale> None, Low, Medium, MediumPlus, Big, Mega, Super, Epic;

    static Ref<WinScale> compute(double winAmount, double totalBet);
    // These hold until the next room brings its own. Without any, the built-in ones do.
    static void initToDefault(Ref<WinScales> winScales);
    static Ref<List<Ref<WinScale>>> getAll() { return constantsOf<WinScale>(); }

    PROPERTY int order() const { return ordinal(); }
    bool isBigOrAbove() const { return order() >= Big->order(); }
    // "medium_plus"
    PROPERTY Text propertyPostfix() const;
    PROPERTY Text eventName() const { return "onWin" + name(); }
    // The least win, in total bets, that is too large for this scale.
    PROPERTY double ratio() const;
    PROPERTY void setRatio(double ratio);
};
