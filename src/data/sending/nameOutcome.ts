import { l10nTranslate } from '@/texts';

/** What came of something, for who sees no more what that was: "Transfer of 5 USDT: Transferred". */
export const nameOutcome = (title: string, text: string) =>
  l10nTranslate('sending_titleAndText', { title, text });
