import type { Preview } from '../preview/Preview';
import { TwoButtonBar } from './TwoButtonBar';

const act = () => {};

const preview: Preview = {
  two: (
    <TwoButtonBar
      primary={{ label: '确认', onClick: act }}
      secondary={{ label: '取消', onClick: act }}
    />
  ),
  'one, disabled': <TwoButtonBar primary={{ label: 'Confirm' }} />,
};

export default preview;
