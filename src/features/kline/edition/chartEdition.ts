import type { ComponentType, Ref } from 'react';
import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import type { Listed } from '@/data/markets';
import { flag } from '@/lib/read';
import { lazyPart } from '@/navigation';
import { storedChoice, useChoice } from '@/platform/storage';
import type { ChartMoment } from '../share/ChartPoster';

/** The app's own chart, or the pro chart with its drawing tools. */
export type ChartEdition = 'basicEdition' | 'tradingView';

/** What the pro chart can be asked for. */
export interface ProChartHandle {
  /** As it is on screen, with its drawings. */
  takeMoment(): Promise<ChartMoment | null>;
  openSettings(): void;
}

/** Below the pro chart, which can have their place too. */
export interface TradeButtons {
  readonly isHidden: boolean;
  readonly toggle: () => void;
}

export interface ProChartProps extends Listed {
  readonly ref: Ref<ProChartHandle>;
  readonly trade: TradeButtons;
  /** To be called when the chart can be seen: the way to it is covered until then. */
  readonly onShown: () => void;
}

interface Editions {
  readonly ProChart: ComponentType<ProChartProps> | null;
  readonly isProChartShown: boolean;
}

const isBasicChosen = storedChoice('klineScreenModeKey', flag, true, { of: 'user' });

const editions = createStore<Editions>(() => ({
  ProChart: null,
  isProChartShown: false,
}));

/** From then on the K-line pages offer both editions. */
export const provideProChart = (load: () => Promise<ComponentType<ProChartProps>>) =>
  editions.setState({ ProChart: lazyPart(load) });

export const useOffersProChart = () => useStore(editions, ({ ProChart }) => ProChart !== null);

/** Null while the app's own chart is chosen. */
export function useProChart() {
  const { ProChart } = useStore(editions);
  return useChoice(isBasicChosen) ? null : ProChart;
}

export const useChartEdition = (): ChartEdition => (useProChart() ? 'tradingView' : 'basicEdition');

export const reportProChart = () => editions.setState({ isProChartShown: true });

/** Whether the chosen chart can be seen. */
export function useIsChartShown() {
  const { isProChartShown } = useStore(editions);
  return !useProChart() || isProChartShown;
}

export function chooseChartEdition(edition: ChartEdition) {
  editions.setState({ isProChartShown: false });
  isBasicChosen.set(edition === 'basicEdition');
}
