// A server over https, for HTTP/2 ("h2") or "http/1.1". It ends with its standard input.
//
//     node https-server.js SOCKET CERTIFICATE KEY PROTOCOL
//
// It answers every request, until it has answered "/last": all connections that are open then are dead. They stay open,
// but later requests on them get no answer, and "/close" closes them.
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
