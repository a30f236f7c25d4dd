import { l10nTranslate } from '@/texts';

/**
 * Returns "Memo 12", or "no memo" if the network supports memos but none was entered. `takesMemo`
 * is missing in attempts that older versions of the app have stored.
 */
export function memoText(memo: string, takesMemo = false): string | null {
  if (memo) return `Memo ${memo}`;
  return takesMemo ? l10nTranslate('assets_noMemo') : null;
}
