import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useCoinLabel } from '@/data/assets/display';
import { openPaymentsPage } from '@/data/records/payments';
import { type WithdrawalDetail, withdrawalQuery } from '@/data/withdrawals';
import { formatDate } from '@/lib/dates';
import { formatDecimal } from '@/lib/numbers';
import { addressWithoutMemo } from '@/lib/text/addressWithoutMemo';
import { maskAccount } from '@/lib/text/maskAccount';
import { canBeCancelled, WITHDRAWAL_STATUS } from '@/lib/withdrawals';
import { push, returnToPageBefore, type ScreenProps } from '@/navigation';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { Card } from '@/ui-kit/Card/Card';
import { useIntervalTask } from '@/ui-kit/hooks/useIntervalTask';
import { Icon } from '@/ui-kit/Icon';
import { LabelledValue } from '@/ui-kit/LabelledValue/LabelledValue';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { useBackHandler } from '@/ui-kit/overlays/useBackHandler';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { PullToRefresh } from '@/ui-kit/PullToRefresh/PullToRefresh';
import { ShrinkText } from '@/ui-kit/ShrinkText/ShrinkText';
import { TwoButtonBar } from '@/ui-kit/TwoButtonBar/TwoButtonBar';
import { useCancelWithdrawal, useReloadWithdrawals } from '@/views/withdrawals';
import { CopyableRow } from '../confirm/withdrawalRows';
import { getStatusDisplay, isUnfinishedStatus } from '../result/statusDisplay';

type ResultScreenProps = ScreenProps<'/dwWithdrawSuccessScreen'>;

const RELOAD_SECONDS = 3;

/**
 * Returns the withdrawal as it was sent, and as soon as it is loaded, the exchange's record
 * instead. Reloads the record every few seconds until the withdrawal is finished.
 */
function useWithdrawal({ recordType, orderId, ...sent }: ResultScreenProps) {
  const client = useQueryClient();
  const reload = useReloadWithdrawals();
  const query = withdrawalQuery({ kind: recordType, id: orderId ?? '' });
  const { data, refetch } = useQuery({ ...query, enabled: Boolean(orderId) });
  const initialRecord: WithdrawalDetail = { ...sent, coinSymbol: sent.coin, txid: null };
  const record = data
    ? { ...data, displayChainName: data.displayChainName || initialRecord.displayChainName }
    : initialRecord;
  const refresh = async () => {
    if (!orderId) return false;
    const { data: latest, isSuccess } = await refetch();
    if (latest && latest.status !== record.status) reload();
    return isSuccess;
  };
  useIntervalTask(RELOAD_SECONDS, () => void refresh(), {
    paused: !orderId || !isUnfinishedStatus(record.status),
  });
  return {
    record,
    refresh,
    markCancelled: () =>
      client.setQueryData(query.queryKey, { ...record, status: WITHDRAWAL_STATUS.cancelled }),
  };
}

/**
 * Status of a withdrawal that was just sent, with a button to cancel it while it is pending. For
 * older withdrawals, `WithdrawalDetailScreen` and `fundDetails.ts` show the same from other
 * responses of the exchange.
 */
