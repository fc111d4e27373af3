#include "content/names/SpriteManager.h"
#include "content/names/TemplateManager.h"
#include "engine/graphics/SpriteAtlas.h"
#include "engine/views/ViewLibrary.h"
#include "tests/support/Allocations.h"
#include "tests/support/LogWatch.h"
#include "tests/support/PlatformFixture.h"

namespace wendlow {
namespace {

class NamesTest : public PlatformFixture {
protected:
    NamesTest() : PlatformFixture(true) {
        [[maybe_unused]] static const bool s_loaded = [] {
            SpriteAtlas::AddFolder(WENDLOW_BUILD_DIR "/assets/sprites");
            return true;
        }();
        WriteContent("texts/Sprites.csv",
                     "WorkerIcon_Someone,WorkerIcon_Mira\nframe,frame_[[coins]]\ncoins,[[ResourceIcon_Points]]\n"
                     "loop,[[loop]]\nempty,\"\"\ngone,NoSuchSprite\nodd,1,2\ncoins,twice\n");
        LogWatch log;
        sprites.StartRoutine(sprites.Initialize());
        EXPECT_EQ(log.Take(),
                  "reading sprite config, incorrect row size: 3\nDuplicate key in sprites file: coins - ignoring");
    }

    SpriteManager& sprites = SpriteManager::instance();
};

TEST_F(NamesTest, KeysLeadToSprites) {
    const Sprite* coins = SpriteAtlas::Find("ResourceIcon_Points");
    ASSERT_TRUE(coins);
    EXPECT_EQ(sprites.LoadPrefixedSprite("WorkerIcon_", "Someone"), SpriteAtlas::Find("WorkerIcon_Mira"));
    EXPECT_EQ(sprites.LoadPrefixedSprite("", "frame"), coins);
    EXPECT_EQ(sprites.GetResourceIcon("Points", GameMode::Default), coins);

    LogWatch log;
    EXPECT_EQ(sprites.LoadPrefixedSprite("No", "Row"), nullptr);
    EXPECT_EQ(log.Take(), "Sprite key not found NoRow");
    EXPECT_EQ(sprites.GetSpriteName("empty"), "");
    EXPECT_EQ(log.Take(), "Sprite value is empty for empty");
    EXPECT_EQ(sprites.LoadPrefixedSprite("", "gone"), sprites.missingSprite);
    EXPECT_EQ(log.Take(), "Missing sprite NoSuchSprite");
    EXPECT_EQ(sprites.GetSpriteName("loop"), "");
}

TEST_F(NamesTest, AWrongFirstRowVoidsTheTable) {
    sprites.LoadCSV("a,b,c\nWorkerIcon_Someone,WorkerIcon_Ada\n");
    EXPECT_EQ(sprites.GetSpriteName("WorkerIcon_Someone"), "WorkerIcon_Mira");
}

TEST_F(NamesTest, FindsKnownSpritesWithoutAllocating) {
    sprites.LoadPrefixedSprite("ResourceIcon_", "Points");
    const Allocations allocations;
    EXPECT_NE(sprites.LoadPrefixedSprite("ResourceIcon_", "Points"), nullptr);
    EXPECT_EQ(allocations.Count(), 0u);
}

}  // namespace
}  // namespace wendlow
