#pragma once

#include "v00/ui/table/TableView.h"

class Container;
class DisplayObject;

// A stack of chips on the table. Its clip has a holder "chips", and may have a "tag" with an "amountLabel".
class ChipStack : public TableView {
    CLASS()
public:
    static constexpr int FLIGHT_MILLIS = 380;

    // Creates an empty stack. Chips that fly to or from it are shown in `layer`.
    explicit ChipStack(Ref<Container> layer);
    void process(Ref<RaraClip> clip) override;

    // The value of the stack, including the chips that are still flying to it.
    PROPERTY double amount() const { return _amount; }
    // Changes the amount without an animation.
    void setAmount(double amount);
    // Changes the amount. Chips worth the difference fly from `place` to the stack, or from the stack to `place`. If
    // `place` is null, the amount changes at once.
    void changeTo(double amount, Ref<DisplayObject> place);

private:
    void fly(double amount, Ref<DisplayObject> from, Ref<DisplayObject> to, bool landsHere);
    void show();

    Ref<Container> _layer;
    Ref<RaraClip> _clip;
    double _amount = 0, _arriving = 0, _shown = NaN;
};
