/*
 * Shows the illustrations with captions at their default size, and again at 40 pixels without a
 * `className`.
 */
import type { Preview } from '../preview/Preview';
import { Illustration, type IllustrationName } from './Illustration';

/**
 * The type rejects unknown names but doesn't demand a full list, so a new drawing has to be added
 * here to appear.
 */
const names: IllustrationName[] = ['empty', 'search', 'offline', 'star', 'failed'];

const preview: Preview = {
  'in a page': (
    <div className="flex flex-wrap gap-4">
      {names.map((name) => (
        <figure key={name} className="w-24 text-center text-12 text-secondary">
          <Illustration name={name} className="mx-auto mb-3 text-tertiary" />
          {name}
        </figure>
      ))}
    </div>
  ),
  'in a small panel': (
    <div className="flex gap-4">
      {names.map((name) => (
        <Illustration key={name} name={name} size={40} />
      ))}
    </div>
  ),
};

export default preview;
