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
import { FUND_SUBTYPES, FUND_TYPE_BY_KIND, FUND_TYPE_NAMES, fundStateName } from './fundTypes';

/** Entry in the list that the app displays. A ledger record can have two; see `entriesOf`. */
interface Entry {
  readonly id: number;
  readonly time: number;
  readonly coin: string;
  readonly recordType: string;
  /** `kind` of the ledger record. Missing if no funds have been moved. */
  readonly kind?: MoveKind;
  readonly amount: Decimal;
  readonly fee: Decimal;
  readonly state: number;
  readonly stateName?: ServerText;
  /** Further fields, from `FundDetails`. */
  readonly fields: Readonly<Record<string, unknown>>;
}

const ACCOUNT_NAMES = {
  spot: { en: 'Spot account', zh: '现货账户' },
  futures: { en: 'Futures account', zh: '合约账户' },
  copying: { en: 'Copy trading account', zh: '跟单账户' },
  earn: { en: 'Earn account', zh: '理财账户' },
};

/**
 * A copy of a lead trader holds its funds in a separate ledger account, so the record has no
 * `otherWallet`.
 */
const otherWalletOf = ({ kind, otherWallet }: LedgerRecord): WalletKind | null =>
  kind === 'copy transfer' ? 'copying' : otherWallet;

const isTransfer = (recordType: string) => /_TRANSFER$/.test(recordType);

/**
 * Converts a ledger record to entries. A fee gets its own entry, except for deposits, withdrawals
 * and payments, whose amount includes it.
 */
function entriesOf(record: LedgerRecord, details: FundDetails | undefined): Entry[] {
  const { id, time, coin, kind, amount, fee } = record;
  const recordType = details?.recordType ?? FUND_TYPE_BY_KIND[kind] ?? 'PRESENT';
  const shared = { id, time, coin, kind, fee, state: 1, fields: {} };
  if (details || !fee.gt(0)) return [{ ...shared, recordType, amount, ...detailFields(details) }];
  return [
    { ...shared, recordType: 'FEE', amount: fee.neg() },
    { ...shared, recordType, amount: amount.plus(fee) },
  ];
}

const detailFields = (details: FundDetails | undefined) =>
  details && { id: details.id, state: details.state, fields: details.fields };

/**
 * Returns all records of the spot account, including deposits, withdrawals and payments that
 * haven't moved any funds.
 */
function allEntries(exchange: Exchange, account: Account): Entry[] {
  const details = new Map(
    fundDetailsOf(exchange, account).map((detail) => [detail.reference, detail]),
  );
  const ledgerRecords = exchange.ledger
    .recordsOf(account)
    .filter(({ wallet }) => wallet === 'spot');
  const references = new Set(ledgerRecords.map(({ reference }) => reference));
  return [
    ...ledgerRecords.flatMap((record) => entriesOf(record, details.get(record.reference ?? ''))),
    ...[...details.values()]
      .filter(({ reference }) => !references.has(reference))
      .map((detail) => ({ ...detail, amount: detail.amount.minus(detail.fee) })),
  ];
}

/** `POST …/spot/getRecordList`, newest first. */
export function fundRecords(call: SignedInCall) {
  const { exchange, account, body } = call;
  const coin = optionalText(body, 'coinSymbol');
  const type = optionalText(body, 'recordType');
  const [from, to] = [dateField(body, 'startTime'), dateField(body, 'endTime') + DAY];
  const page = readPage(body, { numberField: 'pageNum' });
  const entries = allEntries(exchange, account)
    .filter(({ time }) => time >= from && time < to)
    .filter((entry) => !coin || entry.coin === coin)
    .filter((entry) => !type || entry.recordType === type)
    // Of entries with the same time, the one that was added last comes first.
    .reverse()
    .sort((one, other) => other.time - one.time);
  const ledgerRecords = exchange.ledger.recordsOf(account);

  const transferAccountsOf = ({ id, recordType, amount }: Entry) => {
    const ledgerRecord =
      isTransfer(recordType) && ledgerRecords.find((candidate) => candidate.id === id);
    const other = ledgerRecord && otherWalletOf(ledgerRecord);
    if (!other) return {};
    const name = (wallet: WalletKind) => inLanguage(call, ACCOUNT_NAMES[wallet]);
    const [from, to]: WalletKind[] = amount.gt(0) ? [other, 'spot'] : ['spot', other];
    return { transferFromAccount: name(from ?? 'spot'), transferToAccount: name(to ?? 'spot') };
  };
  return {
    total: entries.length,
    records: page.of(entries).map((entry) => {
      const subtype = entry.kind && FUND_SUBTYPES[entry.kind];
      const name = subtype?.name ?? FUND_TYPE_NAMES[entry.recordType] ?? { en: '', zh: '' };
      return {
        id: entry.id,
        coinSymbol: entry.coin,
        changeTypeDesc: inLanguage(call, name),
        changeType: subtype?.changeType ?? entry.recordType.toLowerCase(),
        changeAmount: entry.amount.toString(),
        changeTimestamp: entry.time,
        stateDesc: inLanguage(
          call,
          entry.stateName ?? fundStateName(entry.recordType, entry.state),
        ),
        recordType: entry.recordType,
        state: entry.state,
        fee: entry.fee.toString(),
        ...transferAccountsOf(entry),
        ...entry.fields,
      };
    }),
  };
}
