#!/usr/bin/env python3
"""The least that a game server must answer for the client to reach the lobby.

    tools/build client art
    sample/minimal-server.py build [PORT]     prints the server's address
    ./play --server http://127.0.0.1:9000

README.md beside it explains the requests and answers.
"""
import io, json, sys, time, zipfile, zlib
from http.server import BaseHTTPRequestHandler, ThreadingHTTPServer
from pathlib import Path
from urllib.parse import parse_qs, urlsplit

# The packages by their paths. Those that are installed with the client must be listed, too.
build = Path(sys.argv[1])
folders = [build / "assets/bundled/assets", build / "served"]
packages = {file.relative_to(folder).as_posix(): file.read_bytes()
            for folder in folders for file in folder.rglob("*") if file.is_file()}
archives = {}


def zipped(name, content):
    """Publishes a JSON file as the only entry of a zip archive, and returns its address with the archive's CRC-32."""
    archive = io.BytesIO()
    with zipfile.ZipFile(archive, "w") as file:
        file.writestr(name, json.dumps(content))
    archives["/" + name] = archive.getvalue()
    return f"{address}/{name}?v={zlib.crc32(archive.getvalue())}"


def log_in():
    files = [{"path": path, "crc": zlib.crc32(content)} for path, content in packages.items()]
    return {"$": "71",
            "user": {"$": "392", "id": 1, "firstName": "Robin", "balance": 1000},
            "applicationDeployment": {"$": "Mq2R", "assetsVersionsUrl": zipped("packages.json", {"files": files})},
            "appLoginStaticDataUrl": zipped("rooms.json", {"rooms": []})}


calls = {"mobileLobbyFacade.bootLogin": lambda: {"$": "uOKa"},
         "mobileLobbyFacade.loginToApplication": log_in,
         "userFacade.getUserBalance": lambda: {"$": "388", "balance": 1000}}


class Handler(BaseHTTPRequestHandler):
    def do_POST(self):  # /orvix-rpc
        form = parse_qs(self.rfile.read(int(self.headers["Content-Length"])).decode())
        call = form["OrvixRPC_facade"][0] + "." + form["OrvixRPC_method"][0]
        answer = {"success": True, "data": calls[call](), "errorMessage": None, "errorCode": None} if call in calls \
            else {"success": False, "data": None, "errorMessage": "There is no " + call, "errorCode": "UNKNOWN_CALL"}
        self.reply(json.dumps(answer).encode())

    def do_GET(self):
        path = urlsplit(self.path).path
        if path == "/get-server-time":
            self.reply(json.dumps({"time": int(time.time() * 1000)}).encode())
        else:
            self.reply(archives.get(path) or packages.get(path.removeprefix("/local-file/")))

    def reply(self, body):
        self.send_response(404 if body is None else 200)
        self.send_header("Content-Length", str(len(body or b"")))
        self.end_headers()
        self.wfile.write(body or b"")


server = ThreadingHTTPServer(("127.0.0.1", int(sys.argv[2]) if len(sys.argv) > 2 else 9000), Handler)
address = f"http://127.0.0.1:{server.server_port}"
print(address, flush=True)
server.serve_forever()
