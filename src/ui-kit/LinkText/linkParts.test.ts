/*
 * Checks how `linkParts` cuts up a sentence, with each expected result written as a list of
 * strings.
 */
import { expect, test } from 'vitest';
import { linkParts } from './linkParts';

const onClick = () => {};
const link = (text: string) => ({ text, onClick });
/**
 * Puts parts that can be clicked in angle brackets, so that links and plain text differ in the
 * results.
 */
const show = (sentence: string, ...links: string[]) =>
  linkParts(sentence, links.map(link)).map(({ text, onClick }) => (onClick ? `<${text}>` : text));

// In "B and A", A is found at 6 and the search for B goes on from 7, so the earlier B stays plain
// text.
test.each([
  [
    'in the middle and at the end',
    ['agree to A and B', 'A', 'B'],
    ['agree to ', '<A>', ' and ', '<B>'],
  ],
  ['a word that is missing', ['agree to A', 'X', 'A'], ['agree to ', '<A>']],
  ['a word that comes twice', ['A, not A', 'A'], ['<A>', ', not A']],
  ['a word before the last one', ['B and A', 'A', 'B'], ['B and ', '<A>']],
  ['an empty word', ['agree', ''], ['agree']],
])('%s', (_, [sentence = '', ...links], parts) => {
  expect(show(sentence, ...links)).toEqual(parts);
});
