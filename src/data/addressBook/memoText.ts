import { l10nTranslate } from '@/texts';

/** "Memo 12", or "no memo" where one could have been given; whether it could nobody knew in earlier versions. */
export function memoText(memo: string, takesMemo = false): string | null {
  if (memo) return `Memo ${memo}`;
  return takesMemo ? l10nTranslate('assets_noMemo') : null;
}
