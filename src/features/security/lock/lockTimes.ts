import { l10nTranslate } from '@/texts';

/**
 * Seconds without input after which the app locks. With 0 it locks as soon as it goes to the
 * background.
 */
export const AUTO_LOCK_SECONDS = [0, 60, 300, 900, 1800, 3600] as const;

export const lockTimeText = (seconds: number) =>
  seconds === 0
    ? l10nTranslate('mine_now')
    : l10nTranslate('mine_secureLockTime', { min: Math.trunc(seconds / 60) });
