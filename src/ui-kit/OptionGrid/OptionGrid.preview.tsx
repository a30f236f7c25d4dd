/*
 * Previews the tile grid with a single selection. The state holds the label of the selected tile,
 * so a click on another tile moves the selection.
 */
import { ChartArea, ChartCandlestick, Columns2, Rows2 } from 'lucide-react';
import { useState } from 'react';
import type { Preview } from '../preview/Preview';
import { OptionTileGrid } from './OptionTileGrid';

/**
 * Labels must be unique, as they identify the selection here and serve as keys in the grid. The
 * long one shows how text is limited to two lines.
 */
const layouts = [
  { label: '分屏显示', icon: Columns2 },
  { label: 'One below the other, with the order book under the chart', icon: Rows2 },
  { label: 'K线', icon: ChartCandlestick },
  { label: 'Area', icon: ChartArea },
];

function Tiles() {
  const [selected, setSelected] = useState('K线');
  return (
    <OptionTileGrid
      items={layouts.map((layout) => ({
        ...layout,
        selected: layout.label === selected,
        onClick: () => setSelected(layout.label),
      }))}
    />
  );
}

const preview: Preview = { tiles: Tiles };

export default preview;
