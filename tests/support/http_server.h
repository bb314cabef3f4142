#pragma once

#include <cstdlib>
#include <memory>
#include <stdexcept>
#include <string>
#include <thread>
#include <utility>

#include <httplib.h>

// A server on this machine that lives as long as its test. Give it its routes through Routes, then call Start.
class HttpServer {
public:
	explicit HttpServer(std::unique_ptr<httplib::Server> server = std::make_unique<httplib::Server>())
		: _server(std::move(server)) {
		::setenv("no_proxy", "127.0.0.1", 1); // a proxy would look for the server on its own machine
	}
	~HttpServer() {
		_server->stop();
		if (_thread.joinable())
			_thread.join();
	}
	HttpServer(const HttpServer &) = delete;
	HttpServer &operator=(const HttpServer &) = delete;

	httplib::Server &Routes() { return *_server; }

	void Start() {
		_port = _server->bind_to_any_port("127.0.0.1");
		if (_port <= 0)
			throw std::runtime_error("no port for the test server");
		_thread = std::thread([this] { _server->listen_after_bind(); });
		while (!_server->is_running())
			std::this_thread::yield();
	}

	std::string Url(const std::string &path, const std::string &scheme = "http") const {
		return scheme + "://127.0.0.1:" + std::to_string(_port) + path;
	}

private:
	std::unique_ptr<httplib::Server> _server;
	std::thread _thread;
	int _port = 0;
};
