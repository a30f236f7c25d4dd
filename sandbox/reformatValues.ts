import { isRecord } from '@/lib/read';

// The scenario "sparse answers" also imitates exchanges that format the same values differently.
// This file changes all responses and frames accordingly, after `toSparse.ts` has removed the empty
// values.

/** Returns the value in another format, or unchanged. */
type Reformat = (value: unknown, name: string) => unknown;

const AMOUNT_NAMES =
  /amount|balance|total|sum|limit|max|min|equity|profit|value|fee|quota|usdt|income|reward|margin|principal|price|aum|volume/i;
/**
 * Fields that match `AMOUNT_NAMES`, but aren't amounts: texts that users have entered, and values
 * that are compared exactly.
 */
const OTHER_NAMES =
  /time|date|count|num|page|size|level|precision|status|type|days?$|id$|no$|code|address|memo/i;

/** Formats amounts as 12,345.67. */
const withThousands: Reformat = (value, name) =>
  typeof value === 'string' &&
  AMOUNT_NAMES.test(name) &&
  !OTHER_NAMES.test(name) &&
  /^-?\d+(\.\d+)?$/.test(value)
    ? value.replace(/\d+/, (whole) => whole.replace(/\B(?=(\d{3})+$)/g, ','))
    : value;

const FLAG_NAMES =
  /^(?:isBatch|mergeSplitMode|mergeSplitFlag|triggerType|(?:takerProfit|stopLoss)TagPriceTrigger)$/;
const flagAsBoolean: Reformat = (value, name) =>
  FLAG_NAMES.test(name) && (value === 1 || value === 0) ? value === 1 : value;

const withDash = (pair: string) => pair.replace(/(?<=.)-?(?=(?:USDT|USDC)$)/, '-');
const TICKER = /^market_(?!.*_(?:depth|kline|deals))|list_symbolV2$/;
const pairWithDash: Reformat = (value, name) =>
  name === 'symbol' ? withDash(String(value)) : value;

/** Changes the order of price levels, so that the best price isn't the first. */
const reorderLevels: Reformat = (value) =>
  Array.isArray(value) && Array.isArray(value[0])
    ? [...value.slice(3), ...value.slice(0, 3).reverse()]
    : value;

/** Changes by path of the response, or channel of the frame. */
const REFORMATS: readonly (readonly [where: RegExp, reformat: Reformat])[] = [
  [/^\/.*(?:balance|asset|account|finance|earn|invit|transfer|follow|bonus|profit)/, withThousands],
  [
    /^\/.*(?:red_packet|[cC]ard|otc|fee|cost|position|deposit|withdraw|order|record)/,
    withThousands,
  ],
  [/^\/futures/, flagAsBoolean],
  [TICKER, pairWithDash],
  [/^market_e_.*_depth_/, reorderLevels],
];

export function reformatValues(data: unknown, where: string): unknown {
  const reformats = REFORMATS.filter(([pattern]) => pattern.test(where)).map(
    ([, reformat]) => reformat,
  );
  const convert = (value: unknown, name: string): unknown => {
    const converted = reformats.reduce((result, reformat) => reformat(result, name), value);
    if (Array.isArray(converted)) return converted.map((item) => convert(item, name));
    if (!isRecord(converted)) return converted;
    const members = Object.entries(converted).map(([key, member]) => [
      TICKER.test(where) ? withDash(key) : key,
      convert(member, key),
    ]);
    return Object.fromEntries(members);
  };
  return convert(data, '');
}
