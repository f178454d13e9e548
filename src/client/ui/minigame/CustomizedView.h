#pragma once

#include "runtime/Runtime.h"

class HashSet;
class RaraClip;

// Fills the parts of a view, which it finds by their names. Parts that the view doesn't have are ignored.
class ViewControlsProcessor : public Object {
    CLASS()
public:
    explicit ViewControlsProcessor(Ref<RaraClip> view);

    void gotoLabel(Text instanceName, Text label, Text fallbackLabel = nullptr);
    void showText(Text instanceName, Text text);
    // Shows the number in the text field with this name, in the format that the art specifies for it.
    void showNumber(Text instanceName, double number);
    // Counts up from 0 to the number in the text field with this name. The view's client property "tickupDuration" says
    // how many seconds this takes.
    void tickUp(Text instanceName, double number);
    void processClip(Text instanceName, Function<void(Ref<RaraClip>)> function);
    bool hasProcessed(Text instanceName) const;

    // The parts that have been found so far.
    const Ref<HashSet> _processed;

private:
    template <class T> Ref<T> find(const Text& instanceName);

    const Ref<RaraClip> _view;
};

// Describes how to fill a view before the view exists, and fills it later:
//
//     CustomizedView::create()->winAmount(500)->raraClipGoto("art", "#Gold")->apply(view);
class CustomizedView : public Object {
    CLASS()
public:
    static Ref<CustomizedView> create() { return make<CustomizedView>(); }

    Ref<CustomizedView> label(Text instanceName, Text text);
    Ref<CustomizedView> numericLabel(Text instanceName, double number);
    Ref<CustomizedView> winAmount(double amount) { return numericLabel("winAmountLabel", amount); }
    Ref<CustomizedView> raraClipGoto(Text instanceName, Text frameLabel);
    Ref<CustomizedView> processRaraClip(Text instanceName, Function<void(Ref<RaraClip>)> function);
    void apply(Ref<RaraClip> view);

private:
    using Step = Function<void(Ref<ViewControlsProcessor>)>;
    template <class F> Ref<CustomizedView> add(F step);

    std::vector<Step> _steps;
};
