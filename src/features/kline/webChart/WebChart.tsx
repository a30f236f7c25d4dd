/*
 * Draws a chart through a single WebChartPage object, whose store both components read. State
 * flows down from it (loading status, drawing state, chart measures), and the user's actions go
 * back as calls on the same object. The outer component swaps the tool row for the drawing bar and
 * gives its owner a ref with two actions. The inner one lays signs or a spinner over the frame, or
 * puts a retry message in its place.
 */
import { useEffect, useImperativeHandle, useRef, useState } from 'react';
import { useStore } from 'zustand';
import type { Listed } from '@/data/markets';
import { useText } from '@/texts';
import { FailedState } from '@/ui-kit/LoadState/LoadState';
import { Spinner } from '@/ui-kit/Spinner/Spinner';
import { CandleSign, ToNewest, Watermark } from '../chart/ChartSigns';
import type { WebChartProps } from '../edition/chartEdition';
import { DrawingBar } from './drawing/DrawingBar';
import { openProSettings } from './menus/proSettings';
import { ChartFrame } from './page/ChartFrame';
import { WebChartPage } from './page/WebChartPage';
import { ToolRow } from './ToolRow';

/** The chart that can be drawn on, with its tools below. */
export function WebChart({ ref, onShown, trade, ...listed }: WebChartProps) {
  // The initializer function keeps one page across renders; a new one would detach the store and
  // the frame from each other.
  const [page] = useState(() => new WebChartPage());
  const { drawing, status } = useStore(page.state);
  useImperativeHandle(ref, () => ({
    takeMoment: async () => {
      const { picture, price } = await page.picture();
      return picture ? { picture, price } : null;
    },
    openSettings: () => void openProSettings(page),
  }));
  // A failed chart counts as ended too, so the owner also hears of it through `onShown`.
  const hasEnded = status !== 'loading';
  // Runs again when `onShown` changes identity, so a callback made anew in each render would be
  // called repeatedly.
  useEffect(() => {
    if (hasEnded) onShown();
  }, [hasEnded, onShown]);
  const isDrawing = drawing.tool !== null || drawing.selected !== null || drawing.asksText !== null;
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

interface ChartAreaProps extends Listed {
  readonly page: WebChartPage;
}

function ChartArea({ page, ...listed }: ChartAreaProps) {
  const t = useText();
  const { chart, status } = useStore(page.state);
  const area = useRef<HTMLDivElement>(null);
  // Stands below the hooks, which React needs in the same order in each render.
  if (status === 'failed') {
    return (
      <div className="grid min-h-0 flex-1 place-items-center">
        <FailedState message={t('market_buildFailure')} onRetry={() => page.tryAgain()} />
      </div>
    );
  }
  const candles = {
    isFailed: chart?.isFailed ?? false,
    retry: () => page.call('retryHistory'),
  };
  // The overlay lets touches through to the frame, and only the signs themselves take them.
  // `height` comes after the spread of `chart` so that it wins; it is '100%' until the ref has an
  // element to measure.
  return (
    <div ref={area} className="relative min-h-0 flex-1">
      <div className="absolute inset-x-0 top-0" style={{ height: chart?.mainHeight }}>
        <Watermark />
      </div>
      <ChartFrame page={page} {...listed} />
      {chart ? (
        <div className="pointer-events-none absolute inset-0 *:pointer-events-auto">
          <div
            className="!pointer-events-none absolute inset-x-0 top-0 *:pointer-events-auto"
            style={{ height: chart.mainHeight }}
          >
            <CandleSign
              candles={candles}
              {...chart}
              height={area.current?.clientHeight ?? '100%'}
            />
            {chart.isInHistory && <ToNewest onClick={() => page.call('resetToLatest')} />}
          </div>
        </div>
      ) : (
        <span className="pointer-events-none absolute inset-0 grid place-items-center text-secondary">
          <Spinner size={18} />
        </span>
      )}
    </div>
  );
}
