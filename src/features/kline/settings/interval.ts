import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import { readStored, writeStored } from '@/platform/storage';
import { buildKlineIntervalOptions, type TimeBar } from '@/ui-kit/chart';

const STORED = 'klineSymbolTimeKey';
const USUAL = '15m';

/** The choice itself belongs to the account and is always read from the device. */
const changes = createStore(() => 0);

/** One interval for all symbols: the one that was chosen last. */
export function useInterval(): TimeBar {
  const chosen = useStore(changes, () => readStored(STORED));
  const intervals = buildKlineIntervalOptions();
  const find = (wanted: string | null) => intervals.find(({ key }) => key === wanted);
  return find(chosen) ?? (find(USUAL) as TimeBar);
}

export function chooseInterval({ key }: TimeBar) {
  writeStored(STORED, key);
  changes.setState((count) => count + 1);
}
