#pragma once

#include "platform/display/Container.h"

class BetLine;
class ISlotReelView;
class RaraClip;
class SlotMachinePm;
class SlotReelViewLayoutDefinition;

// Draws one bet line across the reels.
class IPaylineView : public Interface {
    INTERFACE()
    // Shows the line. `lineIndex` selects its colour.
    virtual void show(int lineIndex) = 0;
    virtual void hide() = 0;
    virtual void setVisible(bool visible) = 0;
    virtual int betLineNumber() = 0;
    virtual void setBetLineNumber(int number) = 0;
    virtual int startingLine() = 0;
    virtual void setStartingLine(int line) = 0;
};

// Draws the bet lines of a machine.
class IPaylinesView : public Interface {
    INTERFACE()
    // Shows or hides the container of all lines. Hiding it also hides each line; after showing it, show the wanted
    // lines one by one.
    virtual void setVisible(bool visible) = 0;
    // Finds a line by its index among the room's bet lines. Returns null if the index is out of range.
    virtual Ref<IPaylineView> getPaylineByBetLineNumber(int betLineNumber) = 0;
};

// Builds the view of a machine's bet lines from its clip.
class IPaylinesViewBuilder : public Interface {
    INTERFACE()
    // Builds the view of all bet lines. Returns null if they can't be built.
    virtual Ref<IPaylinesView> build(
        Ref<RaraClip> paylines, Ref<SlotReelViewLayoutDefinition> definition, Ref<ISlotReelView> slotReelView) = 0;
};

// A bet line made of small clips, each of which has the frames "#Color0", "#Color1" ...
class PaylineView : public Container, public virtual IPaylineView {
    CLASS()
public:
    static constexpr const char* COLOR = "#Color";

    void addPart(Ref<RaraClip> part);
    // The number of colours that all parts of the line have.
    PROPERTY int maxColorIndex() const { return _maxColorIndex; }

    void show(int lineIndex) override;
    void hide() override { setVisible(false); }
    void setVisible(bool visible) override { Container::setVisible(visible); }
    PROPERTY int betLineNumber() override { return _betLineNumber; }
    PROPERTY void setBetLineNumber(int number) override { _betLineNumber = number; }
    PROPERTY int startingLine() override { return _startingLine; }
    PROPERTY void setStartingLine(int line) override { _startingLine = line; }

private:
    Ref<List<Ref<RaraClip>>> _parts = make<List<Ref<RaraClip>>>();
    int _maxColorIndex = 0x7fffffff;
    int _betLineNumber = 0;
    int _startingLine = 0;
};

// Shows bet lines that are children of one clip.
class DefaultPaylinesView : public Object, public virtual IPaylinesView {
    CLASS()
public:
    // Creates the view for the lines in the clip `paylines`. If that is null, nothing is ever shown.
    explicit DefaultPaylinesView(Ref<RaraClip> paylines);

    void addPayline(Ref<IPaylineView> paylineView);
    PROPERTY void setVisible(bool visible) override;
    Ref<IPaylineView> getPaylineByBetLineNumber(int betLineNumber) override;

private:
    Ref<RaraClip> _clip;
    Ref<List<Ref<IPaylineView>>> _paylines = make<List<Ref<IPaylineView>>>();
};

// Builds the room's bet lines from the machine's clips "EdgeLine", "LineDiff0", "LineDiff1Up" ...
class DefaultPaylinesViewBuilder : public Object, public virtual IPaylinesViewBuilder {
    CLASS()
public:
    explicit DefaultPaylinesViewBuilder(Ref<SlotMachinePm> slotPm);

    Ref<IPaylinesView> build(
        Ref<RaraClip> paylines, Ref<SlotReelViewLayoutDefinition> definition, Ref<ISlotReelView> slotReelView) override;

private:
    Ref<PaylineView> buildPayline(const Ref<BetLine>& betLine, const Ref<SlotReelViewLayoutDefinition>& definition);

    Ref<SlotMachinePm> _slotPm;
    Text _linkagePrefix;
};
