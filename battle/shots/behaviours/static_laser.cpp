/*
 * Animates a beam by stepping its three sprites through their picture lists on one shared page
 * counter.
 */
#include "battle/shots/behaviours/static_laser.h"

#include "engine/app/engine.h"
#include "engine/world/sprite.h"

namespace DOvid {

void StaticLaser::Read(Settings &read) {
	read("OriginImg", OriginImg);
	read("MainImg", MainImg);
	read("TipImg", TipImg);
	read("frameTime", frameTime);
}

void StaticLaser::OnFrame() {
	_tempTime += GetEngine().clock.Delta();
	if (_tempTime < frameTime)
		return;
	_tempTime = 0;
	Show("Origin", OriginImg);
	Show("Main", MainImg);
	Show("Tip", TipImg);
	++_page;
}

void StaticLaser::Show(std::string_view piece, const PictureList &pictures) {
	const engine::Node *node = GetNode().Child(piece);
	// Lists may differ in length: page 7 shows index 1 of three pictures and index 3 of four. The
	// check for an empty list also prevents a division by zero.
	if (auto *sprite = node ? node->Get<engine::Sprite>() : nullptr; sprite && !pictures.empty())
		sprite->SetPicture(*pictures[_page % pictures.size()]);
}

}
