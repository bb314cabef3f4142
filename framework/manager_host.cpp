#include "framework/manager_host.h"

#include <algorithm>

#include "engine/app/engine.h"
#include "framework/events/app_events.h"
#include "framework/events/event_controller.h"
#include "framework/va_dozavu.h"

namespace Main {

void ManagerHost::OnCreated() {
	JXLite::EventController &events = JXLite::VadoZavu::StrEventMgr();
	events.AddEvent(JXLite::JXLiteEventConfig::Scene::EnterScene, *this, &ManagerHost::OnEnterScene);
	events.AddEvent(JXLite::JXLiteEventConfig::Scene::ExitScene, *this, &ManagerHost::OnExitScene);
	events.AddEvent(JXLite::JXLiteEventConfig::Time::DailyChange, *this, &ManagerHost::OnDailyChange);
	GetEngine().onAway.Add(*this, [this](bool isAway) { OnApplicationFocus(!isAway); });
}

// Not in the hook above, whose failure would only be a line in the log: start-up must hear of it.
void ManagerHost::StartGame() {
	CreateManager();
	for (IManager *manager : _mgrList)
		manager->Init();
	_isStart = true;
}

void ManagerHost::AddManager(IManager &manager) {
	if (std::find(_mgrList.begin(), _mgrList.end(), &manager) != _mgrList.end())
		return;
	_mgrList.push_back(&manager);
	std::stable_sort(_mgrList.begin(), _mgrList.end(),
					 [](const IManager *a, const IManager *b) { return a->Priority < b->Priority; });
}

void ManagerHost::OnFrame() {
	if (_isStart)
		for (IManager *manager : _mgrList)
			manager->OnUpdate();
}

void ManagerHost::OnFixedStep() {
	if (_isStart)
		for (IManager *manager : _mgrList)
			manager->OnFixedUpdate();
}

void ManagerHost::OnApplicationFocus(bool hasFocus) {
	if (_isStart)
		for (IManager *manager : _mgrList)
			manager->OnApplicationFocus(hasFocus);
}

void ManagerHost::OnApplicationQuit() {
	if (_isStart)
		for (IManager *manager : _mgrList)
			manager->OnApplicationQuit();
}

void ManagerHost::OnEnterScene(const JXLite::Args &args) {
	for (IManager *manager : _mgrList)
		manager->EnterScene(args.Get<JXLite::BaseScene *>(0));
}

void ManagerHost::OnExitScene(const JXLite::Args &args) {
	for (IManager *manager : _mgrList)
		manager->ExitScene(args.Get<JXLite::BaseScene *>(0));
}

void ManagerHost::OnDailyChange(const JXLite::Args &) {
	for (IManager *manager : _mgrList)
		manager->OnDailyChange();
}

}
