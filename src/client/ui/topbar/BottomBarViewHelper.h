#pragma once

#include "runtime/Runtime.h"

class RaraClip;

// The bar at the bottom of the screen, which one edition has.
class IBottomBarView : public Interface {
    INTERFACE()
    virtual void init() = 0;
    // On the virtual stage; rooms end there.
    virtual double getGlobalTopY() = 0;
    PROPERTY virtual Ref<RaraClip> view() = 0;
    virtual void recreateView() = 0;
};

// Takes no room, and is never seen.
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

class BottomBarViewHelper : public Object {
    CLASS()
public:
    // Null before the application's view is built.
    static inline Ref<IBottomBarView> instance;

    // Builds the edition's bar.
    static void init();
    // Null without a bar.
    PROPERTY static Ref<RaraClip> view() { return instance ? instance->view() : nullptr; }

private:
    static Ref<IBottomBarView> createView();
};
