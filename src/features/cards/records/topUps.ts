import { CARD_API } from '@/data/cards';
import { fetchRecords, type RecordSource, recordPages } from '@/data/paging';
import { TOP_UP_STATE, TOP_UP_TYPE } from '@/lib/cards';
import { readMoment } from '@/lib/dates';
import {
  decimalOrZero,
  idOrEmpty,
  integerOrNull,
  keyInList,
  oneOf,
  orElse,
  type Reader,
  record,
  textOrEmpty,
} from '@/lib/read';
import { askFor, type CardRecordFilter, cardRecords } from './filter';

const states = oneOf(...Object.values(TOP_UP_STATE));
/** Texts name the states by their numbers; null for one that the app doesn't know. */
const readState: Reader<ReturnType<typeof states> | null> = orElse(
  (value) => states(typeof value === 'string' && value !== '' ? Number(value) : value),
  null,
);

const readFields = record({
  /** By which it is taken back. */
  merchantOrderNo: idOrEmpty,
  type: integerOrNull,
  rechargeTime: orElse(readMoment, null),
  rechargeAmount: decimalOrZero,
  fee: decimalOrZero,
  paymentCoinSymbol: textOrEmpty,
  status: readState,
  /** In the exchange's own words. */
  statusStr: textOrEmpty,
  /** Why nothing came of it. */
  remark: textOrEmpty,
});

/** Money that was put onto a card, or has paid for the card itself. */
export type CardTopUp = ReturnType<typeof readCardTopUp>;

/** Without a number it is known by its place among the others: two may look alike. */
export function readCardTopUp(sent: unknown, place = 0) {
  const topUp = readFields(sent);
  return { ...topUp, id: `${topUp.type} ${keyInList(topUp.merchantOrderNo, place)}` };
}

const topUpSource = (
  cardNo: string,
  filter: CardRecordFilter | null,
  type: number | null,
): RecordSource<CardTopUp> => ({
  path: `${CARD_API}/user/cardRechargeRecordList`,
  ask: (place) => ({ body: { ...askFor(cardNo, filter, place), type } }),
  list: 'records',
  count: 'total',
  read: readCardTopUp,
});

/** The latest first. */
export const fetchTopUps = async (cardNo: string, filter: CardRecordFilter | null) =>
  (await fetchRecords(topUpSource(cardNo, filter, TOP_UP_TYPE.topUp))).items;

const listOf = (cardNo: string, filter: CardRecordFilter | null, type: number | null) =>
  recordPages({
    queryKey: [...cardRecords.queryKey, 'topUps', cardNo, type, filter],
    idOf: ({ id }) => id,
    ...topUpSource(cardNo, filter, type),
  });

/** All that was put onto a card. */
export const cardTopUps = (cardNo: string, filter: CardRecordFilter | null) =>
  listOf(cardNo, filter, TOP_UP_TYPE.topUp);

/** The same, with what the card itself has cost. */
export const cardUpkeep = (cardNo: string, filter: CardRecordFilter | null) =>
  listOf(cardNo, filter, null);