export function ResultScreen(props: ResultScreenProps) {
  const t = useText();
  const { recordType, coin, orderId } = props;
  const { record, refresh, markCancelled } = useWithdrawal(props);
  const cancelWithdrawal = useCancelWithdrawal();
  const unit = useCoinLabel(coin);
  const { icon, text, colour } = getStatusDisplay(record.status);
  const isToAddress = recordType === 'chain';
  const payee = record.toAccount ?? record.toUid;

  const leave = () => returnToPageBefore('/dwWithdrawScreen');
  useBackHandler(true, leave);
  /** Opens a new form, as the previous one still contains the sent withdrawal. */
  const openNewForm = () => {
    leave();
    void push('/dwWithdrawScreen', { type: isToAddress ? 'chain' : 'internalTransfer', coin });
  };
  const openRecords = () => {
    openNewForm();
    void openPaymentsPage('withdraw', recordType);
  };
  const cancel = async () => {
    const amountAndCoin = { amount: record.amount, coin };
    if (orderId && (await cancelWithdrawal({ kind: recordType, id: orderId }, amountAndCoin)))
      markCancelled();
  };
  const formatWithUnit = (value: string | null) =>
    value === null ? '--' : `${formatDecimal(value, undefined, { trimZeros: true })} ${unit}`;

  return (
    <PageFrame
      bar={<NavigationBar title={t('assets_dwWithdrawDetailTitle')} onBack={leave} />}
      padding="none"
      scroll={false}
      footer={
        <TwoButtonBar
          secondary={{ label: t('assets_dwWithdrawAgain'), onClick: openNewForm }}
          primary={{ label: t('assets_dwViewHistory'), onClick: openRecords }}
        />
      }
    >
      <PullToRefresh onRefresh={refresh}>
        <div className="px-4 pb-4">
          <header className="flex flex-col items-center gap-2 pt-6 pb-6 text-center">
            <Icon icon={icon} size={56} className={colour} />
            {!isToAddress && (
              <p className="text-12 text-secondary">
                {payee
                  ? t('assets_dwTransferToAccount', { account: maskAccount(payee) })
                  : t('assets_dwInternalTransfer')}
              </p>
            )}
            <ShrinkText className="max-w-full font-bold text-28 tabular-nums">
              <bdi>-{formatWithUnit(record.amount)}</bdi>
            </ShrinkText>
            <p role="status" className={`font-medium text-14 ${colour}`}>
              {text ? t(text) : '--'}
            </p>
          </header>
          <Card className="space-y-4 p-4">
            <LabelledValue
              label={t('assets_type')}
              value={t(isToAddress ? 'assets_dwChainWithdraw' : 'assets_dwInternalTransfer')}
            />
            <LabelledValue
              label={t('assets_dwActualArrival')}
              value={formatWithUnit(record.amount)}
            />
            <LabelledValue
              label={t('assets_dwNetworkFee')}
              value={formatWithUnit(record.fee ?? '0')}
            />
            <LabelledValue
              label={t('assets_time')}
              value={formatDate((record.createdAtTime ?? 0) * 1000)}
            />
            {isToAddress ? <SentToAddress record={record} /> : <SentToUser record={record} />}
          </Card>
          {canBeCancelled(record.status) && orderId && (
            <div className="mt-3 flex items-center justify-between gap-3">
              <span className="text-14">{t('assets_cancelWithdraw')}</span>
              <Button
                kind="tonal"
                size="small"
                fit="loose"
                label={t('assets_dwCancelWithdrawApply')}
                onClick={cancel}
              />
            </div>
          )}
        </div>
      </PullToRefresh>
    </PageFrame>
  );
}

function SentToAddress({ record }: { record: WithdrawalDetail }) {
  const t = useText();
  const { displayChainName, address, memo, txid } = record;
  return (
    <>
      <LabelledValue wraps label={t('assets_depositTransferNetwork')} value={displayChainName} />
      {address && (
        <CopyableRow
          label={t('assets_walletAddress')}
          value={addressWithoutMemo(address, memo ?? '')}
        />
      )}
      {memo && <CopyableRow label={t('assets_dwAddressTagItemTitle')} value={memo} />}
      {txid ? (
        <CopyableRow label={t('assets_transactionHash')} value={txid} />
      ) : (
        <LabelledValue label={t('assets_transactionHash')} value="" />
      )}
    </>
  );
}

function SentToUser({ record }: { record: WithdrawalDetail }) {
  const t = useText();
  const payee = record.toUid || record.toAccount;
  return (
    <>
      {payee ? (
        <CopyableRow label={t('assets_payee')} value={payee} />
      ) : (
        <LabelledValue label={t('assets_payee')} value="" />
      )}
      <LabelledValue wraps label={t('common_remark')} value={record.remark} />
    </>
  );
}
