#pragma once

#include <stdexcept>
#include <string>

// The ways in which a request to the game server fails.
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

// The server understood and said no. Its own words are the message.
class ServerException : public std::runtime_error {
public:
	ServerException(int errorCode, const std::string &errorMsg) : runtime_error(errorMsg), ErrorCode(errorCode) {}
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
	explicit DataException(const std::string &body) : runtime_error("[ServerError]: " + body) {}
};

}
