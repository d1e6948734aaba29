#pragma once

#include "Workshop/Recipe.h"

namespace Workshop {

/// Writes a WAV file for each sound of a ".sounds" file. A sound is its name, then its voices, one a line:
///
///     Coin
///       sine E6 decay 0.25             a wave and its pitch: hertz or a note; "a-b" sweeps
///       sine B6 at 0.05 decay 0.25
///     JetpackLoop 1.0 loop             a length, else the last voice ends the sound
///       noise 300 width 1.2            is heard around that pitch
///
/// Waves are sine, triangle, square, saw and noise. The ends of a loop fit together.
///
/// All come out equally loud, so how loud one is played stands in one table, Sounds.json.
///
/// What may follow: at, for, decay (seconds until a thousandth is left), attack, volume, lowpass, tremolo,
/// vibrato, ring (hertz), width (of a noise's band; 1 is as wide as its pitch), "times 4 every 0.25", "then
/// E5 G5 every 0.06" for more notes of the same kind.
///
/// Music counts in bars: "tempo 112" stands behind its name and length, and "swing 0.58" lets every second
/// sixteenth come late; "room 0.1" adds a room, "drive 2" rounds off its peaks. A line "chords Am F7 Cmaj7"
/// gives each bar its chord, and begins anew behind the last. A voice with "play 1.5.3.5." plays those steps
/// of the chord, eight or sixteen a bar, from the octave of its pitch, and "|" begins the next bar of its
/// pattern; "x" is its own pitch, "X" a loud one and "o" a soft one. "close" keeps a chord's notes within one
/// octave. "tune E5 . G5 - A5 ..." plays notes, eight a bar, and "-" holds the last; behind its end it begins
/// anew. "bars 9-16,25" lets a voice play only there. "echo 0.3" repeats it more softly.
///
/// A piece lasts for minutes, so it has half as many samples a second, and a folder of its own.
void WriteSounds(const Recipe& recipe, const std::filesystem::path& folder, const std::filesystem::path& folderOfMusic);

}  // namespace Workshop
