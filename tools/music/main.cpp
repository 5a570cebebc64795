// Makes the game's two pieces of music, "Normal" and "Battle", as WAV files in the folder that is named:
//
//     build/dev/bin/music /tmp && oggenc -q 2 -o resources/Music/Normal.ogg /tmp/Normal.wav
//
// The tunes are written as numbers, as Chinese players read them: 1 2 3 5 6 are the steps of the scale, a comma behind
// one lowers it by an octave and an apostrophe raises it, "-" lets it sound on and "0" is a rest. "|" parts the bars.
#include <algorithm>
#include <array>
#include <cmath>
#include <cstdint>
#include <fstream>
#include <iostream>
#include <numbers>
#include <random>
#include <sstream>
#include <string>
#include <vector>

namespace {

// Samples per second for each side; seconds times Rate gives a place in a Loop.
constexpr int Rate = 44100;
constexpr double Pi = std::numbers::pi;

// Rows of notes in the source end in "|", which Read turns into a blank. Without it, the "-" that
// ends one row and the note that begins the next would run together into one word.
struct Tune {
    std::string notes;
    int notesPerBeat;
};

struct Note {
    double start, length; // beats
    int semitones;        // above the keynote
};

// The digit picks a step of the major scale and each mark moves it by 12: "6," is 9 - 12 = -3,
// "1''" is 24. A note that doesn't begin with 0 to 7 makes at() throw, which ends the program with
// an error.
int Semitones(const std::string& note) {
    static const std::array<int, 8> steps{0, 0, 2, 4, 5, 7, 9, 11};
    auto octaves = std::count(note.begin(), note.end(), '\'') - std::count(note.begin(), note.end(), ',');
    return steps.at(static_cast<std::size_t>(note[0] - '0')) + 12 * static_cast<int>(octaves);
}

// Each word takes up one step of 1 / notesPerBeat beats. At two notes per beat, "1 - 2" gives a
// note at 0 that lasts a whole beat and one at 1 that lasts half a beat. Bars are not counted, so
// a bar with a note too many shifts all that follows it.
std::vector<Note> Read(const Tune& tune) {
    std::vector<Note> notes;
    std::string words = tune.notes;
    std::ranges::replace(words, '|', ' ');
    std::istringstream in(words);
    double at = 0, one = 1.0 / tune.notesPerBeat;
    bool sounding = false;
    for (std::string token; in >> token;) {
        if (token == "-") {
            // After a rest, or before the first note, "-" only lets time pass; otherwise it would
            // lengthen a note that has already ended.
            if (sounding)
                notes.back().length += one;
        } else if (token == "0") {
            sounding = false;
        } else {
            notes.push_back({at, one, Semitones(token)});
            sounding = true;
        }
        at += one;
    }
    return notes;
}

// Writes the samples, which are for left and right in turn.
void WriteWav(const std::string& file, const std::vector<std::int16_t>& samples) {
    constexpr int Plain = 1, Channels = 2, SampleBytes = 2, FrameBytes = Channels * SampleBytes;
    // The RIFF size leaves out its own 8 bytes: "WAVE", "fmt " with its size, 16 bytes of format,
    // and "data" with its size make 4 + 8 + 16 + 8 = 36.
    constexpr int FormatBytes = 16, HeadBytes = 20 + FormatBytes;
    std::ofstream out(file, std::ios::binary);
    // Writes the first bytes of the number as they lie in memory. WAV wants the lowest byte first,
    // so this holds on little-endian machines, and likewise for the samples below.
    auto number = [&](std::uint32_t value, int bytes) { out.write(reinterpret_cast<const char*>(&value), bytes); };
    auto size = static_cast<std::uint32_t>(samples.size() * SampleBytes);
    out << "RIFF";
    number(HeadBytes + size, 4);
    out << "WAVEfmt ";
    number(FormatBytes, 4);
    number(Plain, 2);
    number(Channels, 2);
    number(Rate, 4);
    number(Rate * FrameBytes, 4);
    number(FrameBytes, 2);
    number(8 * SampleBytes, 2);
    out << "data";
    number(size, 4);
    out.write(reinterpret_cast<const char*>(samples.data()), size);
    if (!out)
        throw std::runtime_error("can't write " + file);
}

// A piece that repeats without a seam: notes that sound past its end continue at its beginning.
class Loop {
public:
    // The length is fixed here: 80 beats at 66 a minute are 72.7 seconds, or 3207272 samples a
    // side. The members are initialised in the order of their declaration, so `beat` must stay
    // declared before `left`, and `left` before `right`.
    Loop(double beats, double beatsPerMinute, double keynote)
        : beat(60 / beatsPerMinute), keynote(keynote), left(static_cast<std::size_t>(beats * beat * Rate)),
          right(left.size()) {}

