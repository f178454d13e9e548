#pragma once

#define CPPHTTPLIB_OPENSSL_SUPPORT
#include <httplib.h>

#include "runtime/Runtime.h"

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

// An HTTP or HTTPS server that runs in a thread of this process.
template <class Kind> struct LocalServer {
    template <class... A> explicit LocalServer(A... arguments) : server(arguments...)
    {
        // Otherwise, stopping the server would wait for its open connections.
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
        // The server can only be stopped once it is running.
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

// A socket on a loopback address. If the port is 0, any free one is used.
struct LocalSocket {
    explicit LocalSocket(const char* address, int port = 0)
    {
        at.sin_family = AF_INET;
        at.sin_port = htons(uint16_t(port));
        inet_pton(AF_INET, address, &at.sin_addr);
        socklen_t size = sizeof at;
        if (bind(id, sockaddrOf(), size) != 0 || getsockname(id, sockaddrOf(), &size) != 0)
            throw Error(Text("can't listen on ") + address + ":" + port);
    }
    ~LocalSocket() { close(id); }
    int port() const { return ntohs(at.sin_port); }
    sockaddr* sockaddrOf() { return reinterpret_cast<sockaddr*>(&at); }

    sockaddr_in at{};
    const int id = socket(AF_INET, SOCK_STREAM, 0);
};

// An address that never answers: its queue of waiting connections is full.
struct SilentAddress {
    SilentAddress(const char* address, int port) : listener(address, port)
    {
        listen(listener.id, 0);
        for (auto& visitor : visitors)
            connect(visitor, listener.sockaddrOf(), sizeof listener.at);
    }
    ~SilentAddress()
    {
        for (int visitor : visitors)
            close(visitor);
    }

    LocalSocket listener;
    const int visitors[2] = {visitor(), visitor()};

private:
    static int visitor() { return socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK, 0); }
};

// Runs https-server.js, a server that lets its connections die.
struct HttpsServer {
    HttpsServer(const std::string& protocol, const std::string& certificate, const std::string& key)
    {
        listen(listener.id, 100);
        program = popen(("exec node " SAMPLE_FOLDER "/../tests/platform/http/https-server.js "
                            + std::to_string(listener.id) + " " + certificate + " " + key + " " + protocol)
                            .c_str(),
            "we");
    }
    ~HttpsServer() { pclose(program); }
    Text url(const char* path) const { return Text("https://localhost:") + listener.port() + path; }

    LocalSocket listener{"127.0.0.1"};
    FILE* program;
};
