// An HTTPS server that lets its connections die. PROTOCOL is "h2" (for HTTP/2) or "http/1.1". The server ends when its
// standard input is closed.
//
//     node https-server.js SOCKET CERTIFICATE KEY PROTOCOL
//
// After the server has answered "/last", all connections that are open at this moment are dead: they stay open, but get
// no more answers. The request "/close" closes a dead connection. New connections work.
const fs = require("fs");
const [, , socket, certificate, key, protocol] = process.argv;
const open = new Set(), dead = new Set();

const options = {cert: fs.readFileSync(certificate), key: fs.readFileSync(key)};
const create = protocol === "h2" ? require("http2").createSecureServer : require("https").createServer;
const server = create(options, (request, response) => {
    const connection = request.stream?.session ?? request.socket;
    if (dead.has(connection)) {
        if (request.url === "/close")
            connection.destroy();
        return;
    }
    open.add(connection);
    response.writeHead(200, {"Content-Length": "answered".length}).end("answered");
    if (request.url === "/last")
        open.forEach(each => dead.add(each));
});
server.listen({fd: Number(socket)});
process.stdin.on("end", () => process.exit()).resume();