    struct String {
        double loudness, decay; // seconds until a string of middle pitch has faded to a third
        double brightness;      // how much of its overtones is heard
        double side;            // -1 left, 1 right
        double vibrato = 0;
    };

    // `from` is in beats, as are the notes' times. Twelve semitones double the pitch: with a
    // keynote of 261.63, "6" is 9 semitones up and sounds at 440 Hz.
    void Play(const Tune& tune, const String& string, double from = 0) {
        for (const Note& note : Read(tune))
            Pluck(from + note.start, note.length, keynote * std::exp2(note.semitones / 12.0), string);
    }

    // Beats a skin drum, whose pitch falls after the blow.
    void Drum(double at, double pitch, double loudness, double side) {
        double phase = 0;
        for (int i = 0; i < Rate; i++) {
            double t = static_cast<double>(i) / Rate;
            // The pitch starts at 2.6 times its value and has nearly settled after a tenth of a
            // second. Since it changes with each sample, the phase has to be summed up; computing
            // it from t alone would bend the tone wrongly.
            phase += 2 * Pi * pitch * (1 + 1.6 * std::exp(-t * 28)) / Rate;
            double skin = std::sin(phase) * std::exp(-t * 7.5), blow = noise(dice) * std::exp(-t * 90) * 0.35;
            Add(at, i, (skin + blow) * loudness, side);
        }
    }

    // A short knock of two tones whose pitches are in no simple ratio, so that it sounds like wood
    // and not like a chord. After its fifth of a second it has faded to under a millionth, so
    // cutting it off isn't heard.
    void Block(double at, double loudness, double side) {
        for (int i = 0; i < Rate / 5; i++) {
            double t = static_cast<double>(i) / Rate;
            Add(at, i, (std::sin(2 * Pi * 1180 * t) + 0.6 * std::sin(2 * Pi * 1874 * t)) * std::exp(-t * 70) * loudness,
                side);
        }
    }

    // Call it last and once, since Echo changes the samples themselves. The loudest sample is
    // sought after the echo, which may raise it.
    void Save(const std::string& file, double loudness) {
        Echo();
        double loudest = 0;
        for (std::size_t i = 0; i < left.size(); i++)
            loudest = std::max({loudest, std::abs(left[i]), std::abs(right[i])});
        std::vector<std::int16_t> samples;
        for (std::size_t i = 0; i < left.size(); i++)
            for (double sample : {left[i], right[i]})
                samples.push_back(
                    static_cast<std::int16_t>(std::tanh(1.3 * sample / loudest) / std::tanh(1.3) * loudness * 32767));
        WriteWav(file, samples);
    }

private:
    // Plucks a string. Its overtones fade the faster the higher they are, as on silk or steel strings plucked near the
    // bridge.
    void Pluck(double at, double length, double pitch, const String& string) {
        constexpr int Overtones = 12;
        constexpr double PluckedAt = 0.17; // of the string's length
        // The dice are shared by all strings and drums and start from a fixed seed. Repeated runs
        // draw the same numbers, but adding or reordering notes changes the chance values of
        // everything that is played later.
        double loudness = string.loudness * std::uniform_real_distribution(0.85, 1.0)(dice);
        at += std::uniform_real_distribution(0.0, 0.012)(dice); // no hand is a clock
        // Higher strings fade sooner: at 440 Hz the decay is about 0.78 of that at 220 Hz.
        double decay = string.decay * std::pow(220 / pitch, 0.35);
        // A note rings on past its written length. With a decay of 1.5 seconds and a length of
        // 0.91, it sounds for min(6, 0.91 + 2.4) = 3.31 seconds.
        double seconds = std::min(decay * 4, length * beat + decay * 1.6);
        double phase = std::uniform_real_distribution(0.0, 1.0)(dice);
        auto samples = static_cast<int>(seconds * Rate);
        std::array<double, Overtones + 1> strength{}, fades{};
        for (int k = 1; k <= Overtones; k++) {
            // The place of the pluck decides which overtones are strong: near k = 6 the sine is
            // almost 0, so that one is nearly missing. Overtones from 9000 Hz up are left out.
            strength[static_cast<std::size_t>(k)] =
                pitch * k < 9000 ? std::abs(std::sin(k * Pi * PluckedAt)) * std::pow(string.brightness, k - 1) / k : 0;
            // The factor for one sample. The keynote falls to 1/e within `decay` seconds; the
            // twelfth partial fades 4.52 times as fast.
            fades[static_cast<std::size_t>(k)] = std::exp(-(1 + 0.32 * (k - 1)) / decay / Rate);
        }
        for (int i = 0; i < samples; i++) {
            double t = static_cast<double>(i) / Rate;
            // The vibrato grows over the first half second, as when a finger starts to rock after
            // the pluck.
            double bend = string.vibrato * std::min(1.0, t * 2) * std::sin(2 * Pi * 5.1 * t);
            phase += pitch * (1 + bend) / Rate;
            double sum = 0;
            // Stops at the first overtone that has become too faint and so skips those above it
            // too, which saves most of the work on long notes.
            for (std::size_t k = 1; k <= Overtones && strength[k] > 1e-5; k++) {
                // The phase counts whole turns, hence the 2 * Pi. Higher overtones are slightly
                // sharp, as on a stiff string: the twelfth by about 2.6 per cent.
                sum += strength[k] *
                       std::sin(2 * Pi * phase * static_cast<double>(k) * (1 + 0.00018 * static_cast<double>(k * k)));
                strength[k] *= fades[k];
            }
            // Fades in over 1/600 second and out over the last 1/12, since a sudden start or cut
            // would click.
            double start = std::min(1.0, t * 600), end = std::min(1.0, (seconds - t) * 12);
            Add(at, i, sum * start * end * loudness, string.side);
        }
    }

