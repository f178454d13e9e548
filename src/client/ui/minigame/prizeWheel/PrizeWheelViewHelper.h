#pragma once

class RaraClip;
class PrizeWheelPrize;
class PrizeWheelStyle;

// Finds the view's child "prizeWheel", and fills its slices "prize0", "prize1" ... In each slice, "prizeArt" goes to
// the label that consists of "#" and the prize's `programName`, or else its type; "amountLabel" shows the coins or
// spins. If the wheel has the client property "REEL_HEIGHT", it is a strip that slides instead of a wheel that turns.
class PrizeWheelViewHelper : public Object {
    CLASS()
public:
    PrizeWheelViewHelper(Ref<RaraClip> view, Ref<List<Ref<PrizeWheelPrize>>> prizes, double bet)
        : _view(view), _prizes(prizes), _bet(bet)
    {
    }
    // Finds and fills the wheel. Throws an error if the view has none.
    void init();
    PROPERTY Ref<RaraClip> prizeWheel() const { return _wheel; }
    PROPERTY Ref<PrizeWheelStyle> prizeWheelStyle() const;

private:
    const Ref<RaraClip> _view;
    const Ref<List<Ref<PrizeWheelPrize>>> _prizes;
    const double _bet;
    Ref<RaraClip> _wheel;
};
