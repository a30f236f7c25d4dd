import { useState } from 'react';
import { formatDecimal } from '@/lib/numbers';
import { Button } from '../Button/Button';
import type { Preview } from '../preview/Preview';
import { RollingNumber } from './RollingNumber';

function Rolling() {
  const [cents, setCents] = useState(98_550);
  return (
    <div className="flex items-end gap-3">
      <p className="flex-1 whitespace-nowrap font-bold text-24">
        <RollingNumber text={formatDecimal(String(cents / 100), 2)} />{' '}
        <small className="text-16">USDT</small>
      </p>
      <Button label="−18.60" size="small" fit="loose" onClick={() => setCents(cents - 1860)} />
      <Button label="+18.60" size="small" fit="loose" onClick={() => setCents(cents + 1860)} />
    </div>
  );
}

const preview: Preview = {
  'rolls up and down': Rolling,
  'without a number': <RollingNumber text="--" />,
};

export default preview;
