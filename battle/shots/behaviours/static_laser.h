#pragma once

#include "battle/shots/support/configured.h"

namespace DOvid {

// Leafs through the pictures of a beam's three pieces: the sprites of the children "Origin", "Main" and "Tip".
class StaticLaser final : public Configured {
public:
	PictureList OriginImg, MainImg, TipImg;
	float frameTime = 0.06f; // seconds

	void OnFrame() override;

private:
	void Read(Settings &read) override;
	void Show(std::string_view piece, const PictureList &pictures);

	float _tempTime = 0;
	size_t _page = 0;
};

}
