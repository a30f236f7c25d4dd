import type { Preview } from '../preview/Preview';
import { ProgressLine } from './ProgressLine';

const preview: Preview = {
  'at 40 %': <ProgressLine label="Page" progress={40} />,
  'at 100 %, faded out': <ProgressLine label="Page" progress={100} />,
};

export default preview;
