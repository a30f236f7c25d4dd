/*
 * Shows the spinner at 14, the default 20 and 32 pixels, the last one coloured.
 */
import type { Preview } from '../preview/Preview';
import { Spinner } from './Spinner';

const preview: Preview = {
  sizes: (
    <div className="flex items-center gap-4">
      <Spinner size={14} />
      <Spinner />
      <Spinner size={32} className="text-accent" />
    </div>
  ),
};

export default preview;
