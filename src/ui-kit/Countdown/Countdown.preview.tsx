/*
 * Shows a running countdown in its three layouts, and one that ended long ago and so renders
 * nothing.
 */
import { useState } from 'react';
import type { Preview } from '../preview/Preview';
import { Countdown } from './Countdown';

function Running() {
  // 1 day, 2 hours, 3 minutes and 4 seconds. Kept in state, so that rendering again doesn't
  // postpone the end.
  const [until] = useState(() => Date.now() + 93_784_000);
  return (
    <div className="space-y-4">
      <Countdown until={until} className="text-14" />
      <p>
        <Countdown until={until} boxed />
      </p>
      <p>
        <Countdown until={until} boxed="small" />
      </p>
    </div>
  );
}

const preview: Preview = {
  'in a row, in a panel, in a card': Running,
  'invisible after the end': <Countdown until={0} />,
};

export default preview;
