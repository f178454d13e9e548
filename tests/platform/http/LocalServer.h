#pragma once

#define CPPHTTPLIB_OPENSSL_SUPPORT
#include <httplib.h>

#include "runtime/Runtime.h"

// A server in a thread of this process.
template <class Kind> struct LocalServer {
    template <class... A> explicit LocalServer(A... arguments) : server(arguments...)
    {
        // Else it would wait for more on its open connections before it stops.
        server.set_keep_alive_max_count(1);
    }
    ~LocalServer()
    {
        server.stop();
        if (thread.joinable())
            thread.join();
    }
    void start()
    {
        port = server.bind_to_any_port("127.0.0.1");
        thread = std::thread([this] { server.listen_after_bind(); });
        // It can't be stopped before it runs.
        while (!server.is_running())
            std::this_thread::yield();
    }
    Text url(const char* path) const
    {
        return Text(std::is_same_v<Kind, httplib::Server> ? "http" : "https") + "://localhost:" + port + path;
    }

    Kind server;
    int port = 0;
    std::thread thread;
};
