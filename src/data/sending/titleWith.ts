import { l10nTranslate } from '@/texts';

/** A toast has room for a few lines. */
const MOST = 4;

/**
 * What a change is, and what tells it from others like it: "Cost price (BTC, 60,000)". Without what isn't
 * known, as of a change that an earlier version has sent.
 */
export function titleWith(title: string, ...values: readonly (string | null | undefined)[]) {
  const known = values.filter(Boolean);
  const shown = known.length > MOST ? [...known.slice(0, MOST - 1), '…'] : known;
  const value = shown.join(l10nTranslate('assets_listSeparator'));
  return value ? l10nTranslate('sending_titleWith', { title, value }) : title;
}

/** What came of it, for who sees no more what that was: "Transfer of 5 USDT: Transferred". */
export const nameOutcome = (title: string, text: string) =>
  l10nTranslate('sending_titleAndText', { title, text });
