import type { Preview } from '../preview/Preview';
import { HighlightedText } from './HighlightedText';

const preview: Preview = {
  'in any case, letter for letter': () => <HighlightedText text="ETHUSDT (Ethereum)" keyword="t" />,
  'a bracket is just one': () => <HighlightedText text="ETHUSDT (Ethereum)" keyword="(eth" />,
};

export default preview;
