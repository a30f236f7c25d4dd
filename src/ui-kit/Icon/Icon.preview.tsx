/*
 * Shows a set of icons in three sizes, a filled star in several text colours, and `EndArrow` at
 * the end of a row. The background of those last rows makes their end visible, so that one can see
 * whether the tip of the arrow meets it. At size 24, the arrow is shifted by 8 pixels.
 */
import { ArrowLeft, ChevronRight, Copy, Search, Settings, Star, X } from 'lucide-react';
import type { Preview } from '../preview/Preview';
import { EndArrow } from './EndArrow';
import { Icon } from './Icon';

const icons = [ArrowLeft, X, Search, Star, Copy, Settings, ChevronRight];

const preview: Preview = {
  sizes: [16, 20, 24].map((size) => (
    <p key={size} className="mb-2 flex gap-4">
      {icons.map((icon) => (
        <Icon key={icon.displayName} icon={icon} size={size} />
      ))}
    </p>
  )),
  'in the colour of the text': ['text-secondary', 'text-accent', 'text-rise'].map((colour) => (
    <p key={colour} className={`${colour} flex items-center gap-1`}>
      <Icon icon={Star} size={16} className="fill-current" /> {colour}
    </p>
  )),
  'at the end of a row': [16, 20, 24].map((size) => (
    <p key={size} className="mb-2 flex justify-between bg-fill">
      {size} <EndArrow size={size} />
    </p>
  )),
};

export default preview;
