#include "platform/http/curl/CurlHttp.h"

#include "platform/data/Uri.h"
#include "platform/loop/Loop.h"

#include <curl/curl.h>
#include <thread>

constexpr int kMostRedirects = 20;
constexpr size_t kMostBytes = 256 << 20;
// Limit for the answers to forms, which go to the game server. Its longest answers are much shorter, and reading an
// answer takes many times its size in memory.
constexpr size_t kMostBytesOfForm = 32 << 20;
// Progress events are sent at most this often, not for every packet.
constexpr auto kBetweenProgress = std::chrono::milliseconds(50);

// What the network thread reports to the main thread.
struct TransferNews {
    double loaded = 0, total = 0;
    bool over = false;
    int status = 0;
    std::string failure;
    std::vector<uint8_t> answer;
};

class CurlLoad final : public HttpLoad {
public:
    explicit CurlLoad(unsigned id) : _id(id) {}
    void close() override;
    void hear(TransferNews& news);

    void visitReferences(ReferenceVisitor& visitor) override { HttpLoad::visitReferences(visitor); }

private:
    unsigned _id;
    bool _closed = false;
    double _told = 0;
};

// Connections that one request after the other can use. They are closed when no request refers to them any more.
using Connections = std::shared_ptr<CURLSH>;

// One HTTP exchange, as the network thread handles it.
struct Exchange {
    std::string url, authorities;
    int connectTimeoutMs;
    bool isPost;
    std::string form;
    size_t mostBytes = kMostBytes;

    unsigned id = 0;
    Connections connections;
    CURL* handle = nullptr;
    char trouble[CURL_ERROR_SIZE] = "";
    int redirects = 0;
    bool isRepeated = false;
    std::chrono::steady_clock::time_point toldAt;
    TransferNews news;

    void start(CURLM* all);
    void stop(CURLM* all);
    // Returns the address that the server redirects to, or "" if it doesn't.
    std::string nextUrl();
    // Returns true if the request was sent over a kept connection that ended before the answer began. The server may
    // have closed it at the same moment.
    bool hasMissedServer() const;
    bool take(const char* bytes, size_t count);
    std::string failureOf(CURLcode result) const;
};

class Network {
public:
    Ref<HttpLoad> open(Exchange exchange);
    void close(unsigned id);
    void renewConnections();
    void tell(unsigned id, TransferNews news);
    void end();

private:
    // Lets the network thread call this function.
    void order(std::function<void()> job);
    void run();
    void carryOutOrders();
    void start(Exchange& exchange);
    void finish(CURL* handle, CURLcode result);
    void drop(unsigned id, bool isAnswered);

    // Only the main thread may use these, because they are objects.
    std::unordered_map<unsigned, Ref<CurlLoad>> _loads;
    unsigned _lastId = 0;

    std::mutex _lock;
    std::vector<std::function<void()>> _orders;

    // Only the network thread may use these.
    std::unordered_map<unsigned, Exchange> _running;
    // The connections that the next request uses. Null if it must make new ones.
    Connections _connections;
    bool _isEnding = false;
    CURLM* _all = (curl_global_init(CURL_GLOBAL_DEFAULT), curl_multi_init());
    std::thread _thread{[this] { run(); }};
};

static Network& network()
{
    static auto& network = *new Network;
    // Registered after the library was initialised, so that the thread ends before the library is shut down.
    static const int atEnd = std::atexit([] { ::network().end(); });
    (void)atEnd;
    return network;
}

// ---- On the network thread: these functions use no objects ------------------------------------------------

