import { text } from '@/lib/read';
import { storedChoice, useChoice } from '@/platform/storage';
import { currentAppLocale, useAppLocale } from '@/texts';
import { buildKlineIntervalOptions, type TimeBar } from '@/ui-kit/chart';

const STORED = 'klineSymbolTimeKey';
const USUAL = '15m';

const chosenKey = storedChoice(STORED, text, USUAL, { of: 'user' });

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
export const useInterval = (): TimeBar => intervalOf(useOfferedIntervals(), useChoice(chosenKey));

export const chosenInterval = (): TimeBar =>
  intervalOf(offeredIn(currentAppLocale().toString()), chosenKey.get());

function intervalOf(intervals: readonly TimeBar[], chosen: string): TimeBar {
  const find = (wanted: string) => intervals.find(({ key }) => key === wanted);
  return find(chosen) ?? (find(USUAL) as TimeBar);
}

export const chooseInterval = ({ key }: TimeBar) => chosenKey.set(key);
