#pragma once

#include "common/gui/Destroyable.h"

class BetLine;
class RaraClip;
class RaraPak;

// One line in small: its clip has the text "lineNumberLabel", and for each cell a clip "cell_<reel>_<line>" with the
// looks "#On" and "#Off".
class PayTablePaylineView : public Object {
    CLASS()
public:
    PayTablePaylineView(Ref<RaraClip> clip, Ref<BetLine> betLine, int number);
};

// A page of the pay table with as many lines, from the offset on, as its art has clips "line0", "line1" ...
class PayTablePaylinesPageView : public Object, public virtual Destroyable {
    CLASS()
public:
    PayTablePaylinesPageView(Ref<List<Ref<BetLine>>> betLines, int linesOffset, Ref<RaraPak> library, Text linkage);
    void destroy() override {}

    // Null when the package has no such page.
    PROPERTY Ref<RaraClip> component() const { return _component; }
    // With those that are hidden for want of a line.
    PROPERTY int linesCount() const { return _linesCount; }
    PROPERTY void setLinesCount(int count) { _linesCount = count; }

private:
    Ref<RaraClip> _component;
    int _linesCount = 0;
};
