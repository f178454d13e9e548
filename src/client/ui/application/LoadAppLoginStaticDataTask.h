#pragma once

#include "common/tasks/AbstractTask.h"

class ApplicationLoginResponse;
class IUrlBytesLoader;

// Loads the two files that the login response names, and adds their content to the response: all rooms of the lobby,
// and the versions of all asset files.
class LoadAppLoginStaticDataTask : public AbstractTask {
    CLASS()
public:
    LoadAppLoginStaticDataTask(Ref<ApplicationLoginResponse> applicationLoginResponse,
        Ref<IUrlBytesLoader> lobbyRoomsDataLoader, Ref<IUrlBytesLoader> assetsVersionLoader);

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    void onLoaded();

    Ref<ApplicationLoginResponse> _applicationLoginResponse;
    Ref<IUrlBytesLoader> _lobbyRoomsDataLoader;
    Ref<IUrlBytesLoader> _assetsVersionLoader;
};
