/*
 * Shows the divider in both directions, the vertical one between words of a text row.
 */
import type { Preview } from '../preview/Preview';
import { Divider } from './Divider';

const preview: Preview = {
  'between lines': <Divider />,
  'between words': (
    <p className="text-12 text-secondary">
      全仓
      <Divider vertical />
      20X
    </p>
  ),
};

export default preview;
