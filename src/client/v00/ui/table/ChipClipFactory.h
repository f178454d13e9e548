#pragma once

#include "common/gui/Destroyable.h"

class Container;
class RaraClip;

// The chips of the table that is open. Their clip has a frame for each colour, from the least worth upwards, and a
// field "label".
class ChipClipFactory : public Object, public virtual Destroyable {
    CLASS()
public:
    static inline Ref<ChipClipFactory> instance;

    // It keeps so many chips that are off the table, to use them again.
    ChipClipFactory(Text linkageName, int poolSize) : _linkageName(std::move(linkageName)), _poolSize(poolSize) {}
    void destroy() override { _pool.clear(); }

    // The bet amounts of the table's level: each has a colour.
    void setDenominations(Ref<List<double>> amounts);
    // Gives a chip the colour and the text of that worth.
    void dress(Ref<RaraClip> chip, double worth) const;

    // Puts the amount in place of the holder's chips. A large one has fewer chips than it would take.
    void pileUp(Ref<Container> holder, double amount);
    void clear(Ref<Container> holder);

private:
    // The highest first.
    std::vector<double> chipsOf(double amount) const;

    Text _linkageName;
    int _poolSize;
    std::vector<double> _denominations;
    std::vector<Ref<RaraClip>> _pool;
};
