import { CARD_API } from '@/data/cards';
import { fetchRecords, pagedRecordsQuery, type RecordSource } from '@/data/paging';
import { TOP_UP_STATE, TOP_UP_TYPE } from '@/lib/cards';
import { readDateTime } from '@/lib/dates';
import {
  decimalZeroIfMissing,
  idOrEmpty,
  integerOrNull,
  keyInList,
  oneOf,
  orElse,
  type Reader,
  record,
  textOrEmpty,
} from '@/lib/read';
import { type CardRecordFilter, cardRecordsBody, cardRecordsKey } from './filter';

const readKnownState = oneOf(...Object.values(TOP_UP_STATE));
/** The exchange sends the state as a number, sometimes as text. Null if the app doesn't know it. */
const readState: Reader<ReturnType<typeof readKnownState> | null> = orElse(
  (value) => readKnownState(typeof value === 'string' && value !== '' ? Number(value) : value),
  null,
);

const readFields = record({
  /** Required to cancel the top-up. */
  merchantOrderNo: idOrEmpty,
  type: integerOrNull,
  rechargeTime: orElse(readDateTime, null),
  rechargeAmount: decimalZeroIfMissing,
  fee: decimalZeroIfMissing,
  paymentCoinSymbol: textOrEmpty,
  status: readState,
  /** State in the user's language. */
  statusStr: textOrEmpty,
  /** Reason why the top-up has failed. */
  remark: textOrEmpty,
});

/** Top-up of a card, or its opening fee. */
export type CardTopUp = ReturnType<typeof readCardTopUp>;

/**
 * A top-up without an order number is identified by its place in the list, as two of them can have
 * the same data.
 */
export function readCardTopUp(value: unknown, index = 0) {
  const topUp = readFields(value);
  return { ...topUp, id: `${topUp.type} ${keyInList(topUp.merchantOrderNo, index)}` };
}

const topUpSource = (
  cardNo: string,
  filter: CardRecordFilter | null,
  type: number | null,
): RecordSource<CardTopUp> => ({
  path: `${CARD_API}/user/cardRechargeRecordList`,
  request: (paging) => ({ body: { ...cardRecordsBody(cardNo, filter, paging), type } }),
  listField: 'records',
  countField: 'total',
  read: readCardTopUp,
});

/** Returns the latest top-ups of a card, newest first. */
export const fetchTopUps = async (cardNo: string, filter: CardRecordFilter | null) =>
  (await fetchRecords(topUpSource(cardNo, filter, TOP_UP_TYPE.topUp))).items;

const topUpsQuery = (cardNo: string, filter: CardRecordFilter | null, type: number | null) =>
  pagedRecordsQuery({
    queryKey: [...cardRecordsKey.queryKey, 'topUps', cardNo, type, filter],
    idOf: ({ id }) => id,
    ...topUpSource(cardNo, filter, type),
  });

/** Top-ups of a card, without its opening fee. */
export const cardTopUpsQuery = (cardNo: string, filter: CardRecordFilter | null) =>
  topUpsQuery(cardNo, filter, TOP_UP_TYPE.topUp);

/** Top-ups of a card, and its opening fee. */
export const topUpsAndOpeningFeeQuery = (cardNo: string, filter: CardRecordFilter | null) =>
  topUpsQuery(cardNo, filter, null);
