#include "services/server/service_constant.h"

#include "data/build_keys.h"
#include "framework/va_dozavu.h"

namespace JXLite::ServiceConstant {

bool IsRelease() {
	return VadoZavu::Settings().APIEnvironment == APIEnvironment::Release;
}

const std::string &Host() {
	return IsRelease() ? VadoZavu::Settings().API_HOST_RELEASE : VadoZavu::Settings().API_HOST_QA;
}

std::string_view Appkey() {
	return IsRelease() ? GetBuildKeys().releaseApp : GetBuildKeys().qaApp;
}

bool IsOffline() {
	return Host().empty();
}

}