void Exchange::start(CURLM* all)
{
    handle = curl_easy_init();
    auto set = [this](CURLoption option, auto value) { curl_easy_setopt(handle, option, value); };
    set(CURLOPT_PRIVATE, this);
    set(CURLOPT_URL, url.c_str());
    set(CURLOPT_PROTOCOLS_STR, "http,https");
    set(CURLOPT_ACCEPT_ENCODING, ""); // Accept every compression that the library supports.
    set(CURLOPT_NOSIGNAL, 1L);
    set(CURLOPT_SHARE, connections.get());
    // Otherwise, the next address of the server would only be tried after minutes.
    set(CURLOPT_CONNECTTIMEOUT_MS, long(connectTimeoutMs));
    // Otherwise, a request that ends while its host name is being looked up would stop this thread until the lookup
    // ends.
    set(CURLOPT_QUICK_EXIT, 1L);
    set(CURLOPT_ERRORBUFFER, trouble);
    if (!authorities.empty())
        set(CURLOPT_CAINFO, authorities.c_str());
    if (isPost) {
        set(CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(form.size()));
        set(CURLOPT_POSTFIELDS, form.data());
    }
    set(CURLOPT_WRITEDATA, this);
    set(
        CURLOPT_WRITEFUNCTION, +[](char* bytes, size_t, size_t count, void* self) {
            return static_cast<Exchange*>(self)->take(bytes, count) ? count : 0;
        });
    curl_multi_add_handle(all, handle);
}

void Exchange::stop(CURLM* all)
{
    curl_multi_remove_handle(all, handle);
    curl_easy_cleanup(handle);
}

static int statusOf(CURL* handle)
{
    long status = 0;
    curl_easy_getinfo(handle, CURLINFO_RESPONSE_CODE, &status);
    return int(status);
}

bool Exchange::take(const char* bytes, size_t count)
{
    if (news.answer.size() + count > mostBytes) {
        news.failure = "the answer has more than " + std::to_string(mostBytes >> 20) + " MB";
        return false;
    }
    news.answer.insert(news.answer.end(), bytes, bytes + count);

    curl_off_t loaded = 0, total = 0;
    curl_easy_getinfo(handle, CURLINFO_SIZE_DOWNLOAD_T, &loaded);
    curl_easy_getinfo(handle, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &total);
    news.loaded = double(loaded);
    news.total = double(std::max<curl_off_t>(total, 0));
    auto now = std::chrono::steady_clock::now();
    if (statusOf(handle) / 100 == 2 && now - toldAt >= kBetweenProgress) {
        toldAt = now;
        network().tell(id, {news.loaded, news.total});
    }
    return true;
}

static bool isEncrypted(const char* url) { return curl_strnequal(url, "https:", std::size("https:") - 1); }

std::string Exchange::nextUrl()
{
    char* next = nullptr;
    curl_easy_getinfo(handle, CURLINFO_REDIRECT_URL, &next);
    if (!next)
        return "";
    if (++redirects > kMostRedirects) {
        news.failure = "too many redirects";
        return "";
    }
    if (isEncrypted(url.c_str()) && !isEncrypted(next)) {
        news.failure = "redirected from https to an unencrypted address";
        return "";
    }
    // Higher codes than 303 ask to repeat the request with the same method.
    if (int status = statusOf(handle); status <= 303)
        isPost = false;
    return next;
}

bool Exchange::hasMissedServer() const
{
    long newConnections = 0, bytesSent = 0;
    curl_easy_getinfo(handle, CURLINFO_NUM_CONNECTS, &newConnections);
    curl_easy_getinfo(handle, CURLINFO_REQUEST_SIZE, &bytesSent);
    return bytesSent > 0 && newConnections == 0 && statusOf(handle) == 0;
}

std::string Exchange::failureOf(CURLcode result) const
{
    std::string reason = news.failure;
    if (reason.empty() && result != CURLE_OK)
        reason = *trouble ? trouble : curl_easy_strerror(result);
    if (reason.empty() && news.status >= 400)
        reason = "status " + std::to_string(news.status);
    // Leave out the query, which may contain secrets.
    return reason.empty() ? "" : reason + " (" + url.substr(0, url.find('?')) + ")";
}

void Network::run()
{
    for (carryOutOrders(); !_isEnding; carryOutOrders()) {
        int running = 0;
        curl_multi_perform(_all, &running);
        int waiting = 0;
        while (CURLMsg* message = curl_multi_info_read(_all, &waiting))
            if (message->msg == CURLMSG_DONE)
                finish(message->easy_handle, message->data.result);
        // libcurl 7.88 isn't woken when the second address of a server answers, so ask it often.
        curl_multi_poll(_all, nullptr, 0, running > 0 ? 100 : 10000, nullptr);
    }
}

void Network::carryOutOrders()
{
    std::unique_lock held(_lock);
    auto orders = std::exchange(_orders, {});
    held.unlock();
    for (auto& job : orders)
        job();
}

