import { text } from '@/lib/read';
import { storedSetting, useStoredSetting } from '@/platform/storage';
import { currentAppLocale, useAppLocale } from '@/texts';
import { buildKlineIntervalOptions, type TimeBar } from '@/ui-kit/chart';

const STORED = 'klineSymbolTimeKey';
const USUAL = '15m';

const chosenKey = storedSetting(STORED, text, USUAL, { of: 'user' });

/**
 * Cached for the current language, because a chart reloads its candles if it receives another
 * interval object.
 */
let offered: { readonly language: string; readonly intervals: readonly TimeBar[] } | null = null;

function offeredIn(language: string): readonly TimeBar[] {
  if (offered?.language !== language) {
    offered = { language, intervals: buildKlineIntervalOptions() };
  }
  return offered.intervals;
}

export const useOfferedIntervals = () => offeredIn(useAppLocale().toString());

/** Returns the interval that the user has chosen last. It applies to all symbols. */
export const useCandleInterval = (): TimeBar =>
  intervalOf(useOfferedIntervals(), useStoredSetting(chosenKey));

export const getCandleInterval = (): TimeBar =>
  intervalOf(offeredIn(currentAppLocale().toString()), chosenKey.get());

function intervalOf(intervals: readonly TimeBar[], chosen: string): TimeBar {
  const find = (wanted: string) => intervals.find(({ key }) => key === wanted);
  return find(chosen) ?? (find(USUAL) as TimeBar);
}

export const setCandleInterval = ({ key }: TimeBar) => chosenKey.set(key);
