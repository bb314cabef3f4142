#pragma once

#include <memory>
#include <typeinfo>
#include <vector>

#include "framework/module.h"
#include "services/server/service_base.h"

namespace JXLite {

// Keeps one client of each kind that start-up has asked for.
//
//	const auto items = co_await VadoZavu::ServiceMgr().GetService<GiftCodeService>()->Verify(code);
class ServiceManager : public Module {
public:
	template <class T> void CreateService() {
		if (!Find(typeid(T)))
			_services.push_back(std::make_unique<T>());
	}

	// The client of exactly this class, else the first that derives from it, else none.
	template <class T> T *GetService() const {
		if (ServiceBase *exact = Find(typeid(T)))
			return static_cast<T *>(exact);
		for (const auto &service : _services)
			if (T *derived = dynamic_cast<T *>(service.get()))
				return derived;
		return nullptr;
	}

	void Stop() {
		for (const auto &service : _services)
			service->Stop();
	}

private:
	ServiceBase *Find(const std::type_info &type) const {
		for (const auto &service : _services)
			if (const ServiceBase &client = *service; typeid(client) == type)
				return service.get();
		return nullptr;
	}

	std::vector<std::unique_ptr<ServiceBase>> _services;
};

}
