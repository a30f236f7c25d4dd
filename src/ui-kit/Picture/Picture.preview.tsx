import type { Preview } from '../preview/Preview';
import { Picture } from './Picture';
import rive from './samples/disc.riv?url';
import lottie from './samples/pulse.json?url';

const drawing = `data:image/svg+xml,${encodeURIComponent(
  '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 120 60"><rect width="120" height="60" fill="#28d2e5"/><circle cx="60" cy="30" r="20" fill="#07272c"/></svg>',
)}`;

const preview: Preview = {
  'contained, covering, animated': (
    <div className="flex flex-wrap gap-3">
      <Picture source={drawing} size={72} className="rounded-lg bg-fill" />
      <Picture source={drawing} size={72} fit="cover" className="rounded-lg" />
      <Picture source={lottie} size={72} className="rounded-lg bg-fill" />
      <Picture source={rive} size={72} className="rounded-lg bg-fill" />
    </div>
  ),
  'none, broken, with another instead': (
    <div className="flex flex-wrap gap-3">
      <Picture source="" size={72} className="rounded-lg" />
      <Picture source="missing.png" size={24} />
      <Picture source="missing.json" fallback={drawing} size={72} className="rounded-lg" />
    </div>
  ),
};

export default preview;
