import { l10nTranslate } from '@/texts';
import { noticePort } from './noticePort';

const PAUSE = 15_000;

let lastShown: number | null = null;

/** Answers whether the user has just been told, so that the caller needn't say it again. */
export function showBlockedNotice(): boolean {
  const show = noticePort();
  const now = Date.now();
  if (!show || (lastShown !== null && now - lastShown < PAUSE)) return false;
  lastShown = now;
  show(l10nTranslate('common_waf_block'));
  return true;
}
