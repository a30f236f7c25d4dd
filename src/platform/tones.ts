import { describeError, log } from './log';

/** Frequencies in hertz, played one after the other. */
const MELODIES = { rising: [660, 990], falling: [880, 587] } as const;

const NOTE_SECONDS = 0.09;
const VOLUME = 0.12;

let context: AudioContext | undefined;
let output: GainNode | undefined;

/**
 * Plays two short notes, for events that users should notice without looking at the screen. Cuts
 * off a tone that is still playing.
 */
export async function playTone(melody: keyof typeof MELODIES): Promise<void> {
  try {
    context ??= new AudioContext();
    await context.resume();
    output?.disconnect();
    output = context.createGain();
    output.connect(context.destination);
    const start = context.currentTime;
    MELODIES[melody].forEach((frequency, index) => {
      if (context && output) playNote(context, output, frequency, start + index * NOTE_SECONDS);
    });
  } catch (error) {
    log.debug(`Playing a tone failed: ${describeError(error)}`);
  }
}

/** Fades in and out, because a note that starts or stops abruptly clicks. */
function playNote(context: AudioContext, output: AudioNode, frequency: number, start: number) {
  const note = new OscillatorNode(context, { frequency });
  const volume = new GainNode(context, { gain: 0 });
  const end = start + 2 * NOTE_SECONDS;
  volume.gain.linearRampToValueAtTime(0, start);
  volume.gain.linearRampToValueAtTime(VOLUME, start + 0.01);
  volume.gain.exponentialRampToValueAtTime(0.0001, end);
  note.connect(volume).connect(output);
  note.start(start);
  note.stop(end);
}
