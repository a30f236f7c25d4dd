import { isRecord } from '@/lib/read';
import { sayOtherwise } from './sayOtherwise';

// Many exchanges leave out whatever is zero or empty, send null for an empty list, and number their
// records with 19 digits, or not at all. Here all answers and frames are turned into such ones, whatever
// feature they come from, and ids in requests are turned back. What is left is said in other words (`sayOtherwise.ts`).

const LONG = /\b9\d{18}\b/g;
const toLong = (id: string) => `9${id.padStart(18, '0')}`;
const fromLong = (id: string) => String(BigInt(id.slice(1)));

/** Ids of records. Those of contracts, kinds of cards and the like are short and known everywhere. */
const RECORD_IDS = new Set([
  'id',
  'orderId',
  'productId',
  'triggerOrderId',
  'masterId',
  'masterOrderId',
  'takerProfitTriggerId',
  'stopLossTriggerId',
  'addressId',
  'withdrawId',
  'innerTransferId',
  'packetId',
  'holderId',
  'noticeId',
  'messageId',
]);

/** What is set up once, such as contracts, tabs and shortcuts; and candles, whose ids are times. */
const SET_UP =
  /kline|common|kingkong|(?:index|home)-market|symbol_tag|(?<!notice\/)config|cardType|areaCode|question_type/i;

/** Streams number positions with 32 bits. */
const isPosition = (record: object) => 'positionVolume' in record || 'openAvgPrice' in record;

/** A missing one of these means something else than its default. */
const MEANINGFUL: readonly (readonly [where: RegExp, names: readonly string[]])[] = [
  [/./, ['isFull', 'switch', 'tagType', 'showPrecision', 'openContract', 'isUS']],
  [/./, ['claimed', 'maxVipLevel', 'homeVisible', 'fastWithdrawSwitch', 'binding']],
  [/scan.qrcode/, ['operationType', 'free']],
  [/withdraw|deposit/, ['status']],
  [/public_info/, ['depositOpen', 'withdrawOpen', 'price', 'volume']],
  [/^\/?follow/, ['leaderApplyStatus', 'updateApplyStatus', 'minBalance', 'totalBalanceUsdt']],
  [/^\/?follow/, ['enableFollowers', 'enableAum', 'enablePositionSize', 'enableContractOrder']],
  [/follow.*leader.*history/, ['status']],
  [/history_trigger/, ['isBatch', 'trailCallbackType']],
  [/fee_rate/, ['makerFee', 'takerFee', 'openMakerFee', 'openTakerFee']],
];

/**
 * What isn't nothing, but has something else in its place: one coin, one network and one contract come
 * without, and whatever lies in their records.
 */
const DISPENSABLE: readonly (readonly [names: readonly string[], of: readonly string[]])[] = [
  [
    ['showPrecision', 'precision'],
    ['BTC', 'TRC20'],
  ],
  [['withdrawMin', 'withdrawMax'], ['TRC20']],
  [['depthList'], ['BTC-USDT']],
];

/** Without data these would be a failure, in the app as well. */
const ALWAYS_SENT = /profit|publicConfig|current-user-asset/;

/** By what records of coins, networks and contracts are called. */
const CALLED = ['name', 'mainChainName', 'coinSymbol', 'symbol'];

const dispensableIn = (value: Readonly<Record<string, unknown>>) =>
  DISPENSABLE.flatMap(([names, of]) =>
    CALLED.some((key) => of.includes(String(value[key]))) ? names : [],
  );

/** What the app has no use for: odd values there spoil nothing. */
const UNUSED: Readonly<Record<string, unknown>> = {
  cloudflare: '',
  feeMin: '--',
  feeMax: '--',
  authConfigId: '--',
  minPositionValue: '--',
};

/** Lists that are only looked at: their records all have the id 0. */
const UNNAMED = /trade\/new$|his_trade_list$|get_transaction_list|login_history$/;

const isNothing = (value: unknown) =>
  value === undefined ||
  value === null ||
  value === false ||
  value === '' ||
  value === 0 ||
  (typeof value === 'string' && /^0(\.0+)?$/.test(value)) ||
  (isRecord(value) && Object.keys(value).length === 0);

/** What was a number must leave as one, though none of JavaScript's could hold it. */
const NUMERAL = '#';

const longId = (value: unknown) => {
  if (!/^\d{1,18}$/.test(String(value)) || Number(value) === 0) return value;
  const id = toLong(String(value));
  return typeof value === 'number' ? `${NUMERAL}${id}` : id;
};

/** `where` is the path of an answer, or the channel of a frame. */
export function sayLess(sent: unknown, where: string): unknown {
  const kept = new Set(MEANINGFUL.flatMap(([place, names]) => (place.test(where) ? names : [])));
  const isSetUp = SET_UP.test(where);
  const isUnnamed = UNNAMED.test(where);
  const less = (value: unknown, without: readonly string[] = []): unknown => {
    if (Array.isArray(value)) {
      return value.length > 0 ? value.map((item) => less(item, without)) : null;
    }
    if (!isRecord(value)) return value;
    const missing = [...without, ...dispensableIn(value)];
    const hasLongId = !isSetUp && !isPosition(value);
    const said: Record<string, unknown> = {};
    for (const [name, member] of Object.entries(value)) {
      if (missing.includes(name)) continue;
      if (kept.has(name)) said[name] = member;
      else if (Object.hasOwn(UNUSED, name)) said[name] = UNUSED[name];
      else if (isUnnamed && name === 'id') said[name] = 0;
      else {
        const shorter = hasLongId && RECORD_IDS.has(name) ? longId(member) : less(member, missing);
        if (!isNothing(shorter) || Array.isArray(member)) said[name] = shorter;
      }
    }
    return said;
  };
  // As it would be written: amounts are more than records of their members.
  return sayOtherwise(less(JSON.parse(JSON.stringify(sent ?? null))), where);
}

/** The same for an answer: one that tells of nothing is a success without data. */
export function answerLess(sent: unknown, path: string): unknown {
  const said = sayLess(sent, path);
  const isEmpty = isRecord(said) && Object.values(said).every((member) => member === null);
  return isEmpty && !ALWAYS_SENT.test(path) ? null : said;
}

/** The JSON of what says less. */
export const writeLess = (value: unknown): string =>
  JSON.stringify(value).replaceAll(/"#(9\d{18})"/g, '$1');

/** A request with the ids that the exchange really has. */
export function withOwnIds<T>(asked: T): T {
  const own = (value: unknown): unknown => {
    if (typeof value === 'string') return value.replaceAll(LONG, fromLong);
    if (Array.isArray(value)) return value.map(own);
    if (!isRecord(value) || value instanceof File) return value;
    return Object.fromEntries(Object.entries(value).map(([name, member]) => [name, own(member)]));
  };
  return own(asked) as T;
}
