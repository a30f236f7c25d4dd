import { useQuery, useQueryClient } from '@tanstack/react-query';
import { TriangleAlert } from 'lucide-react';
import { useState } from 'react';
import {
  type AddressCheckDetails,
  addressCheckQuery,
  payeeCheckQuery,
  reloadAddressBook,
} from '@/data/addressBook';
import { useCoin } from '@/data/markets';
import { isStillOpen, networksQuery } from '@/data/networks';
import { openPaymentsPage } from '@/data/records/payments';
import { mayHaveSucceeded, type Refusal, useSendingPhase } from '@/data/sending';
import { isLockedCode } from '@/data/withdrawals';
import { formatDecimal } from '@/lib/numbers';
import { replace, type ScreenProps, usePage } from '@/navigation';
import { failureMessageOf } from '@/net/http';
import { l10nTranslate, useText } from '@/texts';
import { Avatar } from '@/ui-kit/Avatar/Avatar';
import { Button } from '@/ui-kit/Button/Button';
import { Card } from '@/ui-kit/Card/Card';
import { CoinIcon } from '@/ui-kit/CoinIcon/CoinIcon';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { useBusy } from '@/ui-kit/hooks/useBusy';
import { Icon } from '@/ui-kit/Icon';
import { LabelledValue } from '@/ui-kit/LabelledValue/LabelledValue';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { createStillHereCheck } from '@/ui-kit/overlays/createStillHereCheck';
import { useBackHandler } from '@/ui-kit/overlays/useBackHandler';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { ShrinkText } from '@/ui-kit/ShrinkText/ShrinkText';
import { TipsBar } from '@/ui-kit/TipsBar/TipsBar';
import { showRefusalDialog } from '@/views/sending';
import { useReloadWithdrawals } from '@/views/withdrawals';
import { findAddressBookChange } from '../confirm/findAddressBookChange';
import { isStillPossible } from '../confirm/isStillPossible';
import { INITIAL_SAVE_CHOICES, SaveAddressFields } from '../confirm/SaveAddressFields';
import {
  type SaveAddressChoices,
  sendWithdrawal,
  type WithdrawalOutcome,
  withdrawalActionKey,
} from '../confirm/sendWithdrawal';
import { withdrawalLookUp } from '../confirm/withdrawal.lookUp';
import { AddressRows, PayeeRows } from '../confirm/withdrawalRows';
import { initialResultOf } from '../result/initialResultOf';
import { toAddressTarget, type Withdrawal } from '../Withdrawal';

/**
 * Returns the result of the exchange's check of the target, which says whether it can be saved in
 * the address book.
 */
function useCheckDetails(withdrawal: Withdrawal) {
  const isToAddress = withdrawal.kind === 'chain';
  const address = useQuery({
    ...addressCheckQuery(
      isToAddress ? toAddressTarget(withdrawal) : { networkLabel: '', address: '', memo: '' },
    ),
    enabled: isToAddress,
  });
  const payee = useQuery({
    ...payeeCheckQuery(
      isToAddress ? { kind: 'uid', account: '', dialCode: '' } : withdrawal.contact,
    ),
    enabled: !isToAddress,
  });
  const { data } = isToAddress ? address : payee;
  return data?.isAccepted ? data.details : null;
}

/**
 * Returns whether withdrawals on the selected network are paused. That may have happened since the
 * user filled in the form. Also true if the network doesn't belong to the coin after all.
 */
function useIsNetworkClosed(withdrawal: Withdrawal): boolean {
  const isToAddress = withdrawal.kind === 'chain';
  const { data } = useQuery({
    ...networksQuery('withdraw', withdrawal.coin),
    enabled: isToAddress,
  });
  return isToAddress && data !== undefined && !isStillOpen(withdrawal.network, data, 'withdraw');
}

const warn = (message: string) =>
  confirm({
    image: <Icon icon={TriangleAlert} size={60} className="text-warning" />,
    message,
    confirmText: l10nTranslate('assets_gotIt'),
  });

/**
 * Sends the withdrawal, and opens the result page once it is placed. Returns to the form if it is
 * refused.
 */
function useSend(withdrawal: Withdrawal, checkDetails: AddressCheckDetails | null) {
  const client = useQueryClient();
  const reload = useReloadWithdrawals();
  const { close } = usePage<'/dwWithdrawConfirmScreen'>();
  const { isBusy, run } = useBusy();
  const [lastOutcome, setLastOutcome] = useState<WithdrawalOutcome | null>(null);
  const phase = useSendingPhase(withdrawalActionKey(withdrawal.coin));

  async function send(choices: SaveAddressChoices) {
    const isStillHere = createStillHereCheck();
    async function showReason(refusal: Refusal) {
      const reason = failureMessageOf(refusal);
      // On another page, the message has to name the withdrawal.
      if (!isStillHere()) await showRefusalDialog({ lookUp: withdrawalLookUp(withdrawal) }, reason);
      // The form itself shows that withdrawals are locked, and offers to contact customer service.
      else if (reason && !isLockedCode(refusal.code)) await warn(reason);
    }
    // Shows the refusal only once, although `sendWithdrawal` may have shown it before it returns.
    let refusalShown: Promise<void> | undefined;
    const showRefusal = (refusal: Refusal) => (refusalShown ??= showReason(refusal));
    const outcome = await sendWithdrawal(withdrawal, {
      showRefusal,
      choices,
      checkDetails,
      findAddressBookChange: () => findAddressBookChange(withdrawal, client),
      isStillPossible: () => isStillPossible(withdrawal, client),
    });
    if (!outcome) return;
    setLastOutcome(outcome);
    reload();
    if (outcome.kind === 'refused') {
      await showRefusal(outcome);
      return close();
    }
    // If nothing was sent, the address book hasn't changed either.
    if (outcome.kind === 'placed' || outcome.kind === 'unknown') reloadAddressBook(client);
    if (outcome.kind !== 'placed') return;
    if (isStillHere()) {
      return void replace('/dwWithdrawSuccessScreen', initialResultOf(withdrawal, outcome));
    }
    // Close this page and clear the amount in the form. Otherwise the user would come back to the
    // same withdrawal and could send it twice.
    close('mayHaveBeenSent');
  }
  const isOutcomeUnknown = lastOutcome?.kind === 'unknown';
  return {
    isOutcomeUnknown,
    isSearching: phase === 'searching',
    isBusy: isBusy || phase !== undefined,
    send: (choices: SaveAddressChoices) => void run(() => send(choices)),
  };
}

