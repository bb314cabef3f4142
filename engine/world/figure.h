#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/clock.h"
#include "engine/core/signal.h"
#include "engine/graphics/pictures.h"
#include "engine/world/clips.h"
#include "engine/world/drawable.h"

namespace engine {

class ParticleCloud;

// A drawing whose parts move about their joints. It loops one clip, plays others once in between, and changes from one
// to the next without a jerk. Clips belong to sets that many figures share; parts that a drawing lacks are skipped.
// Parts hang on the one they name, legs and body stand on the ground, all others hang on the body.
class Figure final : public Drawable {
public:
	Figure();
	~Figure() override;

	Vec2 size{0, 0};		// of the whole picture, in world units
	Vec2 pivot{0.5f, 0.5f}; // the point that stands on the node, from the picture's upper left
	float shadow = 0.95f;	// how wide, in widths of the figure; 0: none
	float speed = 1;
	float phase = 0; // where its first loop begins, 0 to 1
	TimeKind time = TimeKind::Scaled;
	bool isFlipped = false;	 // looks the other way
	bool isFrozen = false;	 // stands still under a layer of ice
	Color cover{1, 1, 1, 0}; // lies over the whole figure, as strongly as it is opaque

	Signal<const std::string &> onMoment; // an "at" line of the running clip, by name
	Signal<const std::string &> onDone;	  // a clip that was played once has ended, by name

	// Without a set, the one that is written for this picture.
	void SetPicture(std::string_view name, std::string_view set = {});
	void SetPicture(const Picture &picture, std::string_view set = {});

	// A clip that isn't there changes nothing and is answered with false. Capitals don't matter.
	bool Loop(std::string_view clip);	  // from now on; goes on if it already runs
	bool PlayOnce(std::string_view clip); // at once and from its beginning, then back to what it did
	// For the time in which a state such as "walk" or "die" holds. Of several, the last one shows.
	bool SetState(std::string_view clip, bool isOn);
	void Reset(); // back to its first loop, without any state

	bool Has(std::string_view clip) const { return FindClip(clip) != nullptr; }
	float Duration(std::string_view clip) const; // seconds at speed 1; 0: not there
	float DurationOfAll() const;				 // of its clips, one after the other
	const std::string &Current() const;
	bool IsBusy() const { return _isOnce; } // plays something once, or holds its last pose

	void Flash(const Color &color = {}, float seconds = 0.16f);

	// Where a part's joint is in the world now; the figure's middle when it has no such part.
	Vec2 JointOf(std::string_view part) const;

	void Load(const TextLine &line); // figure monster-sootling set=legged clip=idle w=1.95 order=2,10
	void OnEnabled() override { Reset(); }
	void OnFrame() override;
	void Draw(Canvas &canvas, const DrawState &state) override;
	void Rehearse(Canvas &canvas, const DrawState &state) override;

private:
	struct Joint {
		int parent; // another part, or -1 for the ground
		Vec2 at;	// in shares of the picture
	};
	// A cloud of particles that a clip has let go, and where.
	struct Puff {
		std::unique_ptr<ParticleCloud> cloud;
		float height = 0;
	};

	const Clip *FindClip(std::string_view name) const;
	const Clip *Resting() const { return _states.empty() ? _loop : _states.back(); }
	void Begin(const Clip *clip, bool isOnce);
	void BeginResting();
	void Advance(float seconds);
	void TellMoments(float from, float to);
	void LetGo(const Clip::Moment &moment);
	bool HasPuffs() const;
	void MovePuffs(float seconds);
	Affine PuffPlace(const Puff &puff) const;

	void FindJoints();
	void Pose();
	void PlaceParts();
	Affine PlaceOf(const PartPose &pose, Vec2 joint) const;
	Color CoverNow() const;
	void DrawShadow(Canvas &canvas, const DrawState &state) const;

	const Picture *_picture = nullptr, *_shadowPicture = nullptr;
	const ClipSet *_own = nullptr, *_set = nullptr;
	std::vector<Joint> _joints;

	const Clip *_loop = nullptr;
	std::vector<const Clip *> _states; // in the order in which they began
	const Clip *_clip = nullptr;	   // the one that runs
	std::vector<int> _trackParts;	   // which pose each of its tracks moves
	float _time = 0, _sinceChange = 0;
	bool _isOnce = false;

	std::vector<PartPose> _pose, _poseBefore; // of each part, and last of the whole figure
	std::vector<Affine> _places;			  // the same, in the figure's frame: world units, y down
	std::vector<Puff> _puffs;

	Color _flash;
	float _flashLeft = 0, _flashLength = 1, _frost = 0;
};

}
