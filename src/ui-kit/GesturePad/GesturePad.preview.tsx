import type { Preview } from '../preview/Preview';
import { GesturePad } from './GesturePad';

const preview: Preview = {
  'takes every drawing': () => <GesturePad label="Pattern" onDrawn={() => true} />,
  'takes none': () => <GesturePad label="Pattern" onDrawn={() => false} />,
};

export default preview;
