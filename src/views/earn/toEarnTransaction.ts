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

export function toEarnTransaction(record: EarnRecord): Transaction {
  const [status, statusText] = record.status ? STATUSES[record.status] : ['pending' as const, ''];
  return {
    coin: record.coin,
    amount: `${record.income ? '+' : '-'} ${formatEarnAmount(record.amount)}`,
    time: formatDate(earnRecordTime(record)),
    type: record.transactionTypeDesc,
    status,
    statusText: statusText && l10nTranslate(statusText),
  };
}

export function toEarnDetails(record: EarnRecord): TransactionDetails {
  const { coin, amount, time, type, status, statusText } = toEarnTransaction(record);
  const { productType } = record;
  return {
    status: status ?? 'completed',
    statusText,
    amount,
    coin,
    rows: [
      { title: 'assets_coin', value: coin, isCoin: true },
      { title: 'assets_transferAmount', value: formatEarnAmount(record.amount), isAmount: true },
      { title: 'assets_type', value: type },
      {
        title: 'assets_detailProductType',
        value: productType ? l10nTranslate(PRODUCT_TYPE_LABELS[productType]) : '',
      },
      { title: 'assets_detailProductName', value: record.productName },
      { title: 'common_remark', value: record.remark },
      { title: 'assets_time', value: time },
    ],
  };
}
