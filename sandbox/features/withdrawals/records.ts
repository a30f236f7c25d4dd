import { WITHDRAWAL_STATUS } from '@/lib/withdrawals';
import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import { ZERO } from '../../ledger/sumOf';
import { withMemo } from '../addressBook/savedAddresses';
import type { FundDetails } from '../records/fundDetails';
import { type Departure, departuresOf, hashOf, referenceOf } from './departures';

const seconds = (time: number) => Math.floor(time / 1000);

function targetFields(departure: Departure) {
  if ('payee' in departure.to) return {};
  const { target } = departure.to;
  return { address: withMemo(target), memo: target.memo, displayChainName: target.network };
}

function payeeFields({ to }: Departure) {
  if ('target' in to) return {};
  const { account, accountType, named } = to.payee;
  return { toAccount: named, toUid: account.uid, accountType };
}

/** `POST …/withdraw_detail` and `…/inner_transfer/detail`. */
export const detailRecord = (departure: Departure) => ({
  id: departure.id,
  ['target' in departure.to ? 'withdrawId' : 'innerTransferId']: departure.id,
  coinSymbol: departure.coin,
  amount: departure.amount.toString(),
  fee: departure.fee.toString(),
  remark: departure.remark,
  txid: hashOf(departure),
  createdAtTime: seconds(departure.time),
  updateAtTime: seconds(departure.updatedAt),
  status: departure.status,
  ...targetFields(departure),
  ...payeeFields(departure),
});

const party = ({ uid, nickName }: Account) => ({
  nickname: nickName,
  counterpartyUid: Number(uid),
  counterpartyUidV2: uid,
});

const CREDITED = 1;

/** Payments have arrived, or wait: that is all that the records of users tell. */
const paymentState = ({ status }: Departure) =>
  status === WITHDRAWAL_STATUS.completed ? CREDITED : status;

function outgoing(departure: Departure): FundDetails {
  const { id, time, coin, amount, fee, to, updatedAt, remark } = departure;
  const shared = { reference: referenceOf(departure), id, time, coin, amount: amount.neg(), fee };
  if ('payee' in to) {
    const fields = { ...party(to.payee.account), remark };
    return { ...shared, recordType: 'INNER_OUT', state: paymentState(departure), fields };
  }
  const isDone = departure.status === WITHDRAWAL_STATUS.completed;
  const fields = {
    addressTo: withMemo(to.target),
    memo: to.target.memo,
    txid: hashOf(departure),
    displayChainName: to.target.network,
    walletTimestamp: isDone ? updatedAt : -1,
  };
  return { ...shared, recordType: 'WITHDRAW', state: departure.status, fields };
}

/** What others have paid to this account. */
const incoming = (exchange: Exchange, account: Account): FundDetails[] =>
  exchange.accounts.all().flatMap((payer) =>
    departuresOf(exchange, payer)
      .filter(({ to, status }) => 'payee' in to && to.payee.account === account && status === 5)
      .map((departure) => ({
        reference: referenceOf(departure),
        id: departure.id,
        recordType: 'INNER_IN',
        time: departure.time,
        coin: departure.coin,
        amount: departure.amount,
        fee: ZERO,
        state: CREDITED,
        fields: { ...party(payer), remark: departure.remark },
      })),
  );

/** For the records of the spot account. */
export const departureDetails = (exchange: Exchange, account: Account): readonly FundDetails[] => [
  ...departuresOf(exchange, account).map(outgoing),
  ...incoming(exchange, account),
];
