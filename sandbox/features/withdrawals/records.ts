import { WITHDRAWAL_STATUS } from '@/lib/withdrawals';
import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import { ZERO } from '../../ledger/sumOf';
import { withMemo } from '../addressBook/savedAddresses';
import type { FundDetails } from '../records/fundDetails';
import {
  type OutgoingPayment,
  outgoingPaymentsOf,
  referenceOf,
  transactionHashOf,
} from './outgoingPayments';

const seconds = (time: number) => Math.floor(time / 1000);

function targetFields(departure: OutgoingPayment) {
  if ('payee' in departure.to) return {};
  const { target } = departure.to;
  return { address: withMemo(target), memo: target.memo, displayChainName: target.network };
}

function payeeFields({ to }: OutgoingPayment) {
  if ('target' in to) return {};
  const { account, accountType, named } = to.payee;
  return { toAccount: named, toUid: account.uid, accountType };
}

/** Response of `POST …/withdraw_detail` and `…/inner_transfer/detail`. */
export const detailRecord = (departure: OutgoingPayment) => ({
  id: departure.id,
  ['target' in departure.to ? 'withdrawId' : 'innerTransferId']: departure.id,
  coinSymbol: departure.coin,
  amount: departure.amount.toString(),
  fee: departure.fee.toString(),
  remark: departure.remark,
  txid: transactionHashOf(departure),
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

/** In the fund records, 1 means "completed" for payments to users; for withdrawals it is 5. */
const paymentState = ({ status }: OutgoingPayment) =>
  status === WITHDRAWAL_STATUS.completed ? CREDITED : status;

function outgoing(departure: OutgoingPayment): FundDetails {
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
    txid: transactionHashOf(departure),
    displayChainName: to.target.network,
    walletTimestamp: isDone ? updatedAt : -1,
  };
  return { ...shared, recordType: 'WITHDRAW', state: departure.status, fields };
}

/** Returns the payments that the account has received from other users. */
const incoming = (exchange: Exchange, account: Account): FundDetails[] =>
  exchange.accounts.all().flatMap((payer) =>
    outgoingPaymentsOf(exchange, payer)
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

/** Returns the details for the fund records of the spot account. */
export const paymentFundDetails = (
  exchange: Exchange,
  account: Account,
): readonly FundDetails[] => [
  ...outgoingPaymentsOf(exchange, account).map(outgoing),
  ...incoming(exchange, account),
];
