import { l10nTranslate } from '@/texts';

const PAUSE = 15_000;

let show: ((text: string) => void) | null = null;
let lastShown: number | null = null;

/** Start-up hands in what shows a short message over whatever page is open. */
export const provideNotice = (showNotice: (text: string) => void) => {
  show = showNotice;
};

/** Answers whether the user has just been told, so that the caller needn't say it again. */
export function showBlockedNotice(): boolean {
  const now = Date.now();
  if (!show || (lastShown !== null && now - lastShown < PAUSE)) return false;
  lastShown = now;
  show(l10nTranslate('common_waf_block'));
  return true;
}
