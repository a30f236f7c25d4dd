import { l10nTranslate } from '@/texts';

/** Seconds without a touch after which the app locks; 0 locks it whenever it is left. */
export const LOCK_TIMES = [0, 60, 300, 900, 1800, 3600] as const;

export const lockTimeText = (seconds: number) =>
  seconds === 0
    ? l10nTranslate('mine_now')
    : l10nTranslate('mine_secureLockTime', { min: Math.trunc(seconds / 60) });
