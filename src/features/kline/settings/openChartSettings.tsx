/*
 * Opens the chart settings in a sheet. `isEnlarged` keeps the value it had on opening, because the
 * content closes over it.
 */
import { l10nTranslate } from '@/texts';
import type { ChartController } from '@/ui-kit/chart';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { ChartSettings } from './ChartSettings';

export const openChartSettings = (chart: ChartController, isEnlarged: boolean) =>
  openSheet<void>({
    title: l10nTranslate('market_chartSettings'),
    content: () => <ChartSettings chart={chart} isEnlarged={isEnlarged} />,
  });
