#pragma once

#include "v00/ui/table/TableView.h"

class Container;
class DisplayObject;

// Chips at one place of the table. Its clip has a holder "chips", and may have a "tag" with an "amountLabel".
class ChipStack : public TableView {
    CLASS()
public:
    static constexpr int FLIGHT_MILLIS = 380;

    // Chips that move do so in the layer.
    explicit ChipStack(Ref<Container> layer);
    void process(Ref<RaraClip> clip) override;

    // With those that are on their way here.
    PROPERTY double amount() const { return _amount; }
    // At once.
    void setAmount(double amount);
    // What is missing comes from that place, and what is too much goes there. At once without a place.
    void changeTo(double amount, Ref<DisplayObject> place);

private:
    void fly(double amount, Ref<DisplayObject> from, Ref<DisplayObject> to, bool landsHere);
    void show();

    Ref<Container> _layer;
    Ref<RaraClip> _clip;
    double _amount = 0, _arriving = 0, _shown = NaN;
};
