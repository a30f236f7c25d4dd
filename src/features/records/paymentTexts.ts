import type { PaymentDirection } from '@/data/networks';
import { type Payment, paymentStatus } from '@/data/records/payments';
import { formatDate } from '@/lib/dates';
import { formatDecimal } from '@/lib/numbers';
import { addressWithoutMemo } from '@/lib/text/addressWithoutMemo';
import { l10nTranslate } from '@/texts';
import type { DetailRow, Transaction, TransactionDetails } from '@/views/records';

/** Values of `type` in a payment. */
const ON_CHAIN = '1';
export const BETWEEN_USERS = '2';

const timeOf = ({ createdAtTime, createdAt }: Payment) =>
  createdAtTime ? formatDate(createdAtTime * 1000) : createdAt;

const amountOf = ({ amount }: Payment, sign = '') =>
  amount === null ? '' : `${sign}${formatDecimal(amount, undefined, { trimZeros: true })}`;

/**
 * Returns the status, with the number of confirmations while the payment is pending: "Confirming
 * 3/12".
 */
function statusText(payment: Payment): string {
  const { status_text, statusText: otherText, confirmDesc } = payment;
  const isWaiting = paymentStatus(payment) === 'pending';
  return [status_text || otherText, isWaiting && confirmDesc].filter(Boolean).join(' ');
}

const SIGNS = { deposit: '+', withdraw: '-' };
const AMOUNT_LABELS = { deposit: 'assets_dwDepositAmt', withdraw: 'assets_dwActualReceived' };

export const transactionOf = (payment: Payment, direction: PaymentDirection): Transaction => ({
  coin: payment.symbol,
  amount: amountOf(payment, SIGNS[direction]),
  time: timeOf(payment),
  type: l10nTranslate(AMOUNT_LABELS[direction]),
  status: paymentStatus(payment),
  statusText: statusText(payment),
});

const row = (title: string, value: string): DetailRow => ({ title, value: value || '--' });
const copyableRow = (title: string, value: string): DetailRow =>
  value ? { title, value, canBeCopied: true } : row(title, '');

function chainRows(payment: Payment, direction: PaymentDirection): readonly DetailRow[] {
  const { addressTo, displayChainName, txid, confirmDesc } = payment;
  const memo = payment.memo.trim();
  return [
    row('assets_type', payment.type === ON_CHAIN ? l10nTranslate(ON_CHAIN_LABELS[direction]) : ''),
    row('assets_time', timeOf(payment)),
    row('assets_dwQrTransferNetwork', displayChainName),
    ...(direction === 'deposit' && confirmDesc ? [row('assets_confirmations', confirmDesc)] : []),
    copyableRow('assets_walletAddress', addressWithoutMemo(addressTo, memo)),
    ...(memo ? [copyableRow('assets_dwAddressTagItemTitle', memo)] : []),
    copyableRow('assets_transactionHash', txid),
  ];
}

const ON_CHAIN_LABELS = { deposit: 'assets_dwChainDeposit', withdraw: 'assets_dwChainWithdraw' };

function userRows(payment: Payment, direction: PaymentDirection): readonly DetailRow[] {
  const isDeposit = direction === 'deposit';
  const name = isDeposit ? payment.fromNickname : payment.toUidName;
  return [
    row('assets_type', l10nTranslate('assets_dwWithdrawInternalTx')),
    row('assets_depositTransferTime', timeOf(payment)),
    ...(name ? [row('assets_depositFromNickname', name)] : []),
    copyableRow(
      'assets_depositTransferReciprocalAccount',
      isDeposit ? payment.fromUid : payment.toUid,
    ),
    row('common_remark', payment.remark),
  ];
}

/** Returns the content of the payment's detail page. */
export function detailsOf(payment: Payment, direction: PaymentDirection): TransactionDetails {
  const { symbol, type } = payment;
  const isBetweenUsers = type === BETWEEN_USERS;
  return {
    status: paymentStatus(payment),
    statusText: statusText(payment),
    amount: amountOf(payment),
    coin: symbol,
    rows: isBetweenUsers ? userRows(payment, direction) : chainRows(payment, direction),
  };
}
