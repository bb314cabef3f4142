#pragma once

#include <memory>
#include <string>
#include <vector>

#include "data/records/record_json.h"

// The game server as tests need it, on a port of this machine. It answers every request that the game can make,
// refuses those that are badly signed, keeps the saves that it is sent, and publishes a version file. Both environments
// are served, each under an address, a salt and a data key of its own. Paths are those after the address:
// "/api/mail/get".
class GameServer {
public:
	struct Answer {
		int status = 200;
		std::string body;
		bool isSilent = false; // the request is taken and never answered

		static Answer Success(const JXLite::Json &data);
		static Answer Fail(int errorCode, const std::string &error);
	};
	struct Request {
		std::string method;
		std::string text; // the query or the body, as it was sent
	};
	static constexpr int BadSignature = 401; // the error code of such a refusal

	explicit GameServer(std::string currentVersion);
	~GameServer();

	nlohmann::json BootSettings() const; // which lead the game here
	std::string Url(const std::string &path) const;

	void SetAnswer(const std::string &path, Answer answer);
	void AnswerAsUsual(const std::string &path);
	void SetOff(bool isOff); // every connection breaks, and nothing is received
	void SetTime(double seconds);

	std::vector<Request> Received(const std::string &path) const;
	std::vector<JXLite::Json> Batches() const; // the uploads that were taken, deciphered
	size_t SilencedCount() const;			   // requests that will never have an answer

private:
	class Host;
	std::unique_ptr<Host> _host;
};
