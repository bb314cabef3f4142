#pragma once

namespace DOvid {

class AttributeComponent;
class AttributeValue;

// Regeneration: while it runs, a share of the maximum health comes back every second.
class AttributeLogicComponent {
public:
	// A summon's never starts by itself.
	explicit AttributeLogicComponent(AttributeComponent &attributes, bool isSummon = false)
		: _attributes(attributes), _isSummon(isSummon) {}

	bool IsCanReLive = true;

	void SetReliveState(bool start);
	void OnFixedUpdate(float stepSeconds);

	// Asleep: the game calls none of these.
	void CheckReliveAttr(const AttributeValue &rate); // per 10000; starts or stops it

private:
	void StartReliveTimer();

	AttributeComponent &_attributes;
	bool _isSummon;
	bool _isStartReliveTime = false;
	int _rebirthValue = 0; // health a period
	float _dealtTime = 0;  // seconds of this period
};

}
