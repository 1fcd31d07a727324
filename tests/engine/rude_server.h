/*
 * Binds a loopback port that the system picks, publishes it as a url and answers each connection
 * on a thread of its own: one read, one fixed reply, then close.
 */
#pragma once
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <string>
#include <thread>

// A server on this machine that says the same to everybody and hangs up, whatever they wanted.
class RudeServer {
public:
    explicit RudeServer(std::string words) : socket(::socket(AF_INET, SOCK_STREAM, 0)) {
        sockaddr_in address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
        socklen_t size = sizeof address;
        bind(socket, reinterpret_cast<sockaddr*>(&address), size);
        // Port 0 let the system choose, so the real one is read back for the url.
        getsockname(socket, reinterpret_cast<sockaddr*>(&address), &size);
        url = "http://127.0.0.1:" + std::to_string(ntohs(address.sin_port)) + "/";
        listen(socket, 8);
        thread = std::thread([this, words] {
            for (int guest; (guest = accept(socket, nullptr, nullptr)) >= 0; close(guest)) {
                char request[4096];
                if (recv(guest, request, sizeof request, 0) > 0) send(guest, words.data(), words.size(), MSG_NOSIGNAL);
            }
        });
    }
    ~RudeServer() {
        // Makes the blocked accept fail, which ends the loop; without it join would wait for ever.
        shutdown(socket, SHUT_RDWR);
        thread.join();
        close(socket);
    }
    std::string url;

private:
    int socket;
    std::thread thread;
};