    // Adds to what is there already, so notes and drums mix in any order. The remainder carries a
    // sound past the end to the beginning. A side of 0.2 gives 0.4 of the value to the left and
    // 0.6 to the right.
    void Add(double atBeat, int sample, double value, double side) {
        std::size_t place =
            (static_cast<std::size_t>(atBeat * beat * Rate) + static_cast<std::size_t>(sample)) % left.size();
        left[place] += value * (1 - side) / 2;
        right[place] += value * (1 + side) / 2;
    }

    // Adds the echo of a hall. The piece is run through it twice, so that the beginning already rings with the end.
    void Echo() {
        // In samples, about 38 to 74 milliseconds. No two share a factor, so their repeats rarely
        // fall together and no single pitch rings out.
        constexpr std::array<int, 4> Delays{1687, 2143, 2719, 3259};
        constexpr double Kept = 0.74, Heard = 0.2, Dull = 0.45;
        // The echo is gathered apart, because both rounds and all four lines must read the piece
        // without it.
        std::vector<double> wetLeft(left.size()), wetRight(left.size());
        for (std::size_t k = 0; k < Delays.size(); k++) {
            std::vector<double> line(static_cast<std::size_t>(Delays[k]));
            double dulled = 0;
            for (int round = 0; round < 2; round++)
                for (std::size_t i = 0; i < left.size(); i++) {
                    // The place runs on from the first round into the second, so the line crosses
                    // the seam without a jump. Each place holds what was written there one delay
                    // ago, which must be read before it is overwritten.
                    double& last = line[(i + static_cast<std::size_t>(round) * left.size()) % line.size()];
                    double ringing = last;
                    // Keeps 45 per cent of the previous value, which takes off the highs a little
                    // more with each repeat. What goes back is then multiplied by 0.74; a factor
                    // of 1 or more would never die away.
                    dulled += (ringing - dulled) * (1 - Dull);
                    last = (k % 2 ? right[i] : left[i]) + dulled * Kept;
                    if (round == 1)
                        (k % 2 ? wetLeft : wetRight)[i] += ringing;
                }
        }
        for (std::size_t i = 0; i < left.size(); i++) {
            left[i] += wetLeft[i] * Heard;
            right[i] += wetRight[i] * Heard;
        }
    }