static Connections newConnections()
{
    Connections connections(curl_share_init(), curl_share_cleanup);
    curl_share_setopt(connections.get(), CURLSHOPT_SHARE, CURL_LOCK_DATA_CONNECT);
    return connections;
}

void Network::start(Exchange& exchange)
{
    if (!_connections)
        _connections = newConnections();
    exchange.connections = _connections;
    exchange.start(_all);
}

void Network::drop(unsigned id, bool isAnswered)
{
    auto exchange = _running.extract(id);
    if (!exchange)
        return;
    exchange.mapped().stop(_all);
    // The connection may be dead. The others then are, too, because most die when the device changes its network.
    if (!isAnswered && exchange.mapped().connections == _connections)
        _connections = nullptr;
}

void Network::finish(CURL* handle, CURLcode result)
{
    Exchange* exchange = nullptr;
    curl_easy_getinfo(handle, CURLINFO_PRIVATE, &exchange);
    std::string next = result == CURLE_OK ? exchange->nextUrl() : "";
    if (result != CURLE_OK && exchange->hasMissedServer() && !std::exchange(exchange->isRepeated, true)) {
        // Try the same address again, and not with the next kept connection, which may have ended, too.
        next = exchange->url;
        _connections = nullptr;
    }
    if (!next.empty()) {
        exchange->stop(_all);
        exchange->url = next;
        exchange->news = {};
        start(*exchange);
        return;
    }
    exchange->news.over = true;
    exchange->news.status = statusOf(handle);
    exchange->news.failure = exchange->failureOf(result);
    tell(exchange->id, std::move(exchange->news));
    drop(exchange->id, result == CURLE_OK);
}

void Network::tell(unsigned id, TransferNews news)
{
    auto told = std::make_shared<TransferNews>(std::move(news));
    Loop::the().laterFromThread([this, id, told] {
        if (auto load = _loads.find(id); load != _loads.end())
            Ref(load->second)->hear(*told);
    });
}

// ---- On the main thread -----------------------------------------------------------------------------------

void Network::order(std::function<void()> job)
{
    {
        std::lock_guard held(_lock);
        _orders.push_back(std::move(job));
    }
    curl_multi_wakeup(_all);
}

Ref<HttpLoad> Network::open(Exchange exchange)
{
    unsigned id = exchange.id = ++_lastId;
    order([this, id, exchange = std::move(exchange)]() mutable {
        start(_running.emplace(id, std::move(exchange)).first->second);
    });
    return _loads[id] = make<CurlLoad>(id);
}

void Network::close(unsigned id)
{
    if (_loads.erase(id) > 0)
        order([this, id] { drop(id, false); });
}

void Network::renewConnections()
{
    order([this] { _connections = nullptr; });
}

void Network::end()
{
    order([this] { _isEnding = true; });
    _thread.join();
}

void CurlLoad::close()
{
    _closed = true;
    network().close(_id);
}

void CurlLoad::hear(TransferNews& news)
{
    if (news.failure.empty() && news.loaded > _told) {
        _told = news.loaded;
        progressed->dispatch(news.loaded, news.total);
    }
    if (!news.over || _closed)
        return;
    if (news.status > 0)
        statusReceived->dispatch(news.status);
    if (_closed)
        return;
    close();
    if (!news.failure.empty()) {
        failed->dispatch(news.failure);
        return;
    }
    answer = make<Bytes>(std::move(news.answer));
    completed->dispatch();
}

Ref<HttpLoad> CurlHttp::get(Text url)
{
    return network().open(
        {.url = url.str(), .authorities = std::string(_authorities.orEmpty()), .connectTimeoutMs = _connectTimeoutMs});
}

Ref<HttpLoad> CurlHttp::post(Text url, Ref<Map<Text, Text>> fields)
{
    std::string form;
    for (auto [name, value] : fields)
        form += (form.empty() ? "" : "&") + encodeUriComponent(name).str() + "=" + encodeUriComponent(value).str();
    return network().open({.url = url.str(),
        .authorities = std::string(_authorities.orEmpty()),
        .connectTimeoutMs = _connectTimeoutMs,
        .isPost = true,
        .form = form,
        .mostBytes = kMostBytesOfForm});
}

void CurlHttp::renewConnections() { network().renewConnections(); }
