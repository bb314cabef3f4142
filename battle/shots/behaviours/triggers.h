// Small parts of templates that need no skill.
#pragma once

#include "battle/shots/support/configured.h"

namespace DOvid {

// Its node's collider is gone each time the node comes on again, and is back in full a while later.
class RepelTrigger : public Configured {
public:
	bool EnableTrigger = false;
	float DelayTime = 5; // seconds

	void OnStart() override { _hasStarted = true; }
	void OnEnabled() override;
	void OnFrame() override;
	void OnDisabled() override { Shrink(); }

protected:
	void Read(Settings &read) override;
	virtual void SetFull(bool isFull) = 0;

private:
	void Shrink();

	std::optional<float> _runTime; // while it waits
	bool _hasStarted = false;	   // in its first life it has the template's size
};

class BoxRepelTrigger final : public RepelTrigger {
public:
	float SizeX = 0, SizeY = 0;

private:
	void Read(Settings &read) override;
	void SetFull(bool isFull) override;
};

class CircleRepelTrigger final : public RepelTrigger {
public:
	float Range = 3;

private:
	void Read(Settings &read) override;
	void SetFull(bool isFull) override;
};

// Gives the element's buff to whoever enters, if there is such an attribute.
class BattleElementTrigger final : public Configured {
public:
	static constexpr int ElementBuff = 3001720;
	int AttrType = 0;

	void OnContactBegan(const engine::Contact &contact) override;

private:
	void Read(Settings &read) override { read("AttrType", AttrType); }
};

// Hides its node's sprite, in whatever kind of battle.
class CheckBattleActionOnBullet final : public Configured {
public:
	bool UnShowInPVPModel = false;

	void OnStart() override;

private:
	void Read(Settings &read) override { read("UnShowInPVPModel", UnShowInPVPModel); }
};

}
