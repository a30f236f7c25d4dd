/*
 * Shows `IconButton` in its three sizes, then with a background, with a colour of its own, and
 * disabled. The last button gets no `onClick`, which is what disables it.
 */
import { Bell, Search, Settings, Star } from 'lucide-react';
import type { Preview } from '../preview/Preview';
import { IconButton } from './IconButton';

/**
 * Samples that should look enabled need a handler, even one without effect, as `IconButton` is
 * disabled without it.
 */
const doNothing = () => {};

const preview: Preview = {
  sizes: (
    <div className="flex items-center gap-5">
      <IconButton icon={Search} label="Search" size="small" onClick={doNothing} />
      <IconButton icon={Search} label="Search" onClick={doNothing} />
      <IconButton icon={Search} label="Search" size="large" onClick={doNothing} />
    </div>
  ),
  'filled, coloured, disabled': (
    <div className="flex items-center gap-5">
      <IconButton icon={Bell} label="Notices" filled onClick={doNothing} />
      <IconButton icon={Settings} label="Settings" size="large" filled onClick={doNothing} />
      <IconButton
        icon={Star}
        label="Favourite"
        aria-pressed
        className="text-accent"
        onClick={doNothing}
      />
      <IconButton icon={Search} label="Search" />
    </div>
  ),
};

export default preview;
