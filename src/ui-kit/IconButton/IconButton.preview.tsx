import { Bell, Search, Settings, Star } from 'lucide-react';
import type { Preview } from '../preview/Preview';
import { IconButton } from './IconButton';

const act = () => {};

const preview: Preview = {
  sizes: (
    <div className="flex items-center gap-5">
      <IconButton icon={Search} label="Search" size="small" onClick={act} />
      <IconButton icon={Search} label="Search" onClick={act} />
      <IconButton icon={Search} label="Search" size="large" onClick={act} />
    </div>
  ),
  'filled, coloured, disabled': (
    <div className="flex items-center gap-5">
      <IconButton icon={Bell} label="Notices" filled onClick={act} />
      <IconButton icon={Settings} label="Settings" size="large" filled onClick={act} />
      <IconButton
        icon={Star}
        label="Favourite"
        aria-pressed
        className="text-accent"
        onClick={act}
      />
      <IconButton icon={Search} label="Search" />
    </div>
  ),
};

export default preview;
