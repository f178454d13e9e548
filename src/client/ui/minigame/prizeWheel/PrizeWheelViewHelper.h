#pragma once

class RaraClip;
class PrizeWheelPrize;
class PrizeWheelStyle;

// Finds the view's "prizeWheel" and fills its slices "prize0", "prize1" ...: the "prizeArt" of each shows "#" and the
// prize's program name, or else its type; the "amountLabel" shows its coins or spins. A wheel with a "REEL_HEIGHT" is a
// strip that slides.
class PrizeWheelViewHelper : public Object {
    CLASS()
public:
    PrizeWheelViewHelper(Ref<RaraClip> view, Ref<List<Ref<PrizeWheelPrize>>> prizes, double bet)
        : _view(view), _prizes(prizes), _bet(bet)
    {
    }
    // An error without a wheel.
    void init();
    PROPERTY Ref<RaraClip> prizeWheel() const { return _wheel; }
    PROPERTY Ref<PrizeWheelStyle> prizeWheelStyle() const;

private:
    const Ref<RaraClip> _view;
    const Ref<List<Ref<PrizeWheelPrize>>> _prizes;
    const double _bet;
    Ref<RaraClip> _wheel;
};
