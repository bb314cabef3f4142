/*
 * Lends out messages that the pool goes on owning; the free list holds bare pointers, which stay
 * valid as more are made.
 */
#include "battle/spare/target_message.h"

#include "battle/entities/combat_entity.h"

namespace DOvid {

void TargetMessage::Clear() {
	// The base resets only its own fields, so the references must be dropped here.
	Message::Clear();
	attacker = target = nullptr;
	skill = nullptr;
}

TargetMessage &TargetMessagePool::Allocate() {
	if (_free.Count() == 0)
		Grow(10);
	TargetMessage &message = *_free.GetObject();
	message.IsSent = message.IsHandled = false;
	return message;
}

void TargetMessagePool::Release(Message &message) {
	message.Clear();
	message.IsSent = message.IsHandled = true;
	_free.Recycle(dynamic_cast<TargetMessage *>(&message));
}

void TargetMessagePool::Grow(int count) {
	while (count-- > 0)
		_free.Recycle(_owned.emplace_back(std::make_unique<TargetMessage>()).get());
}

}
