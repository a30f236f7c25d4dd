import { l10nTranslate } from '@/texts';

/**
 * What a change is, and what tells it from others like it: "Cost price (BTC, 60,000)". Without what isn't
 * known, as of a change that an earlier version has sent.
 */
export function titleWith(title: string, ...values: readonly (string | null | undefined)[]) {
  const value = values.filter(Boolean).join(l10nTranslate('assets_listSeparator'));
  return value ? l10nTranslate('sending_titleWith', { title, value }) : title;
}
