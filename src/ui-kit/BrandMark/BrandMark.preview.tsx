/*
 * Shows the logo at four pixel sizes side by side, aligned at their bottom edges.
 */
import type { Preview } from '../preview/Preview';
import { BrandMark } from './BrandMark';

const preview: Preview = {
  sizes: (
    <div className="flex items-end gap-4">
      {[16, 24, 40, 96].map((size) => (
        <BrandMark key={size} size={size} />
      ))}
    </div>
  ),
};

export default preview;
