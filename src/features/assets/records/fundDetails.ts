import { findCoin } from '@/data/markets';
import { type FundKind, type FundRecord, fundKindLabel } from '@/data/records/funds';
import { formatEpochMs } from '@/lib/dates';
import { formatAmountWithScale } from '@/lib/numbers';
import { l10nTranslate } from '@/texts';
import type { DetailRow, Transaction, TransactionDetails } from '@/views/records';

const MAX_DECIMALS = 8;

const decimalsOf = (coin: string) => findCoin(coin)?.showPrecision ?? 2;

const isRedPacket = (kind: FundKind) => /^redPacket/.test(kind);

/** The exchange sends no type text for red packets. */
const typeText = ({ changeTypeDesc, kind }: FundRecord) =>
  changeTypeDesc ||
  (isRedPacket(kind) ? l10nTranslate(fundKindLabel(kind as 'redPacketClaim')) : '');

export function transactionOf(record: FundRecord): Transaction {
  const { coinSymbol, changeAmount, changeTimestamp, status, stateDesc } = record;
  return {
    coin: coinSymbol,
    amount:
      changeAmount === null
        ? ''
        : formatAmountWithScale(changeAmount, decimalsOf(coinSymbol), {
            plusSign: true,
            scale: MAX_DECIMALS,
          }),
    time: formatEpochMs(changeTimestamp),
    type: typeText(record),
    status,
    statusText: stateDesc,
  };
}

const firstNonEmpty = (...values: readonly (string | number)[]) =>
  String(values.find(Boolean) ?? '');

/** Returns the rows with details for this kind of record. */
function rowsOf(record: FundRecord): (DetailRow | false)[] {
  const { coinSymbol, kind, fee } = record;
  const amountOf = (value: string | null) =>
    value === null
      ? '--'
      : formatAmountWithScale(value, decimalsOf(coinSymbol), { scale: MAX_DECIMALS });
  const row = (title: string, value: string): DetailRow => ({ title, value });
  const copyable = (title: string, value: string): DetailRow => ({
    title,
    value,
    canBeCopied: true,
  });

  const coin: DetailRow = { title: 'assets_coin', value: coinSymbol, isCoin: true };
  const amount = (title: string): DetailRow => ({
    title,
    value: amountOf(record.changeAmount),
    isAmount: true,
  });
  const feeRow: DetailRow = { title: 'assets_dwFee', value: amountOf(fee), isAmount: true };
  const time = (title: string) => row(title, formatEpochMs(record.changeTimestamp));
  const type = row('assets_type', typeText(record));
  const network =
    record.displayChainName !== '' && row('assets_dwQrTransferNetwork', record.displayChainName);
  const walletTime = row(
    'assets_transactionDepositWalletDateTime',
    formatEpochMs(record.walletTimestamp),
  );
  const hash = copyable('assets_transactionDepositTxId', record.txid);
  const remark = row('common_remark', record.remark);
  const accounts = [
    row('assets_spotTransferOutAccount', record.transferFromAccount),
    row('assets_spotTransferInAccount', record.transferToAccount),
  ];
  const { counterpartyUid, counterpartyUidV2, nickname } = record;
  const counterparty = (...accountNames: readonly string[]) => {
    const value = firstNonEmpty(...accountNames, counterpartyUidV2, counterpartyUid);
    return value !== '' && copyable('assets_depositTransferReciprocalAccount', value);
  };

  switch (kind) {
    case 'externalDeposit':
      return [
        coin,
        time('assets_transactionDepositTime'),
        amount('assets_dwDepositAmt'),
        row('assets_transactionConfirmTimes', String(record.confirmations)),
        network,
        copyable('assets_transactionDepositAddress', record.addressTo),
        walletTime,
        hash,
      ];
    case 'withdrawalRecord':
      return [
        coin,
        time('assets_transactionWithdrawDateTime'),
        amount('assets_withdrawAmount'),
        feeRow,
        network,
        copyable('assets_dwWithdrawAddress', record.addressTo),
        remark,
        walletTime,
        hash,
      ];
    case 'internalTransferIn':
      return [
        coin,
        time('assets_transactionDepositTime'),
        amount('assets_dwDepositAmt'),
        counterparty(record.transferFromAccount),
        nickname !== '' && row('assets_depositFromNickname', nickname),
        remark,
      ];
    case 'internalTransferOut':
      return [
        coin,
        time('assets_transactionWithdrawDateTime'),
        amount('assets_withdrawAmount'),
        feeRow,
        counterparty(record.addressTo, record.transferToAccount),
        row('assets_depositFromNickname', nickname),
        remark,
      ];
    case 'futureTransfer':
    case 'leverageTransfer':
      return [type, amount('assets_transferAmount'), time('assets_time'), ...accounts];
    case 'earn': {
      const isProfitShare = record.changeType === 'co.follow.profit.settle.in';
      const transfer = isProfitShare ? [] : accounts;
      return [coin, amount('assets_transferAmount'), type, time('assets_time'), ...transfer];
    }
    case 'invitationReward':
    case 'bonusCoin':
    case 'redPacketCreate':
    case 'redPacketClaim':
    case 'redPacketRefund':
      return [coin, time('assets_time'), type, amount('assets_transferAmount')];
    default:
      return [coin, amount('assets_transferAmount'), type, time('assets_time')];
  }
}

export function detailsOf(
  record: FundRecord,
  cancel?: TransactionDetails['cancel'],
): TransactionDetails {
  const { coin, amount, status, statusText } = transactionOf(record);
  return {
    coin,
    amount,
    statusText,
    status: status ?? 'completed',
    rows: rowsOf(record).filter((row) => row !== false),
    cancel,
  };
}
