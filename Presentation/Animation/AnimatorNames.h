/*
 * Gives integers and strings for addressing animator controllers, so that a name is spelled here
 * and reached through a constant. Parameter names become hashes at compile time through
 * Engine::AnimatorHash, and a few are also kept as text. The quoted text, not the constant's name,
 * is what has to agree with a controller; a misspelling still compiles, because any string has a
 * hash. Characters have one set and the rig, effects and widgets another, and neither holds any
 * state.
 */
#pragma once

#include "Engine/Animation/AnimatorController.h"

namespace QARVO::Dunrail {

/// The parameters, layers and states that every character's controller has.
namespace CharacterAnimatorConstants {
// The prefix tells which kind of parameter is meant: Trigger, Bool, Int or Float. The hash itself
// is a plain int whatever the prefix, so the compiler can't notice a ParamBool_ constant handed to
// a call that is meant for triggers.
constexpr int ParamTrigger_RunStart = Engine::AnimatorHash("RunStart");
constexpr int ParamTrigger_Reset = Engine::AnimatorHash("Reset");
constexpr int ParamTrigger_Roll = Engine::AnimatorHash("Roll");
constexpr int ParamTrigger_Jump = Engine::AnimatorHash("Jump");
constexpr int ParamBool_Jumping = Engine::AnimatorHash("Jumping");
constexpr int ParamBool_Falling = Engine::AnimatorHash("Falling");
constexpr int ParamBool_SkipFall = Engine::AnimatorHash("SkipFall");
constexpr int ParamFloat_LandSpeed = Engine::AnimatorHash("LandSpeed");
constexpr int ParamTrigger_DoubleJump = Engine::AnimatorHash("DoubleJump");
constexpr int ParamTrigger_LaneChangeLeft = Engine::AnimatorHash("LaneChangeLeft");
constexpr int ParamTrigger_LaneChangeRight = Engine::AnimatorHash("LaneChangeRight");
constexpr int ParamBool_HasHoverboard = Engine::AnimatorHash("HasHoverboard");
constexpr int ParamTrigger_GetOnBoard = Engine::AnimatorHash("GetOnBoard");
constexpr int ParamBool_Grinding = Engine::AnimatorHash("Grinding");
// The hash is taken from RunSpeedMultiplier, which is longer than the constant's name. Look for
// the quoted text when searching a controller; the two hit parameters below differ from their
// constants in the same way.
constexpr int ParamFloat_SpeedMultiplier = Engine::AnimatorHash("RunSpeedMultiplier");
constexpr int ParamBool_HasMagnet = Engine::AnimatorHash("HasMagnet");
constexpr int ParamTrigger_ForceRun = Engine::AnimatorHash("ForceRun");
constexpr int ParamTrigger_Stumble = Engine::AnimatorHash("Stumble");
constexpr int ParamInt_StumbleType = Engine::AnimatorHash("StumbleType");
constexpr int ParamInt_HorizontalHit = Engine::AnimatorHash("StumbleHorizontalHit");
constexpr int ParamInt_VerticalHit = Engine::AnimatorHash("StumbleVerticalHit");
constexpr int ParamTrigger_Die = Engine::AnimatorHash("Die");
constexpr int ParamTrigger_HitMovingTrain = Engine::AnimatorHash("HitByMovingTrain");
constexpr int ParamTrigger_StumbleDeath = Engine::AnimatorHash("StumbleDeath");
constexpr int ParamTrigger_ScrollPose = Engine::AnimatorHash("ScrollPose");
constexpr int ParamTrigger_EventScreenPose = Engine::AnimatorHash("EventScreenPose");
constexpr int ParamTrigger_OutfitChanged = Engine::AnimatorHash("OutfitChanged");
constexpr int ParamInt_OutfitIndex = Engine::AnimatorHash("OutfitIndex");
constexpr int ParamTrigger_EventBreath = Engine::AnimatorHash("EventBreath");
constexpr int ParamTrigger_PlayHoverboardPreview = Engine::AnimatorHash("PlayHoverboardPreview");
constexpr int ParamTrigger_PlayHoverboardUnlock = Engine::AnimatorHash("PlayHoverboardUnlock");
// Hashes Celebrate, which is shorter than the constant's name.
constexpr int ParamTrigger_CelebrationAnimation = Engine::AnimatorHash("Celebrate");
constexpr int ParamTrigger_UnlockOutfit = Engine::AnimatorHash("UnlockOutfit");
constexpr int ParamTrigger_HighscoreRunMain = Engine::AnimatorHash("HighscoreRun_main");

// These six repeat the text of parameters hashed above, for use where a string is needed instead
// of a hash. Change both spellings together, or the hash and the text will mean different
// parameters.
constexpr const char* ParamTrigger_ScrollPose_Name = "ScrollPose";
constexpr const char* ParamTrigger_EventScreenPose_Name = "EventScreenPose";
constexpr const char* ParamTrigger_OutfitChanged_Name = "OutfitChanged";
constexpr const char* ParamInt_OutfitIndex_Name = "OutfitIndex";
constexpr const char* ParamTrigger_EventBreath_Name = "EventBreath";
constexpr const char* ParamTrigger_UnlockOutfit_Name = "UnlockOutfit";
constexpr const char* Layer_Hoverboard = "Hoverboard";
constexpr const char* State_HoverboardPreviewIntro = "HoverboardPreviewIntro";
constexpr const char* State_HoverboardPreviewIdle = "HoverboardPreviewIdle";
constexpr const char* State_HoverboardUnlockIntro = "HoverboardUnlockIntro";

// The order gives the values: Base is 0 and Hoverboard is 4. Inserting or moving an entry
// renumbers those after it, and a cast is needed to use one as an int layer index.
enum class Layer { Base, Pogostick, Jetpack, Sneakers, Hoverboard };
}  // namespace CharacterAnimatorConstants

/// The parameters of the camera rig, effects and widgets.
namespace AnimationConstants {
constexpr int Activate = Engine::AnimatorHash("Activate");
constexpr int InCooldown = Engine::AnimatorHash("InCooldown");
constexpr int Visible = Engine::AnimatorHash("Visible");
constexpr int Selected = Engine::AnimatorHash("Selected");
constexpr int Position = Engine::AnimatorHash("Position");
constexpr int Show = Engine::AnimatorHash("Show");
constexpr int Hide = Engine::AnimatorHash("Hide");
constexpr int Play = Engine::AnimatorHash("Play");
constexpr int GameSpeed = Engine::AnimatorHash("GameSpeed");
constexpr int Direction = Engine::AnimatorHash("Direction");
constexpr int LaneChangingStarted = Engine::AnimatorHash("LaneChangingStarted");
// Same text as ParamTrigger_Reset, so the same hash; only the namespace tells the two apart.
constexpr int Reset = Engine::AnimatorHash("Reset");
constexpr int Start = Engine::AnimatorHash("Start");
constexpr int Open = Engine::AnimatorHash("Open");
constexpr int Squeeze = Engine::AnimatorHash("Squeeze");
constexpr int Idle = Engine::AnimatorHash("Idle");
constexpr int Pop = Engine::AnimatorHash("Pop");
constexpr int Shake = Engine::AnimatorHash("Shake");
}  // namespace AnimationConstants

}  // namespace QARVO::Dunrail
