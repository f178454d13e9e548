#pragma once

#include "common/gui/Destroyable.h"

class Container;
class RaraClip;

// Makes the chips of the open table, and reuses them. A chip's clip has a frame for each colour, from the lowest
// denomination to the highest, and a text field "label".
class ChipClipFactory : public Object, public virtual Destroyable {
    CLASS()
public:
    static inline Ref<ChipClipFactory> instance;

    // Makes chips from the clip `linkageName`, and keeps up to `poolSize` unused chips for reuse.
    ChipClipFactory(Text linkageName, int poolSize) : _linkageName(std::move(linkageName)), _poolSize(poolSize) {}
    void destroy() override { _pool.clear(); }

    // Sets the values of the chips: each bet amount gets a colour of its own.
    void setDenominations(Ref<List<double>> amounts);
    // Gives a chip the colour and the label for this value.
    void dress(Ref<RaraClip> chip, double worth) const;

    // Replaces the chips in the holder by a pile worth this amount. The pile has seven chips at most, so that a large
    // amount is shown by fewer chips than it would take.
    void pileUp(Ref<Container> holder, double amount);
    void clear(Ref<Container> holder);

private:
    // Returns the values of the chips for an amount, the highest first.
    std::vector<double> chipsOf(double amount) const;

    Text _linkageName;
    int _poolSize;
    std::vector<double> _denominations;
    std::vector<Ref<RaraClip>> _pool;
};
