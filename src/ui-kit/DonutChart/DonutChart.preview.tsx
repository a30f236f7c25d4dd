/*
 * Shows the ring with several, one, hidden and no segments, and with a selection that follows
 * taps.
 */
import { useState } from 'react';
import type { Preview } from '../preview/Preview';
import { DonutChart } from './DonutChart';

/**
 * The values add up to 100. On the ring of size 80, the share of 0.5 is about 1.07 long, less than
 * the gap of 2, so its dash gets the minimum length of 1.
 */
const coins = [
  { name: 'BTC', value: 62, colour: '#407df3' },
  { name: 'ETH', value: 24, colour: '#ffcc00' },
  { name: 'SOL', value: 13.5, colour: '#9341ff' },
  { name: 'OTHERS', value: 0.5, colour: '#eb2f96' },
];

function Selectable() {
  // Must be the `name` of a segment, as the ring compares the two to find the thicker one.
  const [selected, setSelected] = useState('BTC');
  return (
    <DonutChart
      label="Coins"
      segments={coins}
      size={240}
      thickness={19}
      selected={selected}
      onSelect={setSelected}
    >
      <b className="text-18">{selected}</b>
    </DonutChart>
  );
}

const preview: Preview = {
  'with small parts, one part, hidden, none': (
    <div className="flex flex-wrap gap-3">
      <DonutChart label="Assets" segments={coins} size={80} />
      <DonutChart label="Assets" segments={coins.slice(0, 1)} size={80} />
      <DonutChart label="Assets" segments={coins} size={80} hidden />
      <DonutChart label="Assets" segments={[]} size={80} />
    </div>
  ),
  'with a selected part': Selectable,
};

export default preview;
