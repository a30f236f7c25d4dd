import { type EarnRecord, earnRecordTime } from '@/data/earn';
import { formatDate } from '@/lib/dates';
import { l10nTranslate } from '@/texts';
import type { Transaction, TransactionDetails } from '@/views/records';
import { formatEarnAmount, PRODUCT_TYPE_LABELS } from './earnTexts';

const STATUSES = {
  PENDING: ['pending', 'assets_recordsRechargeInProgress'],
  SUCCESS: ['completed', 'assets_recordsRechargeSuccess'],
  FAILED: ['paidFailed', 'assets_consumeRecordStatusFailed'],
} as const;

export function toEarnTransaction(sent: EarnRecord): Transaction {
  const [status, statusText] = sent.status ? STATUSES[sent.status] : ['pending' as const, ''];
  return {
    coin: sent.coin,
    amount: `${sent.income ? '+' : '-'} ${formatEarnAmount(sent.amount)}`,
    time: formatDate(earnRecordTime(sent)),
    type: sent.transactionTypeDesc,
    status,
    statusText: statusText && l10nTranslate(statusText),
  };
}

export function toEarnDetails(sent: EarnRecord): TransactionDetails {
  const { coin, amount, time, type, status, statusText } = toEarnTransaction(sent);
  const { productType } = sent;
  return {
    status: status ?? 'completed',
    statusText,
    amount,
    coin,
    rows: [
      { title: 'assets_coin', value: coin, isCoin: true },
      { title: 'assets_transferAmount', value: formatEarnAmount(sent.amount), isAmount: true },
      { title: 'assets_type', value: type },
      {
        title: 'assets_detailProductType',
        value: productType ? l10nTranslate(PRODUCT_TYPE_LABELS[productType]) : '',
      },
      { title: 'assets_detailProductName', value: sent.productName },
      { title: 'common_remark', value: sent.remark },
      { title: 'assets_time', value: time },
    ],
  };
}
