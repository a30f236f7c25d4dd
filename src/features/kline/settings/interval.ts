import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import { readStored, writeStored } from '@/platform/storage';
import { useAppLocale } from '@/texts';
import { buildKlineIntervalOptions, type TimeBar } from '@/ui-kit/chart';

const STORED = 'klineSymbolTimeKey';
const USUAL = '15m';

/** The choice itself belongs to the account and is always read from the device. */
const changes = createStore(() => 0);

/** In one language. A chart loads its candles anew for another object. */
let offered: { readonly language: string; readonly intervals: readonly TimeBar[] } | null = null;

function offeredIn(language: string): readonly TimeBar[] {
  if (offered?.language !== language) {
    offered = { language, intervals: buildKlineIntervalOptions() };
  }
  return offered.intervals;
}

export const useOfferedIntervals = () => offeredIn(useAppLocale().toString());

/** One interval for all symbols: the one that was chosen last. */
export function useInterval(): TimeBar {
  const intervals = useOfferedIntervals();
  const chosen = useStore(changes, () => readStored(STORED));
  const find = (wanted: string | null) => intervals.find(({ key }) => key === wanted);
  return find(chosen) ?? (find(USUAL) as TimeBar);
}

export function chooseInterval({ key }: TimeBar) {
  writeStored(STORED, key);
  changes.setState((count) => count + 1);
}
