import type { ComponentType, Ref } from 'react';
import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import type { SymbolRef } from '@/data/markets';
import { flag } from '@/lib/read';
import { lazyPart } from '@/navigation';
import { storedSetting, useStoredSetting } from '@/platform/storage';
import type { ChartSnapshot } from '../share/ChartPoster';

/** The basic chart, or the pro chart with its drawing tools. */
export type ChartEdition = 'basicEdition' | 'tradingView';

/** Methods of the pro chart, for the page around it. */
export interface ProChartHandle {
  /** Returns a picture of the chart with its drawings, or null if it hasn't loaded. */
  takeSnapshot(): Promise<ChartSnapshot | null>;
  openSettings(): void;
}

/** Trade buttons below the pro chart. Hiding them gives the chart more space. */
export interface TradeButtonsState {
  readonly isHidden: boolean;
  readonly toggle: () => void;
}

export interface ProChartProps extends SymbolRef {
  readonly ref: Ref<ProChartHandle>;
  readonly trade: TradeButtonsState;
  /**
   * Called when the chart is visible or has failed. Until then, the switching animation covers it.
   */
  readonly onShown: () => void;
}

interface Editions {
  readonly ProChart: ComponentType<ProChartProps> | null;
  readonly isProChartVisible: boolean;
}

const isBasicSelected = storedSetting('klineScreenModeKey', flag, true, { of: 'user' });

const editions = createStore<Editions>(() => ({
  ProChart: null,
  isProChartVisible: false,
}));

/** Makes the pro chart available. From then on, the chart pages offer both editions. */
export const provideProChart = (load: () => Promise<ComponentType<ProChartProps>>) =>
  editions.setState({ ProChart: lazyPart(load) });

export const useOffersProChart = () => useStore(editions, ({ ProChart }) => ProChart !== null);

/** Returns null if the user has chosen the basic chart, or if there is no pro chart. */
export function useProChart() {
  const { ProChart } = useStore(editions);
  return useStoredSetting(isBasicSelected) ? null : ProChart;
}

export const useChartEdition = (): ChartEdition => (useProChart() ? 'tradingView' : 'basicEdition');

export const markProChartVisible = () => editions.setState({ isProChartVisible: true });

/** Returns whether the chosen chart is visible. */
export function useIsChartVisible() {
  const { isProChartVisible } = useStore(editions);
  return !useProChart() || isProChartVisible;
}

export function setChartEdition(edition: ChartEdition) {
  editions.setState({ isProChartVisible: false });
  isBasicSelected.set(edition === 'basicEdition');
}
