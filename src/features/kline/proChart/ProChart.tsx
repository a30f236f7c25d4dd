/*
 * Joins the chart, its tools and the surrounding page through one `ProChartController`. The chart
 * area and tool row act on the controller, its store drives what is rendered here, and the page
 * reaches it through `ref`. While the user is drawing, the drawing bar takes the place of the tool
 * row.
 */
import { useEffect, useImperativeHandle, useState } from 'react';
import { useStore } from 'zustand';
import { useFullTicker } from '@/data/markets';
import { useBackHandler } from '@/ui-kit/overlays/useBackHandler';
import type { ProChartProps } from '../edition/chartEdition';
import { ChartArea } from './ChartArea';
import { DrawingBar } from './drawing/DrawingBar';
import { openProSettings } from './menus/ProSettingsSheet';
import { ProChartController } from './page/ProChartController';
import { ToolRow } from './ToolRow';

/** Pro chart with its drawing tools. */
export function ProChart({ ref, onShown, trade, ...symbolRef }: ProChartProps) {
  // Created in the state initialiser, so that the same controller lasts as long as the component
  // is mounted.
  const [controller] = useState(() => new ProChartController());
  const drawing = useStore(controller.state, (state) => state.drawing);
  // True after a failure as well, so that `onShown` is called and a cover waiting for the chart
  // doesn't hide the error state.
  const isDone = useStore(controller.state, ({ status }) => status !== 'loading');
  useImperativeHandle(ref, () => ({
    takeSnapshot: () => controller.takeSnapshot(),
    openSettings: () => void openProSettings(controller),
  }));
  useEffect(() => {
    if (isDone) onShown();
  }, [isDone, onShown]);
  // Keeps the ticker up to date, because a shared picture also shows the 24-hour change.
  useFullTicker(symbolRef.market, symbolRef.symbol, () => null);
  const isDrawing =
    drawing.tool !== null || drawing.selected !== null || drawing.awaitingContent !== null;
  // While drawing, the back button ends the drawing instead of leaving the page.
  useBackHandler(isDrawing, () => controller.drawings.stop());
  return (
    <div className="flex min-h-0 flex-1 flex-col pb-(--inset-bottom)">
      <ChartArea controller={controller} {...symbolRef} />
      {isDrawing ? (
        <DrawingBar state={drawing} drawings={controller.drawings} />
      ) : (
        <ToolRow controller={controller} trade={trade} />
      )}
    </div>
  );
}
