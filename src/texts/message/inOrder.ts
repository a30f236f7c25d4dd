const OPEN = '\u2066';
const CLOSE = '\u2069';

/** A value stands apart from the sentence around it, whatever it begins with. */
export const standingAlone = (value: string | number) => `\u2068${value}${CLOSE}`;

/** A value without Persian letters, a Latin letter or digit of the text itself, or what isn't known. */
const PIECE = '(?:\u2068[^\u0600-\u06ff\u2066-\u2069]*\u2069|[A-Za-z\\d$]|--)';
const RUNS = new RegExp(`(?:[-+−]|≈ ?)?${PIECE}(?:[-+−–~./:,% ]*${PIECE})*%?`, 'g');
/** Words, a number, or a value: each keeps its order by itself. */
const KEEPS_ORDER = /^(?:[A-Za-z ]+|[\d.,:/]+|\u2068[^\u2069]*\u2069|--)$/;

/**
 * Within a sentence that runs from right to left, "5.2 USDT", "-3%", "10X" and "VIP 2" are still
 * read from the left.
 */
export const inOrder = (sentence: string) =>
  sentence.replace(RUNS, (run) => (KEEPS_ORDER.test(run) ? run : OPEN + run + CLOSE));