    double beat, keynote;
    std::vector<double> left, right;
    std::mt19937 dice{7};
    std::uniform_real_distribution<double> noise{-1, 1};
};

// Evening on the mountain: a zither takes its time over low strings.
void MakeNormal(const std::string& file) {
    constexpr double D = 293.66;
    // The 80 beats are 20 bars of four. Melody and low strings both fill them; the drops fall in
    // every fourth bar up to the 16th.
    Loop loop(80, 66, D);
    loop.Play({"1 - 2 3 5 - 3 - | 2 - 3 2 1 - 6, - | 5, - 6, 1 2 - 3 2 | 1 - - - - - 0 0 |"
               "3 - 5 6 1' - 6 5 | 3 - 5 3 2 - - - | 5 - 6 5 3 - 2 1 | 2 - - - - 3 2 - |"
               "6 - 1' - 2' - 1' 6 | 5 - 6 5 3 - - - | 2 - 3 5 6 - 5 3 | 5 - - - - - - 0 |"
               "1' - 6 5 3 - 5 6 | 5 - 3 2 1 - 2 3 | 2 - 1 6, 5, - 6, 1 | 1 - - - - - - - |"
               "5' - - - 3' - - - | 2' - - - 1' - - - | 6 - 5 - 3 - 2 - | 1 - - - 5, - - -",
               2},
              {0.9, 1.5, 0.82, 0.2, 0.0022});
    loop.Play({"1,, 5, 1 3 | 6,, 3, 6, 1 | 5,, 2, 5, 2 | 1,, 5, 1 5 |"
               "1,, 5, 1 3 | 2,, 6,, 2, 6, | 6,, 3, 6, 3 | 5,, 2, 5, 2 |"
               "6,, 3, 6, 1 | 1,, 5, 1 5 | 2,, 6,, 2, 6, | 5,, 2, 5, 2 |"
               "1,, 5, 1 3 | 6,, 3, 6, 1 | 5,, 2, 5, 2 | 1,, 5, 1 5 |"
               "6,, 3, 6, 3 | 5,, 2, 5, 2 | 2,, 6,, 2, 6, | 1,, 5, 1 5",
               1},
              {0.42, 2.4, 0.6, -0.35});
    // Now and then a drop of water.
    loop.Play(
        {"0 0 0 0 | 0 0 0 0 | 0 0 0 0 | 0 0 5' 1'' | 0 0 0 0 | 0 0 0 0 | 0 0 0 0 | 0 0 6' 5' | 0 0 0 0 | 0 0 0 0 |"
         "0 0 0 0 | 0 0 2'' 5' | 0 0 0 0 | 0 0 0 0 | 0 0 0 0 | 0 0 3'' 5'",
         1},
        {0.16, 1.2, 0.5, 0.6});
    loop.Save(file, 0.5);
}

// A fight: a lute in a hurry, with drums.
void MakeBattle(const std::string& file) {
    constexpr double C = 261.63;
    constexpr int Bars = 36;
    // Bars 0 to 3 are drums and low strings alone, the lute plays bars 4 to 19, rests in the calm
    // bars 20 to 23 and returns for the last 12. Changing one tune's length means moving the later
    // starts, `calm` and Bars as well.
    Loop loop(Bars * 4, 132, C);
    const std::string first = "6 6 1' 6 5 6 3 - | 2 3 5 3 6 - - - | 6 6 1' 2' 3' 2' 1' 6 | 5 6 3 5 2 - - - |"
                              "3 3 5 6 1' 6 5 3 | 2 3 1 2 6, - - - | 1 2 3 5 6 5 3 2 | 3 - 5 - 6 - - - |";
    const std::string second = "3' - - 2' 1' - 6 - | 2' - - 1' 6 - 5 - | 1' - 6 5 6 - 3 - | 5 - 3 2 3 - - - |"
                               "3' - - 5' 3' - 2' - | 1' 2' 3' 2' 1' 6 5 6 | 3 5 6 1' 2' 1' 6 5 | 6 - - - 6 - - - |";
    const Loop::String lute{0.85, 0.62, 0.9, 0.2};
    loop.Play({first + second, 2}, lute, 4 * 4);
    loop.Play({first + "6, - 1 - 2 - 3 - | 5 - 3 - 2 - 1 - | 6 6 5 6 3 3 2 3 | 6, - - - 0 0 0 0", 2}, lute, 24 * 4);
    for (int bar = 0; bar < Bars; bar++) {
        bool calm = bar >= 20 && bar < 24;
        const char* low = bar % 4 == 3   ? "5,, 5,, 2, 5,, 3,, 3,, 5,, 3,,"
                          : bar % 4 == 2 ? "2,, 2,, 6,, 2,, 2, 2,, 6,, 2,,"
                                         : "6,, 6,, 3, 6,, 5, 6,, 1, 6,,";
        loop.Play({low, 2}, {0.5, 0.4, 0.72, -0.25}, bar * 4);
        // Sixteen steps to the bar, four to the beat: 'D' is the deep drum in the middle, 'd' the
        // higher and softer one to the right, '.' a rest.
        std::string_view drums = calm ? "D.......d......." : bar % 4 == 3 ? "D..dD.d.D.d.DdDd" : "D..d..d.D..d..dd";
        for (std::size_t step = 0; step < drums.size(); step++) {
            double at = bar * 4 + static_cast<double>(step) / 4;
            if (drums[step] != '.')
                loop.Drum(at, drums[step] == 'D' ? 62 : 118, drums[step] == 'D' ? 0.95 : 0.4,
                          drums[step] == 'D' ? 0 : 0.3);
            // The block knocks halfway through each beat, at steps 2, 6, 10 and 14, between the
            // main beats.
            if (!calm && step % 4 == 2)
                loop.Block(at, 0.09, 0.5);
        }
    }
    loop.Save(file, 0.7);
}

}

// The folder must exist already, as the files are opened without creating it. A wrong call gives
// 2, a failure while making the music 1.
int main(int count, char** arguments) {
    if (count != 2) {
        std::cerr << "usage: music FOLDER\n";
        return 2;
    }
    try {
        MakeNormal(std::string(arguments[1]) + "/Normal.wav");
        MakeBattle(std::string(arguments[1]) + "/Battle.wav");
    } catch (const std::exception& error) {
        std::cerr << error.what() << "\n";
        return 1;
    }
}
