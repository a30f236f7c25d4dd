import { isRecord } from '@/lib/read';
import { reformatValues } from './reformatValues';

// The scenario "sparse answers" imitates exchanges that leave out zero and empty values, send null
// for an empty list, and use IDs with 19 digits, or none at all. This file changes all responses
// and frames accordingly, and converts the IDs in requests back. Then `reformatValues.ts` changes
// the format of the remaining values.

const LONG_ID = /\b9\d{18}\b/g;
const to19Digits = (id: string) => `9${id.padStart(18, '0')}`;
const from19Digits = (id: string) => String(BigInt(id.slice(1)));

/**
 * Fields with IDs that get 19 digits. IDs of contracts, card types and the like stay short, as they
 * are used everywhere.
 */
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

/**
 * Paths of configuration data, such as contracts, tabs and shortcuts, and of candles, whose IDs are
 * timestamps. These IDs stay short.
 */
const CONFIGURATION_PATHS =
  /kline|common|kingkong|(?:index|home)-market|symbol_tag|(?<!notice\/)config|cardType|areaCode|question_type/i;

/** Streams send position IDs as 32-bit numbers, which can't hold 19 digits. */
const isPosition = (record: object) => 'positionVolume' in record || 'openAvgPrice' in record;

/**
 * Fields that are sent even if they are zero or empty, by path: without them, clients would assume
 * something else.
 */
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
 * Fields that aren't empty, but that clients can replace with other fields. They are left out for
 * one coin, one network and one contract, and in everything nested in these.
 */
const DISPENSABLE: readonly (readonly [names: readonly string[], of: readonly string[]])[] = [
  [
    ['showPrecision', 'precision'],
    ['BTC', 'TRC20'],
  ],
  [['withdrawMin', 'withdrawMax'], ['TRC20']],
  [['depthList'], ['BTC-USDT']],
];

/** Responses that always contain `data`: without it, the app would report a failure. */
const ALWAYS_SENT = /profit|publicConfig|current-user-asset/;

/** Fields that contain the name of a coin, network or contract. */
const NAME_FIELDS = ['name', 'mainChainName', 'coinSymbol', 'symbol'];

const dispensableIn = (value: Readonly<Record<string, unknown>>) =>
  DISPENSABLE.flatMap(([names, of]) =>
    NAME_FIELDS.some((key) => of.includes(String(value[key]))) ? names : [],
  );

/** Fields that the app doesn't use. Odd values in them must not break anything. */
const UNUSED: Readonly<Record<string, unknown>> = {
  cloudflare: '',
  feeMin: '--',
  feeMax: '--',
  authConfigId: '--',
  minPositionValue: '--',
};

/** Lists that the app only displays. All their records get the ID 0. */
const LISTS_WITHOUT_IDS = /trade\/new$|his_trade_list$|get_transaction_list|login_history$/;

const isZeroOrEmpty = (value: unknown) =>
  value === undefined ||
  value === null ||
  value === false ||
  value === '' ||
  value === 0 ||
  (typeof value === 'string' && /^0(\.0+)?$/.test(value)) ||
  (isRecord(value) && Object.keys(value).length === 0);

/**
 * JavaScript numbers can't hold 19 digits. Numeric IDs become strings with this prefix, which
 * `stringifySparse` converts to numbers.
 */
const NUMERIC_ID_PREFIX = '#';

const toLongId = (value: unknown) => {
  if (!/^\d{1,18}$/.test(String(value)) || Number(value) === 0) return value;
  const id = to19Digits(String(value));
  return typeof value === 'number' ? `${NUMERIC_ID_PREFIX}${id}` : id;
};

/** `where` is the path of the response, or the channel of the frame. */
export function toSparse(data: unknown, where: string): unknown {
  const alwaysSent = new Set(
    MEANINGFUL.flatMap(([pattern, names]) => (pattern.test(where) ? names : [])),
  );
  const isConfiguration = CONFIGURATION_PATHS.test(where);
  const hasNoIds = LISTS_WITHOUT_IDS.test(where);
  const removeEmptyValues = (value: unknown, omitted: readonly string[] = []): unknown => {
    if (Array.isArray(value)) {
      return value.length > 0 ? value.map((item) => removeEmptyValues(item, omitted)) : null;
    }
    if (!isRecord(value)) return value;
    const missing = [...omitted, ...dispensableIn(value)];
    const hasLongId = !isConfiguration && !isPosition(value);
    const result: Record<string, unknown> = {};
    for (const [name, member] of Object.entries(value)) {
      if (missing.includes(name)) continue;
      if (alwaysSent.has(name)) result[name] = member;
      else if (Object.hasOwn(UNUSED, name)) result[name] = UNUSED[name];
      else if (hasNoIds && name === 'id') result[name] = 0;
      else {
        const converted =
          hasLongId && RECORD_IDS.has(name) ? toLongId(member) : removeEmptyValues(member, missing);
        if (!isZeroOrEmpty(converted) || Array.isArray(member)) result[name] = converted;
      }
    }
    return result;
  };
  // Converts to JSON first, as `Decimal` objects would be treated as records.
  return reformatValues(removeEmptyValues(JSON.parse(JSON.stringify(data ?? null))), where);
}

/** Like `toSparse`, for the `data` of a response. Returns null if nothing is left of it. */
export function toSparseResponse(data: unknown, path: string): unknown {
  const result = toSparse(data, path);
  const isEmpty = isRecord(result) && Object.values(result).every((member) => member === null);
  return isEmpty && !ALWAYS_SENT.test(path) ? null : result;
}

/** Converts the result of `toSparse` to JSON. */
export const stringifySparse = (value: unknown): string =>
  JSON.stringify(value).replaceAll(/"#(9\d{18})"/g, '$1');

/** Converts the 19-digit IDs in a request back to the real ones. */
export function restoreRealIds<T>(request: T): T {
  const restore = (value: unknown): unknown => {
    if (typeof value === 'string') return value.replaceAll(LONG_ID, from19Digits);
    if (Array.isArray(value)) return value.map(restore);
    if (!isRecord(value) || value instanceof File) return value;
    return Object.fromEntries(
      Object.entries(value).map(([name, member]) => [name, restore(member)]),
    );
  };
  return restore(request) as T;
}
