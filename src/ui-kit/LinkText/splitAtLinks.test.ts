/*
 * Checks the order, the text and the kind of the parts that `splitAtLinks` returns, but not their
 * `start`.
 */
import { expect, test } from 'vitest';
import { splitAtLinks } from './splitAtLinks';

const onClick = () => {};
const link = (text: string) => ({ text, onClick });
/**
 * Writes a link as `<A>` and plain text as it is.
 */
const split = (sentence: string, ...links: string[]) =>
  splitAtLinks(sentence, links.map(link)).map(({ text, onClick }) =>
    onClick ? `<${text}>` : text,
  );

// The search moves on after each match, so one link marks just the first of two equal texts. An
// empty text matches at 0, but its empty parts are filtered out.
test.each([
  [
    'they are in the middle and at the end',
    ['agree to A and B', 'A', 'B'],
    ['agree to ', '<A>', ' and ', '<B>'],
  ],
  ['the text of one is missing', ['agree to A', 'X', 'A'], ['agree to ', '<A>']],
  ['the text of one occurs twice', ['A, not A', 'A'], ['<A>', ', not A']],
  ['they are listed in another order', ['B and A', 'A', 'B'], ['B and ', '<A>']],
  ['the text of one is empty', ['agree', ''], ['agree']],
])('splits a sentence at its links if %s', (_, [sentence = '', ...links], parts) => {
  expect(split(sentence, ...links)).toEqual(parts);
});
