#pragma once

#include "common/gui/Destroyable.h"

class BetLine;
class RaraClip;
class RaraPak;

// A small picture of one bet line. Its clip contains the text "lineNumberLabel", and for each cell a clip
// "cell_<reel>_<line>" with the labels "#On" and "#Off".
class PayTablePaylineView : public Object {
    CLASS()
public:
    PayTablePaylineView(Ref<RaraClip> clip, Ref<BetLine> betLine, int number);
};

// A page of the pay table that shows bet lines, beginning at an offset. It shows as many as its clip has children
// "line0", "line1" ...
class PayTablePaylinesPageView : public Object, public virtual Destroyable {
    CLASS()
public:
    PayTablePaylinesPageView(Ref<List<Ref<BetLine>>> betLines, int linesOffset, Ref<RaraPak> library, Text linkage);
    void destroy() override {}

    // The clip of the page. Null if the package doesn't contain it.
    PROPERTY Ref<RaraClip> component() const { return _component; }
    // The number of places for lines, including those that are hidden because there are no more lines.
    PROPERTY int linesCount() const { return _linesCount; }
    PROPERTY void setLinesCount(int count) { _linesCount = count; }

private:
    Ref<RaraClip> _component;
    int _linesCount = 0;
};
