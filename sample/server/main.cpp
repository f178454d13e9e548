#include "sample/server/SampleServer.h"

#include <csignal>
#include <iostream>

// server ANSWERS ASSETS [PORT]   prints its address, and runs until it is ended
int main(int count, char** arguments)
{
    if (count < 3) {
        std::cerr << "usage: server ANSWERS ASSETS [PORT]\n";
        return 2;
    }
    sigset_t ends;
    sigemptyset(&ends);
    sigaddset(&ends, SIGINT);
    sigaddset(&ends, SIGTERM);
    pthread_sigmask(SIG_BLOCK, &ends, nullptr);

    SampleServer server(arguments[1], arguments[2]);
    if (server.start(count > 3 ? std::atoi(arguments[3]) : 0) <= 0) {
        std::cerr << "the port is taken\n";
        return 1;
    }
    std::cout << server.address() << std::endl;
    int signal;
    sigwait(&ends, &signal);
}
