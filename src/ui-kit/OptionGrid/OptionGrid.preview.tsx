import { ChartArea, ChartCandlestick, Columns2, Rows2 } from 'lucide-react';
import { useState } from 'react';
import { Button } from '../Button/Button';
import type { Preview } from '../preview/Preview';
import { chooseFromGrid } from './chooseFromGrid';
import { OptionTileGrid } from './OptionTileGrid';

const intervals = ['1m', '3m', '5m', '15m', '30m', '1h', '2h', '4h', '6h', '12h', '1d', '1w', '1M'];
const layouts = [
  { label: '分屏显示', icon: Columns2 },
  { label: 'One below the other, with the order book under the chart', icon: Rows2 },
  { label: 'K线', icon: ChartCandlestick },
  { label: 'Area', icon: ChartArea },
];

function Intervals() {
  const [interval, setInterval] = useState('15m');
  return (
    <Button
      kind="outlined"
      label={interval}
      onClick={async ({ currentTarget }) => {
        const chosen = await chooseFromGrid({
          below: currentTarget,
          label: 'Interval',
          options: intervals.map((value) => ({ value, label: value })),
          selected: interval,
        });
        if (chosen) setInterval(chosen);
      }}
    />
  );
}

function Tiles() {
  const [chosen, setChosen] = useState('K线');
  return (
    <OptionTileGrid
      items={layouts.map((layout) => ({
        ...layout,
        selected: layout.label === chosen,
        onClick: () => setChosen(layout.label),
      }))}
    />
  );
}

const preview: Preview = { 'drop-down': Intervals, tiles: Tiles };

export default preview;
