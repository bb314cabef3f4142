/*
 * Looks up host names and measures echo times on threads of their own. Resolve turns the first
 * address found into text; Ping takes a numeric address and passes it through LookUp to Echo. The
 * listeners are called on those threads, so what they touch must allow for it.
 */
#include "services/platform/desktop/desktop_kits.h"

#include <netdb.h>
#include <netinet/icmp6.h>
#include <netinet/ip_icmp.h>
#include <poll.h>
#include <unistd.h>

#include <array>
#include <chrono>
#include <optional>
#include <thread>

namespace JXLite::Desktop {
namespace {

constexpr int EchoPatience = 5000; // milliseconds

struct LookUp {
	LookUp(const std::string &host, int flags) {
		const addrinfo hints{.ai_flags = flags, .ai_family = AF_UNSPEC, .ai_socktype = SOCK_DGRAM};
		addrinfo *found = nullptr;
		error = getaddrinfo(host.c_str(), nullptr, &hints, &found);
		first.reset(found);
	}

	// Frees the whole list of addresses, so an addrinfo taken from it is good only while the
	// LookUp lives.
	std::unique_ptr<addrinfo, void (*)(addrinfo *)> first{nullptr, freeaddrinfo};
	int error = 0;
};

// Through an echo socket, which needs no privileges; the system fills in the rest of the request.
std::optional<int> Echo(const addrinfo &address) {
	using namespace std::chrono;
	const bool isV6 = address.ai_family == AF_INET6;
	const int link =
		socket(address.ai_family, SOCK_DGRAM | SOCK_CLOEXEC, isV6 ? int{IPPROTO_ICMPV6} : int{IPPROTO_ICMP});
	if (link < 0)
		return std::nullopt;
	std::array<unsigned char, 8> message{static_cast<unsigned char>(isV6 ? ICMP6_ECHO_REQUEST : ICMP_ECHO)};
	pollfd reply{link, POLLIN, 0};
	const auto sent = steady_clock::now();
	// MSG_DONTWAIT matters when poll wakes for a socket error rather than a reply: recv then
	// returns at once instead of blocking, and the echo counts as unanswered.
	const bool isAnswered = sendto(link, message.data(), message.size(), 0, address.ai_addr, address.ai_addrlen) > 0 &&
							poll(&reply, 1, EchoPatience) > 0 &&
							recv(link, message.data(), message.size(), MSG_DONTWAIT) > 0;
	close(link);
	if (!isAnswered)
		return std::nullopt;
	return static_cast<int>(duration_cast<milliseconds>(steady_clock::now() - sent).count());
}

// Each question has a thread that nobody waits for: a look-up can't be interrupted, and must not hold up the game's
// end.
class Network final : public NetworkKit {
public:
	void Resolve(const std::string &host, TextListener onAddress, TextListener onError) override {
		// Host and listeners are copied in, since the caller's may be gone before the thread has
		// done.
		std::thread([=] {
			const LookUp lookUp(host, 0);
			std::array<char, NI_MAXHOST> text{};
			int error = lookUp.error;
			if (error == 0)
				error = getnameinfo(lookUp.first->ai_addr, lookUp.first->ai_addrlen, text.data(), text.size(), nullptr,
									0, NI_NUMERICHOST);
			if (error == 0)
				onAddress(text.data());
			else
				onError(gai_strerror(error));
		}).detach();
	}

	void Ping(const std::string &address, std::function<void(int)> onEcho) override {
		std::thread([=] {
			// AI_NUMERICHOST rules out a name look-up, so a host name gets no echo. Nor is onEcho
			// called when the socket fails or no reply comes in time.
			if (const LookUp lookUp(address, AI_NUMERICHOST); lookUp.first)
				if (const std::optional<int> milliseconds = Echo(*lookUp.first))
					onEcho(*milliseconds);
		}).detach();
	}
};

}

std::unique_ptr<NetworkKit> MakeNetworkKit() {
	return std::make_unique<Network>();
}

}
