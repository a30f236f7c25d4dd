import type { Preview } from '../preview/Preview';
import { GesturePad } from './GesturePad';

const preview: Preview = {
  'accepts every pattern': () => <GesturePad label="Pattern" onDrawn={() => true} />,
  'rejects every pattern': () => <GesturePad label="Pattern" onDrawn={() => false} />,
};

export default preview;
