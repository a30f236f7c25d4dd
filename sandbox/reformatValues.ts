import { isRecord } from '@/lib/read';

// The scenario "sparse answers" also imitates exchanges that format the same values differently.
// This file changes all responses and frames accordingly, after `toSparse.ts` has removed the empty
// values.

/** Returns the value in another format, or unchanged. */
type Word = (value: unknown, name: string) => unknown;

const SUM =
  /amount|balance|total|sum|limit|max|min|equity|profit|value|fee|quota|usdt|income|reward|margin|principal|price|aum|volume/i;
/**
 * Fields that match `SUM`, but aren't amounts: texts that users have entered, and values that are
 * compared exactly.
 */
const NO_SUM =
  /time|date|count|num|page|size|level|precision|status|type|days?$|id$|no$|code|address|memo/i;

/** Formats amounts as 12,345.67. */
const withThousands: Word = (value, name) =>
  typeof value === 'string' && SUM.test(name) && !NO_SUM.test(name) && /^-?\d+(\.\d+)?$/.test(value)
    ? value.replace(/\d+/, (whole) => whole.replace(/\B(?=(\d{3})+$)/g, ','))
    : value;

const FLAGS =
  /^(?:isBatch|mergeSplitMode|mergeSplitFlag|triggerType|(?:takerProfit|stopLoss)TagPriceTrigger)$/;
const asYesOrNo: Word = (value, name) =>
  FLAGS.test(name) && (value === 1 || value === 0) ? value === 1 : value;

const withDash = (pair: string) => pair.replace(/(?<=.)-?(?=(?:USDT|USDC)$)/, '-');
const TICKER = /^market_(?!.*_(?:depth|kline|deals))|list_symbolV2$/;
const pairWithDash: Word = (value, name) => (name === 'symbol' ? withDash(String(value)) : value);

/** Changes the order of price levels, so that the best price isn't the first. */
const mixed: Word = (value) =>
  Array.isArray(value) && Array.isArray(value[0])
    ? [...value.slice(3), ...value.slice(0, 3).reverse()]
    : value;

/** Changes by path of the response, or channel of the frame. */
const WORDS: readonly (readonly [where: RegExp, word: Word])[] = [
  [/^\/.*(?:balance|asset|account|finance|earn|invit|transfer|follow|bonus|profit)/, withThousands],
  [
    /^\/.*(?:red_packet|[cC]ard|otc|fee|cost|position|deposit|withdraw|order|record)/,
    withThousands,
  ],
  [/^\/futures/, asYesOrNo],
  [TICKER, pairWithDash],
  [/^market_e_.*_depth_/, mixed],
];

export function reformatValues(sent: unknown, where: string): unknown {
  const words = WORDS.filter(([place]) => place.test(where)).map(([, word]) => word);
  const otherwise = (value: unknown, name: string): unknown => {
    const said = words.reduce((told, word) => word(told, name), value);
    if (Array.isArray(said)) return said.map((item) => otherwise(item, name));
    if (!isRecord(said)) return said;
    const members = Object.entries(said).map(([key, member]) => [
      TICKER.test(where) ? withDash(key) : key,
      otherwise(member, key),
    ]);
    return Object.fromEntries(members);
  };
  return otherwise(sent, '');
}
