import { useEffect, useImperativeHandle, useState } from 'react';
import { useStore } from 'zustand';
import { useFullTicker } from '@/data/markets';
import { useBackHandler } from '@/ui-kit/overlays/useBackHandler';
import type { ProChartProps } from '../edition/chartEdition';
import { ChartArea } from './ChartArea';
import { DrawingBar } from './drawing/DrawingBar';
import { openProSettings } from './menus/proSettings';
import { ProChartPage } from './page/ProChartPage';
import { ToolRow } from './ToolRow';

/** The chart that can be drawn on, with its tools below. */
export function ProChart({ ref, onShown, trade, ...listed }: ProChartProps) {
  const [page] = useState(() => new ProChartPage());
  const drawing = useStore(page.state, (state) => state.drawing);
  const hasEnded = useStore(page.state, ({ status }) => status !== 'loading');
  useImperativeHandle(ref, () => ({
    takeMoment: () => page.takeMoment(),
    openSettings: () => void openProSettings(page),
  }));
  useEffect(() => {
    if (hasEnded) onShown();
  }, [hasEnded, onShown]);
  // A picture to share tells the day's change too.
  useFullTicker(listed.market, listed.symbol, () => null);
  const isDrawing = drawing.tool !== null || drawing.selected !== null || drawing.asksText !== null;
  useBackHandler(isDrawing, () => page.drawings.stop());
  return (
    <div className="flex min-h-0 flex-1 flex-col pb-(--inset-bottom)">
      <ChartArea page={page} {...listed} />
      {isDrawing ? (
        <DrawingBar state={drawing} drawings={page.drawings} />
      ) : (
        <ToolRow page={page} trade={trade} />
      )}
    </div>
  );
}
