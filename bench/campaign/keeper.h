#pragma once

namespace DOvid {
class HeroEntity;
}

namespace campaign {

// How strong a player is who is at ease in a level: about "How fast it goes" in content/README.md, by its last column,
// with straight lines between its rows. Of the equipment only its attack counts.
struct Keeper {
	int heroLevel = 1, attack = 0, talents = 0;
	int arrival = 0;   // the attack with which `weeks --ordinary` gets there, for comparison
	int hero = 501001; // Wick

	static Keeper At(int level);

	void Train() const;							// in the hub: levels and talents
	void Arm(DOvid::HeroEntity &fighter) const; // as the battle begins: the rest of the attack
};

}
