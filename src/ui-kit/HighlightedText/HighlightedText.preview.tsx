/*
 * Samples of `HighlightedText`: "t" gives three marks, two capitals and one small letter, and
 * "(eth" needs its bracket escaped.
 */
import type { Preview } from '../preview/Preview';
import { HighlightedText } from './HighlightedText';

const preview: Preview = {
  'several occurrences': () => <HighlightedText text="ETHUSDT (Ethereum)" keyword="t" />,
  'a bracket in the keyword': () => <HighlightedText text="ETHUSDT (Ethereum)" keyword="(eth" />,
};

export default preview;
