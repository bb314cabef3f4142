#pragma once

namespace DOvid {

// What a monster does once it is near the hero.
enum class AttackType {
	DestroyAfterHit = 1, // bites and is gone
	ReturnToOrigin = 2,	 // stays, and strikes for as long as it lives
	JumpBack = 3		 // bites and flies back up the field
};

}
