import type { Listed } from '@/data/markets';
import { push } from '@/navigation';
import type { ChartController } from '@/ui-kit/chart';

declare module '@/navigation/routes/PageRecords' {
  interface PageRecords {
    klineChart: ChartController;
  }
}

/** The same chart on the whole screen. The page below leaves at once: a chart is in one place at a time. */
export const openLandscape = (chart: ChartController, { market, symbol }: Listed) =>
  push('/landscapeKlineScreen', { chart, symbolType: market, symbol }, { animated: false });
