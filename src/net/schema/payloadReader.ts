import { type DescMessage, fromBinary, type JsonObject, toJson } from '@bufbuild/protobuf';
import { StructSchema } from '@bufbuild/protobuf/wkt';
import { decodeTickList } from './decodeTickList';
import {
  DealSchema,
  DepthSchema,
  FutureApiOrderListSchema,
  FutureApiTriggerListSchema,
  KlineSchema,
  LeverageMsgSchema,
  MarketTickerSchema,
  type Message,
  MqOrderSchema,
  PositionSubSchema,
  PositionUserSchema,
  SpotApiOrderListSchema,
  SpotOrderSchema,
  type StrTuple,
  symbolCountSchema,
} from './generated/stream_pb';

type ReadPayload = (envelope: Message) => unknown;

const jsonOf = (schema: DescMessage, bytes: Uint8Array) =>
  toJson(schema, fromBinary(schema, bytes)) as JsonObject;

const single =
  (schema: DescMessage): ReadPayload =>
  ({ tick }) =>
    jsonOf(schema, tick);

/** The response to a subscription has another type than the updates that follow. */
const responseOrUpdate =
  (readResponse: ReadPayload, readUpdate: ReadPayload): ReadPayload =>
  (envelope) =>
    envelope.eventResp ? readResponse(envelope) : readUpdate(envelope);

const TICKER_NAMES: Record<string, string> = {
  rose24h: 'rose24',
  signPrice: 'sign_price',
  indexPrice: 'index_price',
  fundingRateLast: 'funding_rate_last',
  fundingRateNext: 'funding_rate_next',
  adminFundRateSource: 'admin_fund_rate_source',
  lastFundRateThird: 'last_fund_rate_third',
};

const ticker = (bytes: Uint8Array) =>
  Object.fromEntries(
    Object.entries(jsonOf(MarketTickerSchema, bytes)).map(([name, value]) => [
      TICKER_NAMES[name] ?? name,
      value,
    ]),
  );

/** The exchange sends the time of deals in microseconds, or as a date and time. */
const secondsOf = (ts: string) =>
  Math.floor(/^\d+$/.test(ts) ? Number(ts) / 1_000_000 : Date.parse(ts) / 1000);

/** As in the JSON format, the `id` of a deal is its time in seconds. */
const deals: ReadPayload = ({ tick, ts }) =>
  decodeTickList(tick, (item) => {
    const { price, side, vol } = fromBinary(DealSchema, item);
    return { id: secondsOf(ts), price, side, vol };
  });

/** Leaves out levels without a price or a quantity, as the next number would take its place. */
const levels = (side: StrTuple[]) =>
  side
    .filter(({ v0, v1 }) => v0 && v1)
    .map(({ v0, v1, v2, v3 }) => [v0, v1, v2, v3].filter(Boolean));

const depth: ReadPayload = ({ tick }) => {
  const { asks, bids } = fromBinary(DepthSchema, tick);
  return { asks: levels(asks), bids: levels(bids) };
};

const symbolCount: ReadPayload = ({ tick }) => {
  const { spotCount, futuresCount } = fromBinary(symbolCountSchema, tick);
  return { spot_count: Number(spotCount), futures_count: Number(futuresCount) };
};

const leverage: ReadPayload = ({ tick }) => {
  const { symbol, value, event, sellNowLevel } = fromBinary(LeverageMsgSchema, tick);
  const sellLevel = Number(sellNowLevel);
  return { symbol, value: Number(value), event: Number(event), sellNowLevel: sellLevel };
};

const isEmpty = (value: unknown) =>
  value === '' || (typeof value === 'object' && value !== null && Object.keys(value).length === 0);

/** Removes empty texts and records, which mean that the exchange has not sent the field. */
const withoutEmpty = (record: JsonObject): JsonObject =>
  Object.fromEntries(Object.entries(record).filter(([, value]) => !isEmpty(value)));

const positionChange: ReadPayload = ({ tick }) => withoutEmpty(jsonOf(PositionUserSchema, tick));

const positionSnapshot: ReadPayload = ({ tick }) => {
  const {
    contractConfigMap = {},
    sourcePositionMap = {},
    ...rest
  } = jsonOf(PositionSubSchema, tick);
  const lists = Object.entries(sourcePositionMap as Record<string, JsonObject>).map(
    ([coin, { items = [] }]) => [coin, items] as const,
  );
  return withoutEmpty({
    ...rest,
    contractConfigMap: withoutEmpty(contractConfigMap as JsonObject),
    sourcePositionMap: withoutEmpty(Object.fromEntries(lists)),
  });
};

const PRIVATE_READERS: Record<string, ReadPayload> = {
  'spot order': responseOrUpdate(single(SpotApiOrderListSchema), single(SpotOrderSchema)),
  'futures order': responseOrUpdate(single(FutureApiOrderListSchema), single(MqOrderSchema)),
  'futures order_trigger': responseOrUpdate(
    single(FutureApiTriggerListSchema),
    single(MqOrderSchema),
  ),
  'futures position': responseOrUpdate(positionSnapshot, positionChange),
  'futures leverage': leverage,
};

const PUBLIC_READERS: readonly (readonly [RegExp, ReadPayload])[] = [
  [/^config_symbol_count$/, symbolCount],
  [/_24h_top10$/, ({ tick }) => decodeTickList(tick, ticker)],
  [/_roses$/, single(StructSchema)],
  [/_deals$/, deals],
  [/_kline_/, ({ tick }) => decodeTickList(tick, (item) => jsonOf(KlineSchema, item))],
  [/_depth_/, depth],
  // All other market channels are tickers. A new kind of channel needs a row of its own above this
  // one.
  [/^market_/, ({ tick }) => ticker(tick)],
];

/**
 * Returns the function that reads the content of a channel, or undefined for an unknown channel.
 */
export const payloadReader = (market: 'spot' | 'futures', channel: string) =>
  PRIVATE_READERS[`${market} ${channel}`] ??
  PUBLIC_READERS.find(([name]) => name.test(channel))?.[1];
