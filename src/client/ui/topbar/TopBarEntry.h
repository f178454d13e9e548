#pragma once

#include "ui/topbar/TopBarButton.h"

// One of them that can stand in the side bar, too.
class TopBarEntry : public TopBarButton, public virtual SideBarEntry {
    CLASS()
public:
    TopBarEntry();

    PROPERTY Ref<ITask> preClickTask() const { return _preClickTask; }
    PROPERTY void setPreClickTask(Ref<ITask> task) override { _preClickTask = std::move(task); }
    // What a click does, once that task has completed.
    virtual void handleClick() {}

protected:
    void onClicked() override;

private:
    Ref<ITask> _preClickTask;
};
