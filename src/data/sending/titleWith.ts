import { l10nTranslate } from '@/texts';

/** Maximum number of values. A toast has room for only a few lines. */
const MAX_VALUES = 4;

/**
 * Adds values to the title of an action, to distinguish it from similar ones: "Cost price (BTC,
 * 60,000)". Leaves out unknown values, which older app versions haven't stored.
 */
export function titleWith(title: string, ...values: readonly (string | null | undefined)[]) {
  const knownValues = values.filter(Boolean);
  const displayed =
    knownValues.length > MAX_VALUES ? [...knownValues.slice(0, MAX_VALUES - 1), '…'] : knownValues;
  const value = displayed.join(l10nTranslate('assets_listSeparator'));
  return value ? l10nTranslate('sending_titleWith', { title, value }) : title;
}

/**
 * Adds the title of the action to a message, for users who no longer see the page that sent it:
 * "Transfer of 5 USDT: Transferred".
 */
export const joinTitleAndText = (title: string, text: string) =>
  l10nTranslate('sending_titleAndText', { title, text });
