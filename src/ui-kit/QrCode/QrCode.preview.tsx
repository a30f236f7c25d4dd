import type { Preview } from '../preview/Preview';
import { QrCode, QrFrame } from './QrCode';

const preview: Preview = {
  'in its frame': (
    <QrFrame>
      <QrCode text="0x71C7656EC7ab88b098defB751B7401B5f6d8976F" size={168} />
    </QrFrame>
  ),
  'short, long, not yet there': (
    <div className="flex flex-wrap items-start gap-3">
      <QrCode text="10000002" size={100} />
      <QrCode text={`https://www.tembix.test/invite?code=${'A1'.repeat(40)}`} size={140} />
      <QrCode text="" size={80} />
    </div>
  ),
};

export default preview;
