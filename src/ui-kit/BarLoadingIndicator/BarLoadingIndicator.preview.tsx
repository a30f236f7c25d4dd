import type { Preview } from '../preview/Preview';
import { BarLoadingIndicator } from './BarLoadingIndicator';

const preview: Preview = {
  sizes: (
    <div className="flex items-center gap-4">
      <BarLoadingIndicator size={24} />
      <BarLoadingIndicator />
      <BarLoadingIndicator size={32} className="text-accent" />
    </div>
  ),
};

export default preview;
