#pragma once

#include "tasks/activities/operation_activity_manager.h"
#include "ui/base_presenter.h"

namespace Main {

// A page with a button for each activity of the group that was tapped, ended ones too. Their windows open above it.
// The group names the layout.
class ActiveSumPresenter : public JXLite::Window<> {
public:
	ActiveSumPresenter();

	void OnCreated() override;
	void OnOpened(const JXLite::Args &) override;
	void OnSecond() override;

	void RefreshView();

private:
	engine::Task<> AnimPlay();

	ActivityShow _group;
	engine::OrderedMap<EActivityType, const ActiveCenterCfg *> _allData;
};

}
