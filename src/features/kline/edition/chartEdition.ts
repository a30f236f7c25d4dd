import { type ComponentType, lazy } from 'react';
import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import type { Listed } from '@/data/markets';
import { readStoredFlag, writeStoredFlag } from '@/platform/storage';

/** The app's own chart, or the web chart with its drawing tools. */
export type ChartEdition = 'basicEdition' | 'tradingView';

export interface WebChartProps extends Listed {
  /** To be called when the chart can be seen: the way to it is covered until then. */
  readonly onShown: () => void;
}

interface Editions {
  readonly WebChart: ComponentType<WebChartProps> | null;
  readonly isWebChartShown: boolean;
  /** The choice itself belongs to the account and is always read from the device. */
  readonly changes: number;
}

const STORED = 'klineScreenModeKey';

const editions = createStore<Editions>(() => ({
  WebChart: null,
  isWebChartShown: false,
  changes: 0,
}));

const editionIn = ({ WebChart }: Editions): ChartEdition =>
  WebChart && !readStoredFlag(STORED, true) ? 'tradingView' : 'basicEdition';

/** From then on the K-line pages offer both editions. */
export const provideWebChart = (load: () => Promise<ComponentType<WebChartProps>>) =>
  editions.setState({ WebChart: lazy(async () => ({ default: await load() })) });

export const useOffersWebChart = () => useStore(editions, ({ WebChart }) => WebChart !== null);

export const useChartEdition = () => useStore(editions, editionIn);

/** Null while the app's own chart is chosen. */
export const useWebChart = () =>
  useStore(editions, (state) => (editionIn(state) === 'tradingView' ? state.WebChart : null));

export const reportWebChart = () => editions.setState({ isWebChartShown: true });

/** Whether the chosen chart can be seen. */
export const useIsChartShown = () =>
  useStore(editions, (state) => editionIn(state) === 'basicEdition' || state.isWebChartShown);

export function chooseChartEdition(edition: ChartEdition) {
  writeStoredFlag(STORED, edition === 'basicEdition');
  editions.setState(({ changes }) => ({ changes: changes + 1, isWebChartShown: false }));
}
