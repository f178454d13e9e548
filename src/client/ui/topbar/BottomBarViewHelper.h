#pragma once

#include "runtime/Runtime.h"

class RaraClip;

// The bar at the bottom of the screen. Only the Mirtaz edition shows one.
class IBottomBarView : public Interface {
    INTERFACE()
    virtual void init() = 0;
    // Returns the y coordinate of the bar's upper edge on the virtual stage. Rooms end there.
    virtual double getGlobalTopY() = 0;
    PROPERTY virtual Ref<RaraClip> view() = 0;
    virtual void recreateView() = 0;
};

// An invisible bar without a height, for editions of the game that have no bottom bar.
class DummyBottomBarView : public Object, public virtual IBottomBarView {
    CLASS()
public:
    void init() override;
    double getGlobalTopY() override;
    PROPERTY Ref<RaraClip> view() override { return _view; }
    void recreateView() override {}

private:
    Ref<RaraClip> _view;
};

// Creates the bottom bar, and gives access to it.
class BottomBarViewHelper : public Object {
    CLASS()
public:
    // The bottom bar, or null before the application's view is built.
    static inline Ref<IBottomBarView> instance;

    // Creates the bottom bar of this edition.
    static void init();
    // The clip of the bottom bar, or null if there is none.
    PROPERTY static Ref<RaraClip> view() { return instance ? instance->view() : nullptr; }

private:
    static Ref<IBottomBarView> createView();
};
