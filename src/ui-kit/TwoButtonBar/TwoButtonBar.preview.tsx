import type { Preview } from '../preview/Preview';
import { TwoButtonBar } from './TwoButtonBar';

const doNothing = () => {};

const preview: Preview = {
  two: (
    <TwoButtonBar
      primary={{ label: '确认', onClick: doNothing }}
      secondary={{ label: '取消', onClick: doNothing }}
    />
  ),
  'one, disabled': <TwoButtonBar primary={{ label: 'Confirm' }} />,
};

export default preview;
