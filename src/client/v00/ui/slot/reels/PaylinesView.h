#pragma once

#include "platform/display/Container.h"

class BetLine;
class ISlotReelView;
class RaraClip;
class SlotMachinePm;
class SlotReelViewLayoutDefinition;

// The way of one bet line across the reels.
class IPaylineView : public Interface {
    INTERFACE()
    // The index picks the colour.
    virtual void show(int lineIndex) = 0;
    virtual void hide() = 0;
    virtual void setVisible(bool visible) = 0;
    virtual int betLineNumber() = 0;
    virtual void setBetLineNumber(int number) = 0;
    virtual int startingLine() = 0;
    virtual void setStartingLine(int line) = 0;
};

// All bet lines of a machine.
class IPaylinesView : public Interface {
    INTERFACE()
    // Hiding also hides each line; showing shows none of them.
    virtual void setVisible(bool visible) = 0;
    // By its place among the room's bet lines; null outside them.
    virtual Ref<IPaylineView> getPaylineByBetLineNumber(int betLineNumber) = 0;
};

class IPaylinesViewBuilder : public Interface {
    INTERFACE()
    // Null when it can't be built.
    virtual Ref<IPaylinesView> build(
        Ref<RaraClip> paylines, Ref<SlotReelViewLayoutDefinition> definition, Ref<ISlotReelView> slotReelView) = 0;
};

// A line of small clips, each with the frames "#Color0", "#Color1" ...
class PaylineView : public Container, public virtual IPaylineView {
    CLASS()
public:
    static constexpr const char* COLOR = "#Color";

    void addPart(Ref<RaraClip> part);
    // How many colours all its parts have.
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

class DefaultPaylinesView : public Object, public virtual IPaylinesView {
    CLASS()
public:
    // Without a clip it ignores every call.
    explicit DefaultPaylinesView(Ref<RaraClip> paylines);

    void addPayline(Ref<IPaylineView> paylineView);
    PROPERTY void setVisible(bool visible) override;
    Ref<IPaylineView> getPaylineByBetLineNumber(int betLineNumber) override;

private:
    Ref<RaraClip> _clip;
    Ref<List<Ref<IPaylineView>>> _paylines = make<List<Ref<IPaylineView>>>();
};

// Puts the room's bet lines together from the machine's pieces: "EdgeLine", "LineDiff0", "LineDiff1Up" ...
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
