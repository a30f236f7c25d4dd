/*
 * Converts outgoing payments into the records that clients read: the detail of one payment, and
 * the entries of the fund records. Nothing is stored here. A payment is kept only with its payer,
 * so the recipient's entries are found by searching the payments of all accounts for completed
 * ones addressed to that account. Payer and recipient therefore see the same id and reference, the
 * payer with a negative amount and the fee, the recipient with a positive amount and no fee.
 */
import { WITHDRAWAL_STATUS } from '@/lib/withdrawals';
import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import { ZERO } from '../../ledger/sumOf';
import { addressWithMemo } from '../addressBook/savedAddresses';
import type { FundDetails } from '../records/fundDetails';
import {
  type OutgoingPayment,
  outgoingPaymentsOf,
  referenceOf,
  transactionHashOf,
} from './outgoingPayments';

/**
 * Rounds down to whole seconds: 1999 ms becomes 1.
 */
const seconds = (time: number) => Math.floor(time / 1000);

/**
 * Returns no fields for a payment to a user, so that `detailRecord` can spread this and
 * `payeeFields` without asking which kind it has.
 */
function targetFields(payment: OutgoingPayment) {
  if ('payee' in payment.to) return {};
  const { target } = payment.to;
  return { address: addressWithMemo(target), memo: target.memo, displayChainName: target.network };
}

/**
 * `toAccount` is what the payer typed, while `toUid` comes from the account itself.
 */
function payeeFields({ to }: OutgoingPayment) {
  if ('target' in to) return {};
  const { account, accountType, identifier } = to.payee;
  return { toAccount: identifier, toUid: account.uid, accountType };
}

/** Response of `POST …/withdraw_detail` and `…/inner_transfer/detail`. */
export const detailRecord = (payment: OutgoingPayment) => ({
  id: payment.id,
  ['target' in payment.to ? 'withdrawId' : 'innerTransferId']: payment.id,
  coinSymbol: payment.coin,
  amount: payment.amount.toString(),
  fee: payment.fee.toString(),
  remark: payment.remark,
  txid: transactionHashOf(payment),
  createdAtTime: seconds(payment.time),
  updateAtTime: seconds(payment.updatedAt),
  status: payment.status,
  ...targetFields(payment),
  ...payeeFields(payment),
});

/**
 * Contains the UID twice, as a number and as text.
 */
const counterpartyFields = ({ uid, nickName }: Account) => ({
  nickname: nickName,
  counterpartyUid: Number(uid),
  counterpartyUidV2: uid,
});

const CREDITED = 1;

/** In the fund records, 1 means "completed" for payments to users; for withdrawals it is 5. */
const paymentState = ({ status }: OutgoingPayment) =>
  status === WITHDRAWAL_STATUS.completed ? CREDITED : status;

function outgoingDetails(payment: OutgoingPayment): FundDetails {
  const { id, time, coin, amount, fee, to, updatedAt, remark } = payment;
  // Only the amount is negated. The fee stays positive and separate: 100 with a fee of 1 becomes
  // -100 and 1.
  const shared = { reference: referenceOf(payment), id, time, coin, amount: amount.neg(), fee };
  if ('payee' in to) {
    const fields = { ...counterpartyFields(to.payee.account), remark };
    return { ...shared, recordType: 'INNER_OUT', state: paymentState(payment), fields };
  }
  // Until the withdrawal is completed there is no time of completion, and `walletTimestamp` is -1.
  // Afterwards `updatedAt` holds it, because a completed payment no longer changes its status.
  const isDone = payment.status === WITHDRAWAL_STATUS.completed;
  const fields = {
    addressTo: addressWithMemo(to.target),
    memo: to.target.memo,
    txid: transactionHashOf(payment),
    displayChainName: to.target.network,
    walletTimestamp: isDone ? updatedAt : -1,
  };
  return { ...shared, recordType: 'WITHDRAW', state: payment.status, fields };
}

/** Returns the payments that the account has received from other users. */
const incomingDetails = (exchange: Exchange, account: Account): FundDetails[] =>
  exchange.accounts.all().flatMap((payer) =>
    outgoingPaymentsOf(exchange, payer)
      .filter(
        ({ to, status }) =>
          'payee' in to && to.payee.account === account && status === WITHDRAWAL_STATUS.completed,
      )
      .map((payment) => ({
        reference: referenceOf(payment),
        id: payment.id,
        recordType: 'INNER_IN',
        time: payment.time,
        coin: payment.coin,
        amount: payment.amount,
        fee: ZERO,
        state: CREDITED,
        fields: { ...counterpartyFields(payer), remark: payment.remark },
      })),
  );

/** Returns the details for the fund records of the spot account. */
export const paymentFundDetails = (
  exchange: Exchange,
  account: Account,
): readonly FundDetails[] => [
  ...outgoingPaymentsOf(exchange, account).map(outgoingDetails),
  ...incomingDetails(exchange, account),
];
