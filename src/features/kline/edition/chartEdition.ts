import type { ComponentType, Ref } from 'react';
import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import type { Listed } from '@/data/markets';
import { flag } from '@/lib/read';
import { lazyPart } from '@/navigation';
import { storedChoice, useChoice } from '@/platform/storage';
import type { ChartMoment } from '../share/ChartPoster';

/** The app's own chart, or the web chart with its drawing tools. */
export type ChartEdition = 'basicEdition' | 'tradingView';

/** What the web chart can be asked for. */
export interface WebChartHandle {
  /** As it is on screen, with its drawings. */
  takeMoment(): Promise<ChartMoment | null>;
  openSettings(): void;
}

/** Below the web chart, which can have their place too. */
export interface TradeButtons {
  readonly isHidden: boolean;
  readonly toggle: () => void;
}

export interface WebChartProps extends Listed {
  readonly ref: Ref<WebChartHandle>;
  readonly trade: TradeButtons;
  /** To be called when the chart can be seen: the way to it is covered until then. */
  readonly onShown: () => void;
}

interface Editions {
  readonly WebChart: ComponentType<WebChartProps> | null;
  readonly isWebChartShown: boolean;
}

const isBasicChosen = storedChoice('klineScreenModeKey', flag, true, { of: 'user' });

const editions = createStore<Editions>(() => ({
  WebChart: null,
  isWebChartShown: false,
}));

/** From then on the K-line pages offer both editions. */
export const provideWebChart = (load: () => Promise<ComponentType<WebChartProps>>) =>
  editions.setState({ WebChart: lazyPart(load) });

export const useOffersWebChart = () => useStore(editions, ({ WebChart }) => WebChart !== null);

/** Null while the app's own chart is chosen. */
export function useWebChart() {
  const { WebChart } = useStore(editions);
  return useChoice(isBasicChosen) ? null : WebChart;
}

export const useChartEdition = (): ChartEdition => (useWebChart() ? 'tradingView' : 'basicEdition');

export const reportWebChart = () => editions.setState({ isWebChartShown: true });

/** Whether the chosen chart can be seen. */
export function useIsChartShown() {
  const { isWebChartShown } = useStore(editions);
  return !useWebChart() || isWebChartShown;
}

export function chooseChartEdition(edition: ChartEdition) {
  editions.setState({ isWebChartShown: false });
  isBasicChosen.set(edition === 'basicEdition');
}
