import { DAY } from '@/lib/dates';
import type { Decimal } from '@/lib/decimal';
import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import { inLanguage, type ServerText } from '../../http/inLanguage';
import { dateField, optionalText } from '../../http/readBody';
import { readPage } from '../../http/readPage';
import type { SignedInCall } from '../../http/route';
import type { LedgerRecord, WalletKind } from '../../ledger/Ledger';
import type { MoveKind } from '../../ledger/MoveKind';
import { type FundDetails, fundDetailsOf } from './fundDetails';
import { FINER_TYPES, FUND_TYPE_NAMES, FUND_TYPES, fundStateName } from './fundTypes';

interface Entry {
  readonly id: number;
  readonly time: number;
  readonly coin: string;
  readonly recordType: string;
  /** As the ledger was told. */
  readonly kind?: MoveKind;
  readonly amount: Decimal;
  readonly fee: Decimal;
  readonly state: number;
  readonly stateName?: ServerText;
  /** What the user knows besides. */
  readonly fields: Readonly<Record<string, unknown>>;
}

const ACCOUNT_NAMES = {
  spot: { en: 'Spot account', zh: '现货账户' },
  futures: { en: 'Futures account', zh: '合约账户' },
  copying: { en: 'Copy trading account', zh: '跟单账户' },
  earn: { en: 'Earn account', zh: '理财账户' },
};

/** A copy has its money elsewhere. */
const otherSide = ({ kind, otherWallet }: LedgerRecord): WalletKind | null =>
  kind === 'copy transfer' ? 'copying' : otherWallet;

const isTransfer = (recordType: string) => /_TRANSFER$/.test(recordType);

/** What a move is in the records: the fee stands apart, but for a withdrawal it is in the sum. */
function entriesOf(record: LedgerRecord, details: FundDetails | undefined): Entry[] {
  const { id, time, coin, kind, amount, fee } = record;
  const recordType = details?.recordType ?? FUND_TYPES[kind] ?? 'PRESENT';
  const shared = { id, time, coin, kind, fee, state: 1, fields: {} };
  if (details || !fee.gt(0)) return [{ ...shared, recordType, amount, ...shownDetails(details) }];
  return [
    { ...shared, recordType: 'FEE', amount: fee.neg() },
    { ...shared, recordType, amount: amount.plus(fee) },
  ];
}

const shownDetails = (details: FundDetails | undefined) =>
  details && { id: details.id, state: details.state, fields: details.fields };

/** All that has come into the spot account and left it, and what is on its way. */
function allEntries(exchange: Exchange, account: Account): Entry[] {
  const details = new Map(fundDetailsOf(exchange, account).map((one) => [one.reference, one]));
  const moved = exchange.ledger.recordsOf(account).filter(({ wallet }) => wallet === 'spot');
  const references = new Set(moved.map(({ reference }) => reference));
  return [
    ...moved.flatMap((record) => entriesOf(record, details.get(record.reference ?? ''))),
    ...[...details.values()]
      .filter(({ reference }) => !references.has(reference))
      .map((one) => ({ ...one, amount: one.amount.minus(one.fee) })),
  ];
}

/** The latest first: `POST …/spot/getRecordList`. */
export function fundRecords(call: SignedInCall) {
  const { exchange, account, body } = call;
  const coin = optionalText(body, 'coinSymbol');
  const type = optionalText(body, 'recordType');
  const [from, to] = [dateField(body, 'startTime'), dateField(body, 'endTime') + DAY];
  const page = readPage(body, { number: 'pageNum' });
  const found = allEntries(exchange, account)
    .filter(({ time }) => time >= from && time < to)
    .filter((entry) => !coin || entry.coin === coin)
    .filter((entry) => !type || entry.recordType === type)
    .reverse()
    .sort((one, other) => other.time - one.time);
  const records = exchange.ledger.recordsOf(account);

  const accountsOf = ({ id, recordType, amount }: Entry) => {
    const record = isTransfer(recordType) && records.find((one) => one.id === id);
    const other = record && otherSide(record);
    if (!other) return {};
    const name = (wallet: WalletKind) => inLanguage(call, ACCOUNT_NAMES[wallet]);
    const [from, to]: WalletKind[] = amount.gt(0) ? [other, 'spot'] : ['spot', other];
    return { transferFromAccount: name(from ?? 'spot'), transferToAccount: name(to ?? 'spot') };
  };
  return {
    total: found.length,
    records: page.of(found).map((entry) => {
      const finer = entry.kind && FINER_TYPES[entry.kind];
      const name = finer?.name ?? FUND_TYPE_NAMES[entry.recordType] ?? { en: '', zh: '' };
      return {
        id: entry.id,
        coinSymbol: entry.coin,
        changeTypeDesc: inLanguage(call, name),
        changeType: finer?.changeType ?? entry.recordType.toLowerCase(),
        changeAmount: entry.amount.toString(),
        changeTimestamp: entry.time,
        stateDesc: inLanguage(
          call,
          entry.stateName ?? fundStateName(entry.recordType, entry.state),
        ),
        recordType: entry.recordType,
        state: entry.state,
        fee: entry.fee.toString(),
        ...accountsOf(entry),
        ...entry.fields,
      };
    }),
  };
}
