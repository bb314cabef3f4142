#pragma once

namespace DOvid {
class HeroEntity;
}

namespace campaign {

// How strong a player is who is at ease in a level: about "How fast it goes" in content/README.md, by its last column,
// with straight lines between its rows. The hero is Wick, and of the equipment only its attack counts.
struct Keeper {
	int heroLevel = 1, attack = 0, talents = 0;

	static Keeper At(int level);

	void Train() const;						 // in the hub: levels and talents
	void Arm(DOvid::HeroEntity &hero) const; // as the battle begins: the rest of the attack
};

}
