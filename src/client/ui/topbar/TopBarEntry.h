#pragma once

#include "ui/topbar/TopBarButton.h"

// Base class of the top bar's buttons that can also be part of the side bar.
class TopBarEntry : public TopBarButton, public virtual SideBarEntry {
    CLASS()
public:
    TopBarEntry();

    PROPERTY Ref<ITask> preClickTask() const { return _preClickTask; }
    PROPERTY void setPreClickTask(Ref<ITask> task) override { _preClickTask = std::move(task); }
    // Does the button's work. Called after each click, when `preClickTask` has completed.
    virtual void handleClick() {}

protected:
    void onClicked() override;

private:
    Ref<ITask> _preClickTask;
};
