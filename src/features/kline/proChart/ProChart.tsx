import { useEffect, useImperativeHandle, useState } from 'react';
import { useStore } from 'zustand';
import { useFullTicker } from '@/data/markets';
import { useBackHandler } from '@/ui-kit/overlays/useBackHandler';
import type { ProChartProps } from '../edition/chartEdition';
import { ChartArea } from './ChartArea';
import { DrawingBar } from './drawing/DrawingBar';
import { openProSettings } from './menus/proSettings';
import { ProChartController } from './page/ProChartController';
import { ToolRow } from './ToolRow';

/** Pro chart with its drawing tools. */
export function ProChart({ ref, onShown, trade, ...listed }: ProChartProps) {
  const [page] = useState(() => new ProChartController());
  const drawing = useStore(page.state, (state) => state.drawing);
  const hasEnded = useStore(page.state, ({ status }) => status !== 'loading');
  useImperativeHandle(ref, () => ({
    takeMoment: () => page.takeMoment(),
    openSettings: () => void openProSettings(page),
  }));
  useEffect(() => {
    if (hasEnded) onShown();
  }, [hasEnded, onShown]);
  // Keeps the ticker up to date, because a shared picture also shows the 24-hour change.
  useFullTicker(listed.market, listed.symbol, () => null);
  const isDrawing =
    drawing.tool !== null || drawing.selected !== null || drawing.awaitsContent !== null;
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
