import { isRecord } from '@/lib/read';

// Many exchanges say the same things in other words than this one. Here all answers and frames are turned into
// such ones, after what is nothing has been left out of them.

/** Where sums of money are told. */
const OF_MONEY =
  /balance|asset|account|finance|earn|invit|transfer|follow|bonus|profit|red_packet|[cC]ard|otc|fee|position|deposit|withdraw|order|record/;
const SUM =
  /amount|balance|total|sum|limit|max|min|equity|profit|value|fee|quota|usdt|income|reward|margin|principal|price|aum|volume/i;
/** What somebody typed, and what is compared letter for letter, isn't written anew. */
const NO_SUM =
  /time|date|count|num|page|size|level|precision|status|type|days?$|id$|no$|code|address|memo/i;

const withThousands = (text: string) =>
  text.replace(/^-?\d+/, (whole) => whole.replace(/\B(?=(\d{3})+$)/g, ','));

/** Whole numbers, which may come as true and false. */
const YES = /^\/futures/;
const FLAGS = new Set([
  'isBatch',
  'mergeSplitMode',
  'mergeSplitFlag',
  'triggerType',
  'takerProfitTagPriceTrigger',
  'stopLossTagPriceTrigger',
]);

const FUTURES_BOOK = /^market_e_.*_depth_/;
const TICKER = /^market_(?!.*_(?:depth|kline|deals))|list_symbolV2$/;
const PAIR = /(?<=.)-?(?=(?:USDT|USDC)$)/;

/** `where` is the path of an answer, or the channel of a frame. */
export function sayOtherwise(sent: unknown, where: string): unknown {
  const isAnswer = where.startsWith('/');
  const tellsMoney = isAnswer && OF_MONEY.test(where);
  const otherwise = (value: unknown, name: string): unknown => {
    if (Array.isArray(value)) return value.map((item) => otherwise(item, name));
    if (isRecord(value)) {
      return Object.fromEntries(
        Object.entries(value).map(([key, member]) => [
          TICKER.test(where) ? key.replace(PAIR, '-') : key,
          otherwise(member, key),
        ]),
      );
    }
    if (YES.test(where) && FLAGS.has(name) && (value === 1 || value === 0)) return value === 1;
    if (typeof value !== 'string') return value;
    if (name === 'symbol' && TICKER.test(where)) return value.replace(PAIR, '-');
    const isSum = tellsMoney && SUM.test(name) && !NO_SUM.test(name);
    return isSum && /^-?\d{4,}(\.\d+)?$/.test(value) ? withThousands(value) : value;
  };
  if (FUTURES_BOOK.test(where) && isRecord(sent)) {
    // The best price stands anywhere.
    return Object.fromEntries(
      Object.entries(sent).map(([side, levels]) => [
        side,
        Array.isArray(levels) ? [...levels.slice(3), ...levels.slice(0, 3).reverse()] : levels,
      ]),
    );
  }
  return otherwise(sent, '');
}
