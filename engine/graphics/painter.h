#pragma once

#include <vector>

#include <SDL.h>

#include "engine/core/geometry.h"
#include "engine/graphics/atlas.h"

namespace engine {

enum class Blend {
	Normal,
	Add // light: brightens what lies below
};

SDL_Color ToBytes(const Color &color);

// Collects what is drawn and hands it over in as few calls as possible. Positions are pixels from the upper left.
class Painter {
public:
	explicit Painter(SDL_Renderer *renderer);

	bool isIdle = false; // draws nothing
	void BeginFrame(const Color &background);
	void EndFrame(); // draws what is left; showing the frame is the window's business

	// Draws a region so that the picture it belongs to fills `area` under `transform`.
	void Draw(const Region &region, const Affine &transform, const Rect &area, const Color &color,
			  Blend blend = Blend::Normal);
	// The part of the picture's own area (0 to 1) that lies in `part` fills `area`: for nine slices and cut bars.
	void DrawPart(const Region &region, const Rect &part, const Affine &transform, const Rect &area, const Color &color,
				  Blend blend = Blend::Normal);
	void DrawTriangles(SDL_Texture *texture, std::span<const SDL_Vertex> corners, Blend blend = Blend::Normal);

	// Until the matching PopClip nothing is drawn outside `area` (pixels), nor outside the clips around it.
	void PushClip(const Rect &area);
	void PopClip();

	int DrawCalls() const { return _drawCalls; }

private:
	void DrawInPieces(const Region &region, const Affine &transform, const Rect &area, const Color &color, Blend blend,
					  Vec2 pieces);
	void Select(SDL_Texture *texture, Blend blend);
	void Flush();
	void ApplyClip();

	SDL_Renderer *_renderer;
	bool _isSoftware;
	SDL_Texture *_texture = nullptr;
	Blend _blend = Blend::Normal;
	std::vector<SDL_Vertex> _corners;
	std::vector<int> _indices;
	std::vector<Rect> _clips;
	int _drawCalls = 0;
};

}
