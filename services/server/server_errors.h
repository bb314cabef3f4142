#pragma once

#include <stdexcept>
#include <string>

// The ways in which a request to the game server fails. None quotes the answer, which may hold ids and tokens: what
// they say ends up in players' logs.
namespace JXLite {

enum class EServerErrorCode {
	Success = 0,
	NetworkError = 101,
	ServerError = 102,
	SaveUserNoUser = 1001,
	SaveUserRelogin = 1002,
	UpgradeVersion = 1003,
	ResaveData = 1004,
	Relogin = 10001,
};

// The server understood and said no.
class ServerException : public std::runtime_error {
public:
	explicit ServerException(int errorCode)
		: runtime_error("[ServerError]: refused with " + std::to_string(errorCode)), ErrorCode(errorCode) {}
	int ErrorCode;
};

// The account is barred from the network; nothing was sent.
class LimitNetException : public std::runtime_error {
public:
	LimitNetException() : runtime_error("限制联网") {}
};

// No answer that could be read.
class HttpRequestException : public std::runtime_error {
public:
	explicit HttpRequestException(const std::string &reason) : runtime_error("[NetworkError]: " + reason) {}
};

// The settings name no server. That is a way to play and no fault: it is never logged.
class OfflineException : public HttpRequestException {
public:
	OfflineException() : HttpRequestException("the game plays without a server") {}
};

// The answer's status was neither "success" nor "fail".
class DataException : public std::runtime_error {
public:
	DataException() : runtime_error("[ServerError]: the answer's status is unknown") {}
};

}
