/*
 * Samples of `Highlighted`: "t" matches three letters in either case, and "(eth" contains a
 * character that is special in patterns.
 */
import type { Preview } from '../preview/Preview';
import { Highlighted } from './Highlighted';

const preview: Preview = {
  'in any case, letter for letter': () => <Highlighted text="ETHUSDT (Ethereum)" keyword="t" />,
  'a bracket is just one': () => <Highlighted text="ETHUSDT (Ethereum)" keyword="(eth" />,
};

export default preview;