type ConfirmScreenProps = ScreenProps<'/dwWithdrawConfirmScreen'>;

/**
 * Last page before the withdrawal is sent. The user checks target and amount here, as a completed
 * withdrawal can't be reversed.
 */
export function ConfirmScreen({ withdrawal }: ConfirmScreenProps) {
  const t = useText();
  const { coin, amount, fee, decimals } = withdrawal;
  const info = useCoin(coin);
  const unit = info?.showName || coin;
  const checkDetails = useCheckDetails(withdrawal);
  const [choices, setChoices] = useState(INITIAL_SAVE_CHOICES);
  const { send, isBusy, isSearching, isOutcomeUnknown } = useSend(withdrawal, checkDetails);
  const { close } = usePage<'/dwWithdrawConfirmScreen'>();
  /**
   * If the withdrawal may have been sent, the form clears the amount, so that the user doesn't send
   * it twice. Otherwise the form keeps the amount.
   */
  const leave = () =>
    close(
      isOutcomeUnknown || mayHaveSucceeded(withdrawalActionKey(coin))
        ? 'mayHaveBeenSent'
        : undefined,
    );
  // Active as soon as the user confirms, so that it is below the sheet for codes: "back" closes
  // that sheet first.
  useBackHandler(isBusy || isOutcomeUnknown, leave);
  const isToAddress = withdrawal.kind === 'chain';
  const isClosed = useIsNetworkClosed(withdrawal);
  const openRecords = () => openPaymentsPage('withdraw', withdrawal.kind);
  const formatWithUnit = (value: string) =>
    `${formatDecimal(value, undefined, { trimZeros: true })} ${unit}`;

  return (
    <PageFrame
      bar={
        <NavigationBar
          title={t('assets_dwConfirmOrder')}
          onBack={isBusy || isOutcomeUnknown ? leave : undefined}
        />
      }
      footer={
        isOutcomeUnknown ? (
          <Button label={t('assets_dwViewHistory')} onClick={openRecords} />
        ) : (
          <>
            <p role="status" className="text-center text-12 text-warning not-empty:pb-3">
              {isSearching && t('sending_searching')}
            </p>
            <Button
              label={t('assets_confirm')}
              loading={isBusy}
              onClick={
                isClosed
                  ? undefined
                  : () =>
                      send({
                        ...choices,
                        save: checkDetails?.showAddAddress ? choices.save === true : null,
                      })
              }
            />
          </>
        )
      }
    >
      <div className="flex flex-col gap-4 pt-3 pb-2">
        <TipsBar>
          {t(isToAddress ? 'assets_dwAddressWarning' : 'assets_qrcodeWithdrawWarnings')}
        </TipsBar>
        <header className="flex flex-col items-center gap-2 pt-4 pb-2 text-center">
          {isToAddress ? (
            <CoinIcon coin={coin} source={info?.icon} size={48} />
          ) : (
            <>
              <Avatar source={withdrawal.avatarUrl} name={withdrawal.nickname} size={56} />
              <bdi className="wrap-anywhere max-w-full font-medium text-16">
                {withdrawal.nickname || withdrawal.uid || withdrawal.contact.account}
              </bdi>
            </>
          )}
          <p className="text-12 text-secondary">{t('assets_dwActualArrival')}</p>
          <ShrinkText className="max-w-full font-bold text-28 tabular-nums">
            <bdi>{formatWithUnit(amount)}</bdi>
          </ShrinkText>
        </header>
        <Card className="space-y-4 p-4">
          {isToAddress ? (
            <AddressRows withdrawal={withdrawal} isClosed={isClosed} />
          ) : (
            <PayeeRows payment={withdrawal} />
          )}
          <LabelledValue label={t('assets_coin')} value={unit} />
          <LabelledValue
            label={t('assets_dwActualArrival')}
            value={
              isToAddress ? `${formatDecimal(amount, decimals)} ${unit}` : formatWithUnit(amount)
            }
          />
          <LabelledValue label={t('assets_dwFee')} value={formatWithUnit(fee)} />
        </Card>
        {checkDetails && (
          <SaveAddressFields checkDetails={checkDetails} choices={choices} onChange={setChoices} />
        )}
      </div>
    </PageFrame>
  );
}
