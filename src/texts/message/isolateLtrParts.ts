/** Invisible characters around text that is displayed from left to right. */
const LTR_START = '\u2066';
const ISOLATE_END = '\u2069';

/**
 * Isolates a value, so that the direction of its characters doesn't affect the sentence around it.
 */
export const isolateDirection = (value: string | number) => `\u2068${value}${ISOLATE_END}`;

/**
 * An inserted value without Persian letters (see `isolateDirection`), a Latin letter or digit of
 * the text itself, or `--` for an unknown value.
 */
const RUN_PART = '(?:\u2068[^\u0600-\u06ff\u2066-\u2069]*\u2069|[A-Za-z\\d$]|--)';
const RUNS = new RegExp(`(?:[-+−]|≈ ?)?${RUN_PART}(?:[-+−–~./:,% ]*${RUN_PART})*%?`, 'g');
/** Words, a number or a single value. They are displayed correctly without marks. */
const KEEPS_ORDER = /^(?:[A-Za-z ]+|[\d.,:/]+|\u2068[^\u2069]*\u2069|--)$/;

/**
 * In a sentence that runs from right to left, marks parts such as "5.2 USDT", "-3%", "10X" and "VIP
 * 2", which are still read from left to right.
 */
export const isolateLtrParts = (sentence: string) =>
  sentence.replace(RUNS, (run) => (KEEPS_ORDER.test(run) ? run : LTR_START + run + ISOLATE_END));
