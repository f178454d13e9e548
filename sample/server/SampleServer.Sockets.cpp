/*
 * Carries the server's answers over HTTP on the local address and acts out the ways in which they
 * may fail. Each request runs on a pool thread: carry() asks the SampleServer for a Reply, then
 * sends it whole, late, in pieces or not at all, as its manner says. Handlers wait with waitFor(),
 * which ends early when the destructor sets _stopping, so that held requests don't delay the stop.
 */
#include "sample/server/SampleServer.h"

#include <httplib.h>

#include <condition_variable>
#include <thread>

namespace sample {

constexpr int kForever = 3'600'000;

class SampleServer::Sockets {
public:
    explicit Sockets(SampleServer& owner) : _owner(owner)
    {
        // A held or delayed reply occupies its thread, so other requests need threads of their
        // own.
        _http.new_task_queue = [] { return new httplib::ThreadPool(32); };
        // Otherwise, stopping would wait until idle connections have timed out.
        _http.set_keep_alive_max_count(1);
        // With the library's own options, two servers could listen on the same port.
        _http.set_socket_options([](int socket) {
            int yes = 1;
            setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
        });
        // The library takes the first pattern that matches, so these two must come before ".*".
        _http.Post("/behave", [this](auto& request, auto&) { _owner.behave(Json::parse(request.body)); });
        _http.Get("/asked", [this](auto&, auto& response) {
            response.set_content(
                _owner.asked().dump(2, ' ', false, Json::error_handler_t::replace), "application/json");
        });
        auto carry = [this](auto& request, auto& response) { this->carry(request, response); };
        _http.Post(".*", carry);
        _http.Get(".*", carry);
    }

    ~Sockets()
    {
        {
            std::lock_guard lock(_mutex);
            _stopping = true;
        }
        _stopped.notify_all();
        // stop() has no effect until the server runs. Without this wait, a stop right after
        // listen() could be missed, and join() would wait forever.
        while (_thread.joinable() && !_http.is_running())
            std::this_thread::yield();
        _http.stop();
        if (_thread.joinable())
            _thread.join();
    }

    int listen(int port)
    {
        port = port == 0 ? _http.bind_to_any_port("127.0.0.1") : _http.bind_to_port("127.0.0.1", port) ? port : -1;
        if (port > 0)
            _thread = std::thread([this] { _http.listen_after_bind(); });
        return port;
    }

private:
    // Waits this long, or until the server stops. Returns false if it stops.
    bool waitFor(int milliseconds)
    {
        std::unique_lock lock(_mutex);
        return !_stopped.wait_for(lock, std::chrono::milliseconds(milliseconds), [this] { return _stopping; });
    }

    void carry(const httplib::Request& request, httplib::Response& response)
    {
        const Request asked{request.path, {request.params.begin(), request.params.end()}};
        Reply reply = _owner.answer(asked);
        response.status = reply.status;
        switch (reply.manner) {
        case Reply::Never:
            waitFor(kForever);
            response.status = 503;
            return;
        case Reply::AfterNextAttempt:
            // Holds the answer back until the log has two attempts with this request id, so the
            // client gets it after it has already asked again.
            while (_owner.attemptsOf(request.get_param_value("OrvixRPC_requestId")) < 2 && waitFor(20)) {}
            waitFor(100);
            break;
        case Reply::Held:
            for (std::optional<Reply> answer; !answer && waitFor(20);)
                if ((answer = _owner.heldAnswer(asked)))
                    reply = *answer;
            break;
        case Reply::Whole: waitFor(reply.delay); break;
        default: return carryInPieces(std::move(reply), response);
        }
        response.set_content(reply.body, "application/octet-stream");
    }

    void carryInPieces(Reply reply, httplib::Response& response)
    {
        // With 1,000 bytes and pieces of 100, Cut and Stall send 500 bytes in five pieces, and
        // Trickle sends all in ten. The full size is announced in each case, so the client can
        // tell that something is missing.
        size_t size = reply.body.size(), end = reply.manner == Reply::Trickle ? size : size / 2;
        // The provider runs after this method has returned, so it needs its own copy of the reply.
        response.set_content_provider(
            size, "application/octet-stream", [=, this](size_t offset, size_t, httplib::DataSink& sink) {
                if (offset < end)
                    return sink.write(reply.body.data() + offset, std::min(reply.bytes, end - offset))
                        && waitFor(reply.delay);
                if (reply.manner == Reply::Stall)
                    waitFor(kForever);
                return false;
            });
    }

    SampleServer& _owner;
    httplib::Server _http;
    std::thread _thread;
    std::mutex _mutex;
    std::condition_variable _stopped;
    bool _stopping = false;
};

int SampleServer::start(int port)
{
    _sockets = std::make_shared<Sockets>(*this);
    std::lock_guard lock(_mutex);
    return _port = _sockets->listen(port);
}

// Destroys the Sockets, which joins their thread. This must not hold _mutex, because running
// handlers may need it to finish.
void SampleServer::stop() { _sockets = nullptr; }

} // namespace sample
