/**
 * Khmer is written without spaces, so browsers find line breaks with a dictionary. It lacks the
 * loanwords that traders use, and splits some other words in the wrong place.
 */
const WORDS = [
  'ប៉ូស៊ីស្យុង',
  'ហ្វូឆឺស៍',
  'ហ្វាន់ឌីង',
  'ម៉ាជីន',
  'គ្រីបតូ',
  'អាំងប៉ាវ',
  'គូប៉ុង',
  'ស្ប៉ត',
  'ជួញដូរ',
  'ផ្គូផ្គង',
  'ប៉ះពាល់',
  'ប៉ះប៉ូវ',
  'បង្កក',
  'ទីផ្សារ',
  'សមតុល្យ',
  'លេខកូដ',
  'អតិបរមា',
  'សូចនាករ',
  'អាជីវករ',
  'អេក្រង់',
  'កាមេរ៉ា',
  'ប្រូកស៊ី',
];

const NO_BREAK = '\u2060';
const BREAK = '\u200b';
const LETTER = '[\u1780-\u17d3]';

/**
 * Start of each syllable except the first. A letter after the subscript sign (U+17D2) belongs to
 * the previous syllable.
 */
const SYLLABLE_START = /(?<!^|\u17d2)(?=[\u1780-\u17b3])/g;

const PATTERN = new RegExp(
  `(?<before>${LETTER})?(?<word>${WORDS.join('|')})(?=(?<after>${LETTER})?)`,
  'g',
);

/** Allows line breaks before and after these words, but not within them. */
export const fixKhmerLineBreaks = (text: string): string =>
  text.replace(PATTERN, (_, before: string | undefined, word: string, after: string | undefined) =>
    [before && before + BREAK, word.replace(SYLLABLE_START, NO_BREAK), after && BREAK].join(''),
  );
